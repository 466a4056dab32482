#pragma once

#include <span>
#include <vector>

#include "core/calendar.h"

namespace sarvik {

enum class TimeUnit : uint8_t { Milliseconds, Seconds, Minutes, Hours, Days, Weeks, Months, Years };
KV_ENUM(TimeUnit, "milliseconds", "seconds", "minutes", "hours", "days", "weeks", "months", "years");

// So many units of the calendar.
struct TimeStep {
  TimeUnit unit;
  int count = 1;

  double milliseconds() const;  // about, for months and years
  // The round instants of this step from one time to another, such as every third hour from midnight. Days
  // and weeks are counted from a day of the epoch.
  std::vector<double> instants(double from, double to, Zone zone, int firstDay = aMonday) const;

  static constexpr int aMonday = 4;
};

std::span<const TimeStep> roundTimeSteps();  // those that people count in, from the shortest

}  // namespace sarvik
