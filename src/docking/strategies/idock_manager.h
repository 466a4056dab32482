#pragma once

#include "toolkit/container.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

// What a dock drag does over one kind of canvas. The drag itself is the DockManager's.
class IDockManager {
 public:
  virtual ~IDockManager() = default;

  virtual void handleDockComplete(PointerEvent& event) = 0;  // docks where the last move chose, if anywhere
  virtual void dropToDefault(PointerEvent& event) = 0;
  virtual void enter() = 0;  // it serves the current canvas from now on
  virtual void handleDockMove(PointerEvent& event) = 0;
  virtual void leave() = 0;
};

// Lets an application make a drop copy.
class IDockExternal {
 public:
  virtual ~IDockExternal() = default;
  virtual bool checkNeedCopy(Component* dragged, Container* canvas, Component* dockInTarget) = 0;
};

}  // namespace sarvik
