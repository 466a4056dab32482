#pragma once

namespace sarvik {

// The time that a piece of long work may take before it lets a frame through. It ends by the clock or by the
// processor time spent, whichever comes first, so that work is cut alike under a clock that stands still.
class TimeSlice {
 public:
  explicit TimeSlice(double milliseconds);
  bool isOver() const;

 private:
  double clockEnd_;
  double realEnd_;
  double processorEnd_;
};

}  // namespace sarvik
