/*
 * Reads, writes and steps spans of calendar days or moments. parse() finds the form of a text and
 * toText() writes that form back, while the factories build spans from numbers that may lie
 * outside their usual bounds, such as month 13. Such fields are put right by later(), which counts
 * in UTC so that a change of clocks can't shift a date; start() and end() alone turn the span into
 * local time.
 */
#include "runtime/dates/calendar_range.h"

#include <QRegularExpression>

namespace sarvik {

namespace {

constexpr double second = 1000;  // milliseconds

// By the calendar and the clock on the wall: as if it were UTC, which knows no change of clocks. Fields that
// were counted up or down come back into their spans.
Calendar later(const Calendar& from, double milliseconds) {
  return calendarOf({dateOf(from, Zone::Utc).time + milliseconds}, Zone::Utc);
}

QString dayText(const Calendar& date) {
  return QStringLiteral("%1/%2/%3").arg(date.year).arg(date.month).arg(date.day);
}

QString momentText(const Calendar& date) {
  return dayText(date) + QStringLiteral("T%1:%2:%3")
                             .arg(date.hour, 2, 10, QLatin1Char('0'))
                             .arg(date.minute, 2, 10, QLatin1Char('0'))
                             .arg(date.second, 2, 10, QLatin1Char('0'));
}

QRegularExpression whole(const QString& pattern) {
  return QRegularExpression(QRegularExpression::anchoredPattern(pattern));
}

}  // namespace

CalendarRange CalendarRange::year(int year) {
  return {Form::Year, {year, 1, 1}, {year, 12, 31}};
}

CalendarRange CalendarRange::month(int year, int month) {
  // Day 0 of the following month is the last day of this one: for 2012/2 the fields 2012/3/0
  // become 2012/2/29. Adding 0 ms serves just to bring the fields into their spans, so month 13
  // becomes January of the next year.
  return {Form::Month, later({year, month, 1}, 0), later({year, month + 1, 0}, 0)};
}

CalendarRange CalendarRange::days(const Calendar& first, int count) {
  // The last day is included, hence one less: 7 days from 2012/3/4 end on 2012/3/10.
  return {count == 1 ? Form::Day : Form::Days, later(first, 0), later(first, (count - 1) * dayLength)};
}

std::optional<CalendarRange> CalendarRange::parse(const QString& text) {
  // The groups are nested, so the number of the last one captured tells the form: 1 for a year, 2
  // for a month, 3 for a day and 6 for a span of days.
  static const QRegularExpression days =
      whole(QStringLiteral(R"(([1-9]\d{3})(?:/(\d\d?)(?:/(\d\d?)(?:-([1-9]\d{3})/(\d\d?)/(\d\d?))?)?)?)"));
  static const QString moment = QStringLiteral(R"(([1-9]\d{3})/(\d\d?)/(\d\d?)T(\d\d):(\d\d):(\d\d))");
  static const QRegularExpression moments = whole(moment + u'-' + moment);

  auto match = days.match(text);
  // Holds the match by reference, so after the second pattern is tried below it reads the fields
  // of that one.
  const auto field = [&match](int i) { return match.capturedView(i).toInt(); };
  if (match.hasMatch()) {
    const Calendar first{field(1), field(2), field(3)};
    switch (match.lastCapturedIndex()) {
      case 1:
        return year(first.year);
      case 2:
        return month(first.year, first.month);
      case 3:
        return CalendarRange{Form::Day, first, first};
      default:
        return CalendarRange{Form::Days, first, {field(4), field(5), field(6)}};
    }
  }
  match = moments.match(text);
  if (!match.hasMatch()) return std::nullopt;
  return CalendarRange{Form::Moments,
                       {field(1), field(2), field(3), field(4), field(5), field(6)},
                       {field(7), field(8), field(9), field(10), field(11), field(12)}};
}

QString CalendarRange::toText() const {
  switch (form) {
    case Form::Year:
      return QString::number(first.year);
    case Form::Month:
      return QStringLiteral("%1/%2").arg(first.year).arg(first.month);
    case Form::Day:
      return dayText(first);
    case Form::Days:
      return dayText(first) + u'-' + dayText(last);
    default:
      return momentText(first) + u'-' + momentText(last);
  }
}

Date CalendarRange::end() const {
  // Finds the beginning of the next day by the calendar and then goes back 1 ms in local time.
  // Adding 24 hours to the start would miss the end on days when the clocks change.
  return form == Form::Moments ? dateOf(last) : Date{dateOf(later(last, dayLength)).time - 1};
}

CalendarRange CalendarRange::step(int direction) const {
  switch (form) {
    case Form::Year:
      return year(first.year + direction);
    case Form::Month:
      return month(first.year, first.month + direction);
    default: {
      // The last day or second belongs to the span, so one more is added. 2012/3/4-2012/3/10 lies
      // 6 days apart but is 7 long, and its next range is 2012/3/11-2012/3/17; 08:00:00 to
      // 09:59:59 is followed by 10:00:00 to 11:59:59.
      const double length = dateOf(last, Zone::Utc).time - dateOf(first, Zone::Utc).time +
                            (form == Form::Moments ? second : dayLength);
      return {form, later(first, length * direction), later(last, length * direction)};
    }
  }
}

}  // namespace sarvik
