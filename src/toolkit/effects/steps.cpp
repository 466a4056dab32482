/*
 * Runs the step and books the next tick 1000 / 30, about 33.3 ms, later, or waits until the node
 * is on view.
 */
#include "toolkit/effects/steps.h"

#include "toolkit/component.h"
#include "toolkit/visibility.h"

namespace sarvik {

void Steps::start() {
  if (std::exchange(isRunning_, true)) return;
  tick();
}

void Steps::stop() {
  isRunning_ = false;
  next_.cancel();
}

void Steps::tick() {
  constexpr double step = 1000.0 / 30;
  // A late call from whenOnView may find a tick booked already; dropping it keeps a single chain.
  next_.cancel();
  if (!isRunning_) return;
  if (!isOnView(node_)) return whenOnView(node_, [this] { tick(); });
  step_();
  next_ = after(step, &node_, [this] { tick(); });
}

}  // namespace sarvik
