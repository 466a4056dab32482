/*
 * Computes the rows of a point's history on request instead of storing them. It steps through the
 * sample times in the range, asks the building for the value at each, and numbers the span in
 * which the local time falls. A change of that number closes the current row and opens the next.
 */
#include "host/history.h"

#include <QRegularExpression>

namespace sarvik::host {

namespace {

constexpr qint64 sampleEvery = 5 * 60'000;
constexpr qint64 day = 24 * 3'600'000;

// Numbers the spans in which a wall-clock time falls.
qint64 spanOf(Interval interval, qint64 local) {
  // 1 January 1970 was a Thursday, so adding four days puts the change of week on Sunday 4
  // January, as (3 + 4) / 7 = 1.
  if (interval.months == 0) return (local + 4 * day) / interval.milliseconds;  // weeks begin on Sundays
  const QDate date = QDate(1970, 1, 1).addDays(local / day);
  // Months are counted through: January to March 2024 are 24288 to 24290, which all give 8096 when
  // divided by 3, so they share a quarter.
  return (date.year() * 12 + date.month() - 1) / interval.months;
}

double joined(double a, double b, const QString& rollup) {
  if (rollup == "min") return std::min(a, b);
  if (rollup == "max") return std::max(a, b);
  return a + b;
}

}  // namespace

Interval Interval::read(const QString& text) {
  static const QHash<QString, int> counts = {{"", 1},        {"one", 1},      {"two", 2},     {"three", 3},
                                             {"four", 4},    {"five", 5},     {"six", 6},     {"ten", 10},
                                             {"twelve", 12}, {"fifteen", 15}, {"twenty", 20}, {"thirty", 30}};
  static const QHash<QString, Interval> units = {{"minute", {60'000}}, {"hour", {3'600'000}},
                                                 {"day", {day}},       {"week", {7 * day}},
                                                 {"month", {0, 1}},    {"year", {0, 12}}};
  static const QRegularExpression form("^([a-z]*?)(minute|hour|day|week|month|year)s?$",
                                       QRegularExpression::CaseInsensitiveOption);
  if (const int seconds = text.toInt(); seconds > 0) return {seconds * 1000LL};
  const auto match = form.match(text);
  const int count = counts.value(match.captured(1));
  const Interval unit = units.value(match.captured(2).toLower());
  // "fifteenMinutes" gives 15 * 60,000 = 900,000 ms. Text that doesn't fit the form finds no unit,
  // and the zeros left over mean the samples themselves.
  return {unit.milliseconds * count, unit.months * count};
}

std::vector<Sample> history(const Building& building, const Node& point, TimeRange range, Interval interval,
                            const QString& rollup, qint64 now) {
  std::vector<Sample> rows;
  if (!point.point->hasHistory) return rows;
  const qint64 first = std::max(range.from, now - 365 * day);
  const qint64 last = std::min(range.to, now);
  const bool isWhole = interval.milliseconds == 0 && interval.months == 0;
  const bool isNumber = point.point->kind == PointType::Kind::Number;
  const bool isMean = isNumber && rollup != "min" && rollup != "max" && rollup != "sum";
  const qint64 step = isMean && interval.months > 0 ? 12 * sampleEvery : sampleEvery;  // enough for a month's
  TimeWriter clock;
  qint64 span = -1;
  int count = 0;
  auto close = [&] {
    // Until here the row of a mean holds a sum: 20, 22 and 24 stand as 66 and become 22.
    if (isMean && !rows.empty()) rows.back().value /= count;
  };
  // Rounds up to the next five-minute mark: 301,000 ms starts at 600,000.
  for (qint64 time = (first + sampleEvery - 1) / sampleEvery * sampleEvery; time <= last; time += step) {
    const double value = building.number(point, time);
    const qint64 next = isWhole ? time : spanOf(interval, clock.local(time));
    if (next != span) {
      close();
      rows.push_back({time, value});
      span = next;
      count = 1;
    } else {
      // Points that aren't numbers keep the value with which the span began.
      if (isNumber) rows.back().value = joined(rows.back().value, value, rollup);
      ++count;
    }
  }
  close();
  return rows;
}

}  // namespace sarvik::host
