#pragma once

#include <QString>

namespace sarvik {

// A stopwatch that writes to the debug output, and named totals of such times.
class ElapseTimer {
 public:
  explicit ElapseTimer(const QString& label = {}) : watchString(label) {}

  QString watchString;
  void start() { start_ = getTime(); }
  void stop(const QString& label = {});  // writes the time under the label or its own, and starts again

  static double getTime();
  static void timeWatch(const QString& name, double start);  // adds the time since then
  static void printTimes();                                  // and begins the totals anew

 private:
  double start_ = getTime();
};

}  // namespace sarvik
