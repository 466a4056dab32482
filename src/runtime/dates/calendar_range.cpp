#include "runtime/dates/calendar_range.h"

#include <QRegularExpression>

namespace sarvik {

namespace {

constexpr double day = 86'400'000;

// Brings fields that were counted up or down back into their spans; UTC knows no change of clocks.
Calendar settled(const Calendar& fields) {
  return calendarOf(dateOf(fields, Zone::Utc), Zone::Utc);
}

Calendar daysAfter(Calendar date, int days) {
  date.day += days;
  return settled(date);
}

Calendar moment(const Calendar& from, double milliseconds) {
  return calendarOf({dateOf(from).time + milliseconds});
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
  return {Form::Month, settled({year, month, 1}), settled({year, month + 1, 0})};
}

CalendarRange CalendarRange::days(const Calendar& first, int count) {
  return {count == 1 ? Form::Day : Form::Days, settled(first), daysAfter(first, count - 1)};
}

std::optional<CalendarRange> CalendarRange::parse(const QString& text) {
  static const QRegularExpression days =
      whole(QStringLiteral(R"((\d{4})(?:/(\d\d?)(?:/(\d\d?)(?:-(\d{4})/(\d\d?)/(\d\d?))?)?)?)"));
  static const QString moment = QStringLiteral(R"((\d{4})/(\d\d?)/(\d\d?)T(\d\d):(\d\d):(\d\d))");
  static const QRegularExpression moments = whole(moment + u'-' + moment);

  auto match = days.match(text);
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
  return form == Form::Moments ? dateOf(last) : Date{dateOf(daysAfter(last, 1)).time - 1};
}

CalendarRange CalendarRange::step(int direction) const {
  switch (form) {
    case Form::Year:
      return year(first.year + direction);
    case Form::Month:
      return month(first.year, first.month + direction);
    case Form::Moments: {
      const double step = (dateOf(last).time - dateOf(first).time + 1000) * direction;
      return {form, moment(first, step), moment(last, step)};
    }
    default: {
      const double length = dateOf(last, Zone::Utc).time - dateOf(first, Zone::Utc).time;
      const int step = (int(length / day) + 1) * direction;
      return {form, daysAfter(first, step), daysAfter(last, step)};
    }
  }
}

}  // namespace sarvik
