/*
 * Times cycles and sums up the results. recordPreCycle() must come before each recordCycle(),
 * which measures from the one start time that is kept.
 */
#include "kvml/threads/process_diagnostic.h"

#include <numeric>

#include "core/clock.h"

namespace sarvik {

void ProcessDiagnostic::recordPreCycle() {
  begin_ = monotonicTime();
}

void ProcessDiagnostic::recordCycle(int allocation) {
  times_.push_back(monotonicTime() - begin_);
  // Positive when the slice took too long: 12 milliseconds against an allocation of 9 give 3.
  allocationDifferentials_.push_back(times_.back() - allocation);
}

double ProcessDiagnostic::totalTime() const {
  return std::accumulate(times_.begin(), times_.end(), 0.0);
}

double ProcessDiagnostic::valley() const {
  return times_.empty() ? 0 : *std::min_element(times_.begin(), times_.end());
}

double ProcessDiagnostic::peak() const {
  return times_.empty() ? 0 : *std::max_element(times_.begin(), times_.end());
}

double ProcessDiagnostic::averageDifferential() const {
  const auto& all = allocationDifferentials_;
  return std::accumulate(all.begin(), all.end(), 0.0) / numCycles();
}

}  // namespace sarvik
