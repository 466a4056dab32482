#pragma once

#include "docking/dragging/dock_source.h"
#include "docking/selection/dockable_selection.h"
#include "docking/strategies/idock_manager.h"

namespace sarvik {

class AbsoluteDockManager;
class DockableDockManager;
class DockHint;
class DragProxyImage;

// Runs the one dock drag of the program, from its start to the drop. Escape, a lost pointer and an initiator
// that leaves the stage end it without a drop; Up and Down move it between nested dock canvases.
class DockManager {
 public:
  // What is known only while a drag runs.
  struct Drag {
    DockSource source;
    Ref<Component> initiator;
    Ref<PointerEvent> lastMouseEvent;
    WeakRef<Container> oldCurrentCanvas = {};   // comes back at the next move, after an outline object
    Ref<Component> fromAbsoluteCanvas = {};     // an IAbsoluteCanvas, when the component is out of one
    WeakRef<DockablePanel> absolutePanel = {};  // around that canvas: a new panel looks like it
    Ref<DockablePanel> copyHolder = {};         // around the clones, until they have docked
    bool allowCopy = false;
    bool mouseMoved = false;
    bool isAddtoDock = false;
    bool isTaken = false;  // the drop has copied the source, or taken it off its canvas

    IAbsoluteCanvas* absoluteCanvas() const {
      return dynamic_cast<IAbsoluteCanvas*>(fromAbsoluteCanvas.get());
    }
  };

  static DockManager& instance();

  // --- starting. These return false while any drag runs, and without a canvas to dock in. ---
  bool doDock(Component* initiator, DockSource source, PointerEvent& press, Container* canvas = nullptr);
  bool addFromAbsolute(Component& component, IAbsoluteCanvas& canvas, PointerEvent& event,
                       DockablePanel* panel = nullptr, DraggedGroup group = {});
  // For a child that is new to the layout; a release without a move puts it at the default place.
  bool addToDock(Component* initiator, Component& child, Container* canvas, PointerEvent& event,
                 Ref<PanelProperty> options);

  // --- meanwhile ---
  bool isDocking() const { return drag_.has_value(); }
  Drag& drag() { return *drag_; }
  Container* currentCanvas() const { return currentCanvas_; }  // where targets are sought
  void updateDockCanvas(Container* canvas);
  void setHintposition(Node& target, DockPosition position, std::optional<QRectF> stageArea = {});
  void hideHint();
  DockHint* dockHint() const { return dockHint_; }

  // --- ending ---
  void handleDockComplete(PointerEvent& event);
  void addToDefaultPosition(Container* canvas, PointerEvent& event);  // none: where the last drop went
  void endDock();

  // --- without a drag. Both return the panel around the tab; for what is no tab they do nothing. ---
  static ClosablePanel* addSiblingTab(Container& tab, Container& added, const QString& label);
  static ClosablePanel* removeSiblingTab(Container& tab);
  static DockableSelection selection();

  DockableDockManager& dockableImpl() const { return *dockableImpl_; }
  WeakRef<Container> lastSuccessCanvas;
  IDockExternal* external = nullptr;

 private:
  class Listeners;

  DockManager();
  void handleDockMove(PointerEvent& event);
  void handleKeyDown(KeyboardEvent& event);
  void stepUp();
  void stepDown();
  void setCurrentCanvas(Container* canvas);

  std::optional<Drag> drag_;
  Ref<Listeners> listeners_;
  Ref<Container> currentCanvas_;
  Ref<DockHint> dockHint_;
  Ref<DragProxyImage> dragImage_;
  IDockManager* impl_ = nullptr;
  std::unique_ptr<DockableDockManager> dockableImpl_;
  std::unique_ptr<AbsoluteDockManager> absoluteImpl_;
};

}  // namespace sarvik
