#pragma once

#include "toolkit/component.h"

namespace sarvik {

// A pop-up that leads the eye to where something has landed, and then takes itself away. However it ends, its
// target is shown.
class DockEffect {
 public:
  virtual ~DockEffect() { showTarget(); }
  static bool isOnItsWayTo(const Component& target);

  Component* target() const { return target_; }
  void setTarget(Component* target);  // only the first one counts
  Component& component() { return dynamic_cast<Component&>(*this); }

 protected:
  virtual void awaitStart() = 0;           // there is a target now; calls start() when all is laid out
  virtual double duration() const = 0;     // as it is now
  virtual void showPart(double part) = 0;  // of the time, 0 to 1
  void start();
  void end();

 private:
  void step();
  void showTarget();

  WeakRef<Component> target_;
  double startTime_ = unset;
};

}  // namespace sarvik
