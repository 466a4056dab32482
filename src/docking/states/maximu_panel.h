#pragma once

#include "docking/states/base_float_panel.h"

namespace sarvik {

// Covers the dock canvas with the content of its origin. It cannot be closed, only restored.
class MaximuPanel : public BaseFloatPanel {
  KV_OBJECT(MaximuPanel)

 public:
  using BaseFloatPanel::BaseFloatPanel;
  int panelType() const override { return PanelType::Maximized; }
  static void restoreAllOn(Container& canvas);

  void setOrigin(DockablePanel* origin) override;  // and takes its options
  // The docked layout beneath, which is faded out meanwhile.
  Component* canvasMainChild() const { return canvasMainChild_; }
  void setCanvasMainChild(Component* child) { canvasMainChild_ = child; }

  void growFrom(const QRectF& area);  // of the canvas, until it fills it
  virtual void restorePanel();
  void handleClose() override { restorePanel(); }
  // What it held goes back to its origin, so that one panel can show the content of several in turn.
  Node* addChildAt(Node* child, int index) override;

 protected:
  void updateToolButtons() override;
  void handleDoubleClickTitle() override { restorePanel(); }
  void contentClosed() override;

 private:
  void grow();
  void shrinkPictureOntoOrigin();
  void uncoverCanvas();

  WeakRef<Component> canvasMainChild_;
};

}  // namespace sarvik
