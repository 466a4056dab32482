#include "runtime/dates/date_converter.h"

#include "runtime/dates/calendar_range.h"
#include "runtime/texts/sprintf.h"

namespace sarvik::SarvikDateConverter {

namespace {

// Each end of a range carries the offset of its own season.
QString dateTime(const Calendar& fields, double offset, QChar signOfUtc = u'-') {
  const int minutes = int(offset / 60'000);
  const QChar sign = minutes == 0 ? signOfUtc : minutes > 0 ? u'+' : u'-';
  return sprintf(QStringLiteral("%04d-%02d-%02dT%02d:%02d:%02d%s%02d:%02d"),
                 {fields.year, fields.month, fields.day, fields.hour, fields.minute, fields.second,
                  QString(sign), std::abs(minutes) / 60, std::abs(minutes) % 60});
}

// Where clocks jump at midnight, a day begins under the offset of the day before.
QString beginOf(const Calendar& day) {
  const Calendar midnight{day.year, day.month, day.day};
  return dateTime(midnight, dateOf(midnight, Zone::Utc).time - dateOf(midnight).time);
}

// Where its last hour comes twice, it ends with the second one.
QString endOf(const Calendar& day) {
  const Date next = dateOf({day.year, day.month, day.day + 1});
  return dateTime({day.year, day.month, day.day, 23, 59, 59}, zoneOffset({next.time - 1000}));
}

}  // namespace

QString toRazorudTime(Date date, QChar signOfUtc) {
  return dateTime(calendarOf(date), zoneOffset(date), signOfUtc);
}

QString toRazorudTimeRange(const QString& expression) {
  const auto range = CalendarRange::parse(expression);
  if (!range || range->form == CalendarRange::Form::Moments) return expression;
  return beginOf(range->first) + u';' + endOf(range->last);
}

}  // namespace sarvik::SarvikDateConverter
