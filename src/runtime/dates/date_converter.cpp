#include "runtime/dates/date_converter.h"

#include "runtime/dates/calendar_range.h"
#include "runtime/texts/sprintf.h"

namespace sarvik::SarvikDateConverter {

namespace {

// Each end of a range carries the offset of its own season.
QString dateTime(const Calendar& fields, Date date, QChar signOfUtc = u'-') {
  const int minutes = int(zoneOffset(date) / 60'000);
  const QChar sign = minutes == 0 ? signOfUtc : minutes > 0 ? u'+' : u'-';
  return sprintf(QStringLiteral("%04d-%02d-%02dT%02d:%02d:%02d%s%02d:%02d"),
                 {fields.year, fields.month, fields.day, fields.hour, fields.minute, fields.second,
                  QString(sign), std::abs(minutes) / 60, std::abs(minutes) % 60});
}

QString dateTime(Calendar day, int hour, int minute, int second) {
  day.hour = hour;
  day.minute = minute;
  day.second = second;
  return dateTime(day, dateOf(day));
}

}  // namespace

QString toRazorudTime(Date date, QChar signOfUtc) {
  return dateTime(calendarOf(date), date, signOfUtc);
}

QString toRazorudTimeRange(const QString& expression) {
  const auto range = CalendarRange::parse(expression);
  if (!range || range->form == CalendarRange::Form::Moments) return expression;
  return dateTime(range->first, 0, 0, 0) + u';' + dateTime(range->last, 23, 59, 59);
}

}  // namespace sarvik::SarvikDateConverter
