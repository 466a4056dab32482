#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

// The time that everything goes by. Tests put a ManualClock in its place.
double monotonicTime();  // milliseconds since some fixed moment, never stepping back
double wallTime();       // milliseconds since 1970-01-01 00:00 UTC

// A call that is to come; cancelling one that has run does nothing.
class PendingCall {
 public:
  PendingCall() = default;
  explicit PendingCall(uint64_t id) : id_(id) {}
  void cancel();
  bool isPending() const;

 private:
  uint64_t id_ = 0;
};

// Runs the call once after so many milliseconds, unless the receiver is gone by then. Calls of the same
// moment run in the order in which they were asked for.
PendingCall after(double milliseconds, Object* receiver, std::function<void()> call);

// Takes the place of the clock and the event loop while it lives: time stands still until a test moves it.
class ManualClock {
 public:
  explicit ManualClock(double wallTime = 1'700'000'000'000);
  ~ManualClock();
  ManualClock(const ManualClock&) = delete;

  void advance(double milliseconds);  // runs the calls and frames that fall due, each at its own moment
  void spend(double milliseconds);    // time that a piece of work takes: nothing else runs meanwhile
  void setWallTime(double time);
};

}  // namespace sarvik
