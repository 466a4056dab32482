#pragma once

#include <QString>
#include <deque>

namespace sarvik {

// The trace log of the process: each line is stamped with the seconds since the log began, goes to the debug
// output and is kept for a while.
class TimeTracer {
 public:
  static TimeTracer& instance();

  bool enabled = true;
  void trace0(const QString& message);
  const std::deque<QString>& getAllTraces() const { return traces_; }  // the latest ones, oldest first

 private:
  TimeTracer();

  double start_;
  std::deque<QString> traces_;
};

}  // namespace sarvik
