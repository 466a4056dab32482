#pragma once

#include "core/clock.h"
#include "docking/dragging/dock_finder.h"
#include "docking/strategies/idock_manager.h"
#include "toolkit/input/cursors.h"

namespace sarvik {

class DockEffect;
class DockManager;

// Over a canvas of panels, tabs and divided boxes: finds the place that a drop would take, shows it, and
// changes the layout on the drop.
class DockableDockManager : public IDockManager {
 public:
  enum class State : uint8_t { Disable, EmptyCanvas, Tab, PanelTitle, Panel, CanvasIn, Outline };

  explicit DockableDockManager(DockManager& manager) : manager_(manager) {}
  State state() const { return state_; }

  void handleDockComplete(PointerEvent& event) override;
  void dropToDefault(PointerEvent& event) override;
  void enter() override;
  void handleDockMove(PointerEvent& event) override;
  void leave() override;

 private:
  DockSource& source() const;
  Container& canvas() const;

  // --- the search ---
  State findTarget();
  std::optional<State> findDockObject(Node& node);
  State findPanelTarget();
  void updateState(State state);
  void updateCursor();
  void startLiveDockIn();
  void liveDragInto();

  // --- the drop ---
  void dockIn(PointerEvent& event);
  void takeFromOrigin(Container* target);
  void copyDockSource(Container* target);
  Ref<Component> makeEffect() const;
  Ref<DockablePanel> takePanel() const;
  Ref<DockablePanel> movePanel();

  DockManager& manager_;
  DockFinder& finder_ = DockFinder::instance();
  State state_ = State::Disable;
  bool isSpecial_ = false;  // the dock-in's target is an ISpecialDockObject
  HeldCursor cursor_;
  std::optional<Qt::CursorShape> cursorShape_;
  PendingCall liveDockIn_;
  WeakRef<Component> lastDockInChild_;
};

}  // namespace sarvik
