#pragma once

#include <array>
#include <deque>
#include <functional>

#include "core/clock.h"

namespace sarvik {

// The frame clock. A frame comes only when somebody asked for one; otherwise nothing wakes up.
//
// One frame runs, in this order: tweens, listeners of "frame", the calls that were put off, layout, painting.
// The toolkit fills in the steps that it owns.
class Frames {
 public:
  enum class Step : uint8_t { Tweens, Listeners, Layout, Paint };
  static constexpr double interval = 1000.0 / 60;

  static Frames& instance();

  void setStep(Step step, std::function<void()> work) { steps_[static_cast<size_t>(step)] = std::move(work); }
  void request();  // one frame soon
  void run();      // one frame now
  uint64_t count() const { return count_; }

  // First in, first out, never merged. A call queued while the queue runs waits for the next frame.
  void callLater(Object* receiver, std::function<void()> call);

 private:
  struct Call {
    WeakRef<Object> receiver;
    std::function<void()> action;
  };
  void runCalls();

  std::array<std::function<void()>, 4> steps_;
  std::deque<Call> calls_;
  PendingCall next_;
  double last_ = -interval;
  uint64_t count_ = 0;
};

// On the next frame, unless the receiver is gone by then. Without a receiver it always runs.
inline void callLater(Object* receiver, std::function<void()> call) {
  Frames::instance().callLater(receiver, std::move(call));
}

}  // namespace sarvik
