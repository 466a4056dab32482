/*
 * Builds a repeating timer from single delayed calls: start() books one, and each tick() counts,
 * books the next and then tells the listeners. At most one call is pending, because schedule()
 * cancels the former first.
 */
#include "core/timer.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/rest.h"

namespace sarvik {

KV_REGISTER(Timer, Object, "")
    .property("delay", &Timer::delay, &Timer::setDelay)
    .property("repeatCount", &Timer::repeatCount, &Timer::setRepeatCount)
    .property("currentCount", &Timer::currentCount)
    .property("running", &Timer::running)
    .method("start", &Timer::start)
    .method("stop", &Timer::stop)
    .method("reset", &Timer::reset)
    .event("timer")
    .event("timerComplete");

Timer::Timer(double delay, int repeatCount) : repeatCount_(repeatCount) {
  setDelay(delay);
}

void Timer::setDelay(double milliseconds) {
  // The negated comparison also catches NaN, which `milliseconds < 0` would let through.
  if (!(milliseconds >= 0) || std::isinf(milliseconds))
    throw Error(QStringLiteral("A timer's delay must be a number from 0"));
  delay_ = milliseconds;
  if (running_) schedule();
}

void Timer::setRepeatCount(int count) {
  repeatCount_ = count;
  // Lowering the count to one already reached stops without "timerComplete".
  if (running_ && repeatCount_ > 0 && currentCount_ >= repeatCount_) stop();
}

void Timer::start() {
  if (running_) return;
  running_ = true;
  schedule();
}

void Timer::stop() {
  running_ = false;
  next_.cancel();
}

void Timer::reset() {
  stop();
  currentCount_ = 0;
}

void Timer::schedule() {
  next_.cancel();
  constexpr double shortest = 1;  // milliseconds: without a pause nothing else would get its turn
  next_ = Rest::after(std::max(delay_, shortest), this, [this] { tick(); });
}

// State is settled before listeners run, so a stop() or setDelay() from one of them acts on the
// call already booked. After 3 of 3 a start() without reset() gives one more tick, the fourth,
// which is again the last.
void Timer::tick() {
  ++currentCount_;
  const bool last = repeatCount_ > 0 && currentCount_ >= repeatCount_;
  if (last)
    running_ = false;
  else
    schedule();
  dispatch("timer"_n);
  if (last) dispatch("timerComplete"_n);
}

}  // namespace sarvik
