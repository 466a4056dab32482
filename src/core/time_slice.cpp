#include "core/time_slice.h"

#include <ctime>

#include "core/clock.h"

namespace sarvik {

static double timeOf(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

TimeSlice::TimeSlice(double milliseconds)
    : clockEnd_(monotonicTime() + milliseconds),
      realEnd_(timeOf(CLOCK_MONOTONIC) + milliseconds),
      processorEnd_(timeOf(CLOCK_THREAD_CPUTIME_ID) + milliseconds) {}

// Asking for the processor time is dear, and it never runs ahead of the real one.
bool TimeSlice::isOver() const {
  return monotonicTime() >= clockEnd_ ||
         (timeOf(CLOCK_MONOTONIC) >= realEnd_ && timeOf(CLOCK_THREAD_CPUTIME_ID) >= processorEnd_);
}

}  // namespace sarvik
