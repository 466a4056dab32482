#include "core/time_slice.h"

#include <ctime>

#include "core/clock.h"

namespace sarvik {

static double timeOfThisThread() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

TimeSlice::TimeSlice(double milliseconds)
    : clockEnd_(monotonicTime() + milliseconds), processorEnd_(timeOfThisThread() + milliseconds) {}

bool TimeSlice::isOver() const {
  return monotonicTime() >= clockEnd_ || timeOfThisThread() >= processorEnd_;
}

}  // namespace sarvik
