#pragma once

#include "docking/states/base_float_panel.h"
#include "toolkit/input/cursors.h"

namespace sarvik {

// A window above the docked layout, moved by its title bar and resized by its edges. Its collapse button
// gives the content back; closing it closes the origin too.
class FloatPanel : public BaseFloatPanel {
  KV_OBJECT(FloatPanel)

 public:
  explicit FloatPanel(Container* content = nullptr);

  void place(const QRectF& area);
  void restorePanel();
  void handleClose() override;
  Qt::Edges edgesAt(QPointF local) const;  // that a press there takes hold of
  bool containsPoint(QPointF local) const override;

 protected:
  void createChildren() override;
  void parentChanged(Component* parent) override;
  void updateToolButtons() override;

 private:
  void pointerMoved(PointerEvent& event);
  void showCursorFor(Qt::Edges edges);
  void pressed(PointerEvent& event);
  void startResizing(Qt::Edges edges, QPointF local);
  void startMoving();
  void canvasResized();
  void pullIntoReach();

  HeldCursor cursor_;
  Qt::Edges cursorEdges_;
  bool isResizing_ = false;
};

}  // namespace sarvik
