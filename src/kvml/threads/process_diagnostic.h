#pragma once

#include <vector>

#include "core/weak_table.h"
#include "kvml/threads/abstract_process.h"

namespace sarvik {

// How long the slices of a process took, against what they were given. All times are milliseconds.
class ProcessDiagnostic {
 public:
  void recordPreCycle();
  void recordCycle(int allocation);
  void recordError() { ++numErrors_; }

  const std::vector<double>& times() const { return times_; }
  const std::vector<double>& allocationDifferentials() const { return allocationDifferentials_; }
  int numCycles() const { return int(times_.size()); }
  int numErrors() const { return numErrors_; }
  double totalTime() const;
  double valley() const;  // the shortest time
  double peak() const;
  double meanTime() const { return totalTime() / numCycles(); }
  double averageDifferential() const;

 private:
  double begin_ = 0;
  std::vector<double> times_;
  std::vector<double> allocationDifferentials_;
  int numErrors_ = 0;
};

// Of a whole thread, and of each of its processes.
class GreenThreadDiagnostic : public ProcessDiagnostic {
 public:
  ProcessDiagnostic& getProcessDiagnostic(AbstractProcess& process) { return processes_[&process]; }

 private:
  WeakTable<ProcessDiagnostic> processes_;
};

}  // namespace sarvik
