/*
 * Finds the round instants of a calendar step within a span of time, and lists the steps to choose
 * from. instants splits the start into calendar fields, rounds them down and advances them step by
 * step, turning them back into a time for steps longer than an hour. Fields may leave their usual
 * range on the way, such as month 13, and the code relies on dateOf to carry them over.
 */
#include "toolkit/charts/axes/time_steps.h"

#include <cmath>

namespace sarvik {

namespace {

// The last round instant at or before the fields.
Calendar roundedDown(Calendar fields, TimeStep step, int firstDay) {
  // The second remainder makes this round down below zero too: -3 in steps of 5 gives -5, not 0.
  const auto down = [&](int number) { return number - (number % step.count + step.count) % step.count; };
  const TimeUnit unit = step.unit;
  fields.millisecond = unit == TimeUnit::Milliseconds ? down(fields.millisecond) : 0;
  if (unit >= TimeUnit::Seconds) fields.second = unit == TimeUnit::Seconds ? down(fields.second) : 0;
  if (unit >= TimeUnit::Minutes) fields.minute = unit == TimeUnit::Minutes ? down(fields.minute) : 0;
  if (unit >= TimeUnit::Hours) fields.hour = unit == TimeUnit::Hours ? down(fields.hour) : 0;
  if (unit == TimeUnit::Days || unit == TimeUnit::Weeks) {
    // Counted from a fixed day, so that labels keep their days while the axis moves on.
    const int days = step.count * (unit == TimeUnit::Weeks ? 7 : 1);
    // The time of day is 0 by now, so the division is exact. In weeks with firstDay 4, day 10 is 6
    // days past a start and goes back to day 4.
    const int sinceFirst = int(dateOf(fields, Zone::Utc).time / dayLength) - firstDay;
    fields.day -= (sinceFirst % days + days) % days;
  }
  if (unit >= TimeUnit::Months) {
    fields.day = 1;
    // Months count from 1, so August in steps of 3 becomes down(7) + 1 = 7, July.
    fields.month = unit == TimeUnit::Months ? down(fields.month - 1) + 1 : 1;
  }
  if (unit == TimeUnit::Years) fields.year = down(fields.year);
  return fields;
}

void advance(Calendar& fields, TimeStep step) {
  // The entries follow the order of TimeUnit, whose value is the index; weeks share the field of
  // days.
  int* const field[] = {&fields.millisecond, &fields.second, &fields.minute, &fields.hour,
                        &fields.day,         &fields.day,    &fields.month,  &fields.year};
  *field[size_t(step.unit)] += step.count * (step.unit == TimeUnit::Weeks ? 7 : 1);
}

}  // namespace

double TimeStep::milliseconds() const {
  constexpr double lengths[] = {
      1, 1000, 60000, 3600000, dayLength, 7 * dayLength, 30.4375 * dayLength, 365.25 * dayLength};
  return lengths[size_t(unit)] * count;
}

std::vector<double> TimeStep::instants(double from, double to, Zone zone, int firstDay) const {
  constexpr int most = 5000;
  std::vector<double> times;
  Calendar fields = roundedDown(calendarOf({from}, zone), *this, firstDay);
  double time = dateOf(fields, zone).time;
  for (int i = 0; i < most && time <= to; ++i) {
    // Rounding down can begin before `from`, and times that do not move forward, as a change of
    // clocks may give, are dropped.
    if (time >= from && (times.empty() || time > times.back())) times.push_back(time);
    advance(fields, *this);
    // Up to an hour the steps are even, also where clocks are changed.
    time = milliseconds() <= 3600000 ? time + milliseconds() : dateOf(fields, zone).time;
  }
  return times;
}

std::span<const TimeStep> roundTimeSteps() {
  // Built once and kept, so the returned span stays valid. New entries must keep the lengths
  // ascending.
  static const std::vector<TimeStep> steps = [] {
    std::vector<TimeStep> all;
    const auto add = [&](TimeUnit unit, std::initializer_list<int> counts) {
      for (const int count : counts) all.push_back({unit, count});
    };
    add(TimeUnit::Milliseconds, {1, 2, 5, 10, 20, 50, 100, 200, 500});
    add(TimeUnit::Seconds, {1, 2, 5, 10, 15, 30});
    add(TimeUnit::Minutes, {1, 2, 5, 10, 15, 30});
    add(TimeUnit::Hours, {1, 2, 3, 6, 12});
    add(TimeUnit::Days, {1, 2});
    add(TimeUnit::Weeks, {1, 2});
    add(TimeUnit::Months, {1, 2, 3, 6});
    add(TimeUnit::Years, {1, 2, 5, 10, 20, 50, 100, 200, 500, 1000, 10000, 100000});
    return all;
  }();
  return steps;
}

}  // namespace sarvik
