#pragma once

#include <QString>
#include <deque>

namespace sarvik {

// The trace log of the process: each line is stamped with the seconds since the log began and is kept for a
// while. QT_LOGGING_RULES="sarvik.trace.debug=true" also prints it.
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
