/*
 * Collects requests for a frame into one timed call and runs the steps of that frame in order.
 * callLater() queues work and requests a frame; run() works the queue off just before layout, so
 * that layout sees its effects.
 */
#include "core/frames.h"

#include "core/error.h"

namespace sarvik {

// Deliberately not destroyed, so it can still be used while other statics are torn down.
Frames& Frames::instance() {
  static auto& frames = *new Frames;
  return frames;
}

void Frames::request() {
  if (next_.isPending()) return;
  // With the last frame 5 ms ago, the next comes in about 11.7 ms.
  const double sinceLast = std::max(monotonicTime() - last_, 0.0);  // a test's clock may have been ahead
  next_ = after(interval - sinceLast, nullptr, [this] { run(); });
}

void Frames::run() {
  // Must come before the steps: a request made by one of them would otherwise find this frame
  // pending and be lost.
  next_.cancel();
  last_ = monotonicTime();
  ++count_;
  for (Step step : {Step::Tweens, Step::Listeners, Step::Layout, Step::Paint}) {
    if (step == Step::Layout) runCalls();
    if (const auto& work = steps_[static_cast<size_t>(step)]) guard(nullptr, work);
  }
}

void Frames::callLater(Object* receiver, std::function<void()> call) {
  calls_.push_back({receiver, std::move(call)});
  request();
}

void Frames::runCalls() {
  // The count is taken once, so calls added meanwhile stay for the next frame.
  for (size_t count = calls_.size(); count > 0; --count) {
    // Moved out before it runs, because the action may add to the queue.
    const Call call = std::move(calls_.front());
    calls_.pop_front();
    if (call.receiver.expired()) continue;
    const Ref<Object> receiver = call.receiver.get();
    guard(receiver, call.action);
  }
  if (!calls_.empty()) request();
}

}  // namespace sarvik
