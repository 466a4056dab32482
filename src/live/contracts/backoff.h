#pragma once

#include <algorithm>

#include "core/clock.h"

namespace sarvik {

// Spaces the attempts at something that keeps failing: the first may come at once, and each pause is twice
// the one before, up to a minute. After a quiet while it begins anew.
class Backoff {
 public:
  bool isDue() const { return monotonicTime() >= dueAt_; }
  void noteAttempt() {
    if (monotonicTime() - dueAt_ > longest) reset();
    pause_ = std::clamp(2 * pause_, shortest, longest);
    dueAt_ = monotonicTime() + pause_;
  }
  void reset() { *this = {}; }

 private:
  static constexpr double shortest = 8000;
  static constexpr double longest = 60'000;

  double pause_ = 0;
  double dueAt_ = 0;
};

}  // namespace sarvik
