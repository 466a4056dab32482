#include "toolkit/effects/steps.h"

#include "toolkit/component.h"
#include "toolkit/visibility.h"

namespace sarvik {

void Steps::start() {
  if (std::exchange(isRunning_, true)) return;
  if (!std::exchange(waitsForStage_, true))
    node_.addEventListener("addedToStage"_n, Listener(&node_, [this](Event&) { tick(); }));
  tick();
}

void Steps::stop() {
  isRunning_ = false;
  next_.cancel();
}

void Steps::tick() {
  constexpr double step = 1000.0 / 30, rest = 250;
  next_.cancel();
  if (!isRunning_ || !node_.stage()) return;
  const bool isSeen = isOnView(node_);
  if (isSeen) step_();
  next_ = after(isSeen ? step : rest, &node_, [this] { tick(); });
}

}  // namespace sarvik
