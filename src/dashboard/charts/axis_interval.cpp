/*
 * Expresses a length of time in the largest unit that fits into it at least once, with a count
 * that may be a fraction.
 */
#include "dashboard/charts/axis_interval.h"

namespace sarvik {

AxisInterval axisInterval(double milliseconds) {
  constexpr double day = 86'400'000;
  constexpr struct {
    const char* name;
    double length;
  } units[] = {{"years", 365 * day}, {"months", 30 * day}, {"weeks", 7 * day}, {"days", day},
               {"hours", 3'600'000}, {"minutes", 60'000},  {"seconds", 1000}};
  // Runs from the largest unit down, as the first that fits wins: 90 minutes are 1.5 hours.
  for (const auto& [name, length] : units)
    if (milliseconds >= length) return {QLatin1String(name), milliseconds / length};
  return {QStringLiteral("milliseconds"), milliseconds};
}

}  // namespace sarvik
