/*
 * Resumes a coroutine step by step, to its end or until the time that all work of a frame shares
 * is over.
 */
#include "charts/tables/sliced_work.h"

#include <optional>

#include "core/frames.h"
#include "core/time_slice.h"

namespace sarvik {

static const TimeSlice& sliceOfThisFrame() {
  constexpr double milliseconds = 7;
  static std::optional<TimeSlice> slice;
  static uint64_t frame = 0;
  if (std::exchange(frame, Frames::instance().count()) != Frames::instance().count() || !slice)
    slice.emplace(milliseconds);
  return *slice;
}

void SlicedWork::runSlice() {
  const TimeSlice& slice = sliceOfThisFrame();
  // The time is checked after a step, so even a late caller gets ahead by one.
  while (isUnderWay()) {
    handle().resume();
    if (promise_->pause == Pause::UntilNextFrame || slice.isOver()) return;
  }
}

void SlicedWork::runWhole() {
  while (isUnderWay()) handle().resume();
}

}  // namespace sarvik
