#pragma once

#include "core/clock.h"
#include "core/event.h"

namespace sarvik {

// Sends "timer" each `delay` milliseconds and "timerComplete" after the last repetition. It runs only while
// somebody holds it, and not during a rest (rest.h).
class Timer : public Object {
  KV_OBJECT(Timer)

 public:
  explicit Timer(double delay = 0, int repeatCount = 0);

  double delay() const { return delay_; }
  // Starts the count of time anew. A negative or non-finite delay is an error.
  void setDelay(double milliseconds);
  int repeatCount() const { return repeatCount_; }  // 0: endless
  void setRepeatCount(int count);
  int currentCount() const { return currentCount_; }  // survives stop()
  bool running() const { return running_; }

  void start();
  void stop();
  void reset();  // stops and counts from 0 again

 private:
  void schedule();
  void tick();

  double delay_ = 0;
  int repeatCount_ = 0;
  int currentCount_ = 0;
  bool running_ = false;
  PendingCall next_;
};

}  // namespace sarvik
