#pragma once

#include "docking/strategies/idock_manager.h"
#include "toolkit/input/cursors.h"

namespace sarvik {

class DockManager;

// Over a canvas that places its children freely: hands it the dragged child as it is.
class AbsoluteDockManager : public IDockManager {
 public:
  explicit AbsoluteDockManager(DockManager& manager) : manager_(manager) {}

  void handleDockComplete(PointerEvent& event) override { dropToDefault(event); }
  void dropToDefault(PointerEvent& event) override;
  void enter() override {}
  void handleDockMove(PointerEvent& event) override;
  void leave() override { cursor_.remove(); }

 private:
  std::optional<QPointF> pointerInCanvas() const;

  DockManager& manager_;
  HeldCursor cursor_;
};

}  // namespace sarvik
