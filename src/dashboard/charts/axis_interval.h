#pragma once

#include <QString>

namespace sarvik {

// How a date axis steps through samples of an interval: 120 minutes are 2 "hours".
struct AxisInterval {
  QString unit;
  double count;
};
AxisInterval axisInterval(double milliseconds);

}  // namespace sarvik
