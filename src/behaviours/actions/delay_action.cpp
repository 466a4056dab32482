/*
 * Waits with one timer and then for a frame of the stage, on which it tells its parent that the
 * step has ended. Every way into the wait leads through schedule, which first drops the timer and
 * the listener and then sets just one of them.
 */
#include "behaviours/actions/delay_action.h"

#include <cmath>

#include "core/class_info.h"
#include "dashboard/contracts/ibehavior_progress.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(DelayAction, BaseBehaviorAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "DelayAction")
    .feature(ActionName{"Delay"});

double DelayAction::timeLeft() const {
  // A duration that is not a number counts as no wait.
  return std::isnan(duration_) ? 0 : start_ + duration_ - monotonicTime();
}

void DelayAction::execute(Event*, bool) {
  start_ = monotonicTime();
  isWaiting_ = true;
  schedule();
}

void DelayAction::revert(Event* event) {
  if (!isWaiting_ || timeLeft() <= 0) return execute(event);
  // Moving the start back counts the passed time twice: 200 ms into a wait of 500, 300 were left
  // and now 100 are.
  start_ -= monotonicTime() - start_;
  schedule();
}

// No frames are asked for until the time is up: a long wait costs nothing.
void DelayAction::schedule() {
  if (!isWaiting_) return;
  sleep();
  // Longer waits are slept in pieces: 2.5 hours wake after one, two and 2.5 hours.
  constexpr double longestSleep = 3'600'000;
  if (timeLeft() > 0)
    wakeUp_ = after(std::ceil(std::min(timeLeft(), longestSleep)), this, [this] { schedule(); });
  else
    Stage::instance().addEventListener("frame"_n, Listener(this, &DelayAction::frameCame));
}

void DelayAction::sleep() {
  wakeUp_.cancel();
  Stage::instance().removeEventListener("frame"_n, Listener(this, &DelayAction::frameCame));
}

void DelayAction::frameCame(Event& event) {
  // Comes before the report, so that a chain which starts this action again at once does not have
  // the new wait cleared.
  clear();
  if (auto* behavior = dynamic_cast<IBehaviorProgress*>(parent().get())) behavior->progressEnd(&event);
}

void DelayAction::clear() {
  if (std::exchange(isWaiting_, false)) sleep();
}

Ref<BaseBehaviorAction> DelayAction::clone(Object*, Object*) const {
  auto copy = make<DelayAction>();
  copy->setDuration(duration_);
  return copy;
}

}  // namespace sarvik
