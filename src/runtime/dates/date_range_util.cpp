/*
 * Turns the range expressions of date choosers into start and end dates, and into neighbouring
 * ranges, labels and query texts. An expression may be a word such as "thisWeek", a relative range
 * such as "current7days", a written calendar range, or two dates joined by ";". Words and relative
 * ranges are worked out from the clock at each call, so the same text gives other dates on another
 * day. Whole periods go through period(), which leaves to CalendarRange the carrying of days and
 * months that run over.
 */
#include "runtime/dates/date_range_util.h"

#include <QRegularExpression>

#include "core/class_info.h"
#include "core/clock.h"
#include "core/numbers.h"
#include "runtime/dates/calendar_range.h"
#include "runtime/texts/globalization.h"
#include "runtime/texts/sprintf.h"
#include "runtime/texts/type_util.h"

namespace sarvik {

KV_REGISTER(DateRangeUtil, Object, "utilities");

namespace {

// The values index the table of periods below, so both must keep the same order.
enum Unit { Days, Weeks, Months, Years };

// By unit: its name in relative ranges and the words for the present and the last period.
const struct {
  QString name;
  QString present;
  QString last;
} periods[] = {{QStringLiteral("days"), QStringLiteral("today"), QStringLiteral("yesterday")},
               {QStringLiteral("weeks"), QStringLiteral("thisWeek"), QStringLiteral("lastWeek")},
               {QStringLiteral("months"), QStringLiteral("thisMonth"), QStringLiteral("lastMonth")},
               {QStringLiteral("years"), QStringLiteral("thisYear"), QStringLiteral("lastYear")}};

struct Keyword {
  Unit unit;
  int offset;  // 0 for the present period, -1 for the last one
};

std::optional<Keyword> keyword(const QString& expression) {
  for (Unit unit : {Days, Weeks, Months, Years}) {
    if (expression == periods[unit].present) return Keyword{unit, 0};
    if (expression == periods[unit].last) return Keyword{unit, -1};
  }
  return std::nullopt;
}

Date now() {
  return {wallTime()};
}

Date later(Date date, double milliseconds) {
  return {date.time + milliseconds};
}

// The whole days, weeks, months or years that lie so many periods from the present one.
CalendarRange period(Unit unit, int offset) {
  Calendar today = calendarOf(now());
  switch (unit) {
    case Days:
      return CalendarRange::days({today.year, today.month, today.day + offset}, 1);
    case Weeks: {
      // The remainder makes 7 and 0 the same first day.
      const int firstDay = toInt32(DateRangeUtil::instance().firstDayOfWeek()) % 7;
      // Adding 7 keeps the difference from going below zero: weekday 1 in a week that begins on
      // day 3 gives (1 - 3 + 7) % 7 = 5 days back to its beginning.
      const int sinceFirst = (today.weekday - firstDay + 7) % 7;
      return CalendarRange::days({today.year, today.month, today.day - sinceFirst + 7 * offset}, 7);
    }
    case Months:
      // The month may fall outside 1 to 12 here; month() carries it into the year before or after.
      return CalendarRange::month(today.year, today.month + offset);
    default:
      return CalendarRange::year(today.year + offset);
  }
}

std::optional<CalendarRange> calendarRange(const QString& expression) {
  // Words are tried first, as parse() knows only written dates.
  if (const auto word = keyword(expression)) return period(word->unit, word->offset);
  return CalendarRange::parse(expression);
}

// "current7days": up to now for times of day, else up to the end of the present period; "previous" ends
// before the present one, and "next" begins after it.
DateRange relativeRange(const QString& direction, double count, const QString& unit) {
  constexpr struct {
    const char* name;
    double length;
  } clockUnits[] = {{"seconds", 1000}, {"minutes", 60'000}, {"hours", 3'600'000}};
  const bool current = direction == u"current";
  const bool next = direction == u"next";

  // Times of day count back or forth from this very moment and aren't rounded to whole hours or
  // minutes.
  for (const auto& [name, length] : clockUnits) {
    if (unit != QLatin1String(name)) continue;
    if (current) return {later(now(), -count * length), now()};
    if (next) return {now(), later(now(), count * length - 1)};
    // The unit that ends now is left out. At 12:00 "previous2hours" runs from 09:00 to 1 ms before
    // 11:00.
    return {later(now(), -(count + 1) * length), later(now(), -length - 1)};
  }
  // The limit comes before the conversion, because a larger double might not fit into an int.
  const int periodCount = int(std::min(count, 10'000.0));  // further away there is no data
  // With 7 days, "current" spans the offsets -6 to 0, so that today is the seventh day; "previous"
  // spans -7 to -1 and "next" 1 to 7.
  for (Unit known : {Days, Weeks, Months, Years})
    if (unit == periods[known].name)
      return {period(known, next      ? 1
                            : current ? 1 - periodCount
                                      : -periodCount)
                  .start(),
              period(known, next      ? periodCount
                            : current ? 0
                                      : -1)
                  .end()};
  // A unit that isn't known gives two dates that are not-a-number, which convertToSkysparkDate()
  // checks for.
  constexpr Date none{std::numeric_limits<double>::quiet_NaN()};
  return {none, none};
}

}  // namespace

DateRangeUtil& DateRangeUtil::instance() {
  // Leaked on purpose of lifetime: the one object is made at the first call and is never released,
  // so references to it stay good.
  static auto& util = *make<DateRangeUtil>().leak();
  return util;
}

DateRange DateRangeUtil::getRange(const QString& expression) const {
  // Splits "current7days" into direction, count and unit; what stands between direction and digits
  // is skipped. Without digits that skipping swallows the rest, the unit stays empty and the
  // answer is not-a-number.
  static const QRegularExpression relative(QStringLiteral("^(current|previous|next)\\D*(\\d*)(.*)$"));
  if (const auto match = relative.match(expression); match.hasMatch())
    return relativeRange(match.captured(1), match.captured(2).toDouble(), match.captured(3));
  if (expression.startsWith(u"weekToDate")) return {period(Weeks, 0).start(), period(Days, 0).start()};
  if (expression.startsWith(u"monthToDate")) return {period(Months, 0).start(), now()};
  if (expression.startsWith(u"yearToDate")) return {period(Years, 0).start(), now()};
  // Tried before the split at ";", and covers both the words and the written ranges.
  if (const auto range = calendarRange(expression)) return {range->start(), range->end()};
  if (const QStringList ends = expression.split(u';'); ends.size() == 2)
    return {SarvikTypeUtil::string2Date(ends[0]), SarvikTypeUtil::string2Date(ends[1])};
  // An expression that fits none of the forms, the empty one included, means today.
  return {period(Days, 0).start(), period(Days, 0).end()};
}

QString DateRangeUtil::getNextRange(const QString& expression) const {
  // Both "lastWeek" and "thisWeek" lead to "thisWeek", so stepping by words stops at the present
  // period. Written ranges have no such stop.
  if (const auto word = keyword(expression)) return periods[word->unit].present;
  const auto range = CalendarRange::parse(expression);
  return range ? range->next().toText() : expression;
}

QString DateRangeUtil::getPrevRange(const QString& expression) const {
  // A present period has a word for the one before it. From "lastMonth" on there is none, so it is
  // worked out as a written range: in March 2012 it stands for 2012/2, and the answer is "2012/1".
  if (const auto word = keyword(expression); word && word->offset == 0) return periods[word->unit].last;
  const auto range = calendarRange(expression);
  return range ? range->previous().toText() : expression;
}

QString DateRangeUtil::getDisplayString(const QString& expression) const {
  // Relative ranges and pairs of dates aren't calendar ranges and come back unchanged, as do spans
  // of moments below.
  const auto range = calendarRange(expression);
  if (!range) return expression;
  switch (range->form) {
    case CalendarRange::Form::Year:
      return range->toText();
    case CalendarRange::Form::Month:
      return SarvikGlobalization::formatMediumMonth(range->start());
    case CalendarRange::Form::Day:
      return SarvikGlobalization::formatShortDate(range->start());
    // The end lies 1 ms before the next day, so it is formatted as the last day that belongs to
    // the span.
    case CalendarRange::Form::Days:
      return SarvikGlobalization::formatShortDate(range->start()) + u'-' +
             SarvikGlobalization::formatShortDate(range->end());
    default:
      return expression;
  }
}

QString DateRangeUtil::convertToSkysparkDate(const QString& expression) const {
  // These words are passed on as they are, so the receiver works out the dates by its own clock.
  if (expression == u"today" || expression == u"yesterday" || expression.startsWith(u"this") ||
      expression.startsWith(u"last"))
    return expression;
  const auto [start, end] = getRange(expression);
  // Tests the start alone. Text that getRange() doesn't recognise doesn't come back from here but
  // turns into today's dates.
  return std::isnan(start.time) ? expression : dates2skysparkRange(start, end);
}

// Writes whole days and drops the times: from 2012/3/4 08:00 to 2012/3/10 17:30 gives
// "2012-03-04..2012-03-10".
QString DateRangeUtil::dates2skysparkRange(Date start, Date end) {
  const Calendar first = calendarOf(start);
  const Calendar last = calendarOf(end);
  return sprintf(QStringLiteral("%04d-%02d-%02d..%04d-%02d-%02d"),
                 {first.year, first.month, first.day, last.year, last.month, last.day});
}

// Finds the interval's value by its label or its key. Numeric values are seconds, with months
// counted as 30 days: "2 Months" is 60 * 86400 = 5184000, the same as "sixtyDays". The value
// column isn't searched, so an interval that is already converted, like "300", falls through and
// comes back unchanged.
QString DateRangeUtil::convertInterval(const QString& interval) {
  constexpr struct {
    const char* value;
    const char* label;
    const char* key;
  } intervals[] = {{"minute", "1 Minute", "oneMinute"},
                   {"300", "5 Minutes", "fiveMinutes"},
                   {"600", "10 Minutes", "tenMinutes"},
                   {"900", "15 Minutes", "fifteenMinutes"},
                   {"1200", "20 Minutes", "twentyMinutes"},
                   {"1800", "30 Minutes", "thirtyMinutes"},
                   {"hour", "1 Hour", "oneHour"},
                   {"7200", "2 Hours", "twoHours"},
                   {"10800", "3 Hours", "threeHours"},
                   {"14400", "4 Hours", "fourHours"},
                   {"21600", "6 Hours", "sixHours"},
                   {"43200", "12 Hours", "twelveHours"},
                   {"day", "1 Day", "oneDay"},
                   {"172800", "2 Days", "twoDays"},
                   {"week", "1 Week", "oneWeek"},
                   {"1209600", "2 Weeks", "twoWeeks"},
                   {"2419200", "4 Weeks", "fourWeeks"},
                   {"2592000", "thirtyDays", "thirtyDays"},
                   {"5184000", "2 Months", "twoMonths"},
                   {"5184000", "sixtyDays", "sixtyDays"},
                   {"7776000", "3 Months", "threeMonths"},
                   {"7776000", "ninetyDays", "ninetyDays"},
                   {"10368000", "4 Months", "fourMonths"},
                   {"15552000", "6 Months", "sixMonths"},
                   {"month", "1 Month", "oneMonth"},
                   {"year", "1 Year", "oneYear"}};
  for (const auto& [value, label, key] : intervals)
    if (interval == QLatin1String(label) || interval == QLatin1String(key)) return QLatin1String(value);
  return interval;
}

std::vector<int> DateRangeUtil::yearArray() {
  std::vector<int> years;
  // Runs up to the present year, which is included; with a clock set before 2005 the list is
  // empty.
  for (int year = 2005; year <= calendarOf(now()).year; ++year) years.push_back(year);
  return years;
}

}  // namespace sarvik
