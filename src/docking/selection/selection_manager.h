#pragma once

#include "core/weak_table.h"
#include "docking/selection/dockable_selection.h"

namespace sarvik {

class BaseHint;

// Knows which panel is selected, and which is maximized on each canvas. On the selection canvas a hint marks
// the panel under the pointer, and the first press selects it without reaching its widgets.
//
// The canvas sends "select" when the selection changes, the manager "selectionModeChange" when it gets one.
class SelectionManager : public Object {
  KV_OBJECT(SelectionManager)

 public:
  static SelectionManager& instance();

  void setSelectionArea(Container* canvas);  // none: only calls select
  void startSelecting();
  void pauseSelecting();

  ClosablePanel* selectedPanel();  // drops one that has left the stage
  void select(ClosablePanel* panel);
  void setSelectedPanel(ClosablePanel* panel);  // the same without "select"
  Container* selectedTabChild() const;
  DockableSelection selection() const;
  void setHintposition(Node* target);  // none hides it

  void panelMaxmized(ClosablePanel* origin, ClosablePanel* maximized, Container* canvas);
  void panelRestored(ClosablePanel* origin, ClosablePanel* maximized, Container* canvas);
  bool hidedByMaxmizedPanel(const Node* node) const;

 private:
  bool isSelectedAsItIs(const ClosablePanel* panel) const;
  bool isSelectable(const ClosablePanel* panel) const;
  void pointerMoved(PointerEvent& event);
  void pressed(PointerEvent& event);
  void mark(ClosablePanel* panel);

  WeakRef<Container> selectionCanvas_;
  WeakRef<BaseHint> selectHint_;
  WeakRef<ClosablePanel> selectedPanel_;
  WeakRef<Container> lastSelectedChild_;
  WeakRef<Object> lastSelectTarget_;
  std::optional<QPointF> lastSelectPosition_;
  WeakRef<Node> lastMouseMoveTarget_;
  WeakRef<ClosablePanel> markedPanel_;
  WeakTable<WeakRef<ClosablePanel>> maximizedPanels_;  // by canvas
};

// Something whose every press selects its panel anew, so that the editor looks again at what was pressed: the
// series of a chart.
class IReselectsPanel {
 public:
  virtual ~IReselectsPanel() = default;
};

}  // namespace sarvik
