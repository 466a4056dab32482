/*
 * Converts between instants, in milliseconds since 1970, and calendar fields. Both directions
 * count days from `epoch` and leave months and leap years to QDate. For local time calendarOf()
 * adds zoneOffset(), while dateOf() has to find the offset through offsetBefore(), as the instant
 * is not known yet.
 */
#include "core/calendar.h"

#include <QDate>
#include <cmath>
#include <ctime>
#include <limits>

namespace sarvik {

namespace {

constexpr double latest = 100'000'000 * dayLength;
constexpr qint64 epoch = 2'440'588;  // 1970-01-01 as a Julian day

bool isInstant(double time) {
  // Not-a-number fails this comparison too, so it never reaches the integer conversions.
  return std::abs(time) <= latest;
}

// For a local time written as if it were UTC.
double offsetBefore(double localTime) {
  const double before = zoneOffset({localTime - dayLength});
  const double after = zoneOffset({localTime + dayLength});
  // The earlier offset is tried first, which picks the first of two equal local times. If clocks
  // go from 2:00 to 3:00 and the offset from 1 to 2 hours, 2:30 fits neither; the earlier offset
  // makes it 1:30 UTC, which is 3:30 local.
  if (before == after || zoneOffset({localTime - before}) == before) return before;
  return zoneOffset({localTime - after}) == after ? after : before;
}

}  // namespace

double zoneOffset(Date date) {
  if (!isInstant(date.time)) return 0;
  // Not by QDateTime, which looks at the zone's file for each question.
  const auto seconds = time_t(std::floor(date.time / 1000));
  tm fields{};
  return localtime_r(&seconds, &fields) ? double(fields.tm_gmtoff) * 1000 : 0;
}

Calendar calendarOf(Date date, Zone zone) {
  if (!isInstant(date.time)) return {};
  const double time = std::floor(date.time) + (zone == Zone::Local ? zoneOffset(date) : 0);
  // Rounding down keeps `rest` from being negative before 1970: -1 gives day -1 and 86,399,999 ms.
  const qint64 days = qint64(std::floor(time / dayLength));
  const int rest = int(time - double(days) * dayLength);
  Calendar fields;
  QDate::fromJulianDay(epoch + days).getDate(&fields.year, &fields.month, &fields.day);
  fields.hour = rest / 3'600'000;
  fields.minute = rest / 60'000 % 60;
  fields.second = rest / 1000 % 60;
  fields.millisecond = rest % 1000;
  fields.weekday = int(((days + 4) % 7 + 7) % 7);
  return fields;
}

Date dateOf(const Calendar& fields, Zone zone) {
  const qint64 months = qint64(fields.year) * 12 + fields.month - 1;
  // Division rounded down, also below zero: month 13 of 2023 makes 24288 months, thus year 2024
  // and month 1.
  const qint64 year = months >= 0 ? months / 12 : (months - 11) / 12;
  const QDate first(int(year), int(months - year * 12) + 1, 1);
  if (!first.isValid()) return {std::numeric_limits<double>::quiet_NaN()};
  const double time = (double(first.toJulianDay() - epoch) + fields.day - 1) * dayLength +
                      fields.hour * 3'600'000.0 + fields.minute * 60'000.0 + fields.second * 1000.0 +
                      fields.millisecond;
  if (!isInstant(time)) return {std::numeric_limits<double>::quiet_NaN()};
  return {zone == Zone::Local ? time - offsetBefore(time) : time};
}

}  // namespace sarvik
