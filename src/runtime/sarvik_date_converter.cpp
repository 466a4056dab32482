/*
 * Turns a calendar expression into a time range from the first second of its first day to the last
 * second of its last. Text that does not parse, and ranges already given as moments, are returned
 * unchanged.
 */
#include "runtime/sarvik_date_converter.h"

#include "runtime/calendar_range.h"
#include "runtime/sprintf.h"

namespace sarvik::SarvikDateConverter {

namespace {

// Each end of a range carries the offset of its own season. Stations want "-00:00" for UTC.
QString zoneText(Date date) {
  // Milliseconds to minutes: -19,800,000 gives -330 and so "-05:30". The sign is written
  // separately, as hours and minutes are both taken from the absolute value.
  const int minutes = int(zoneOffset(date) / 60'000);
  return sprintf(QStringLiteral("%s%02d:%02d"),
                 {minutes > 0 ? "+" : "-", std::abs(minutes) / 60, std::abs(minutes) % 60});
}

QString dateTime(Calendar date, int hour, int minute, int second) {
  date.hour = hour;
  date.minute = minute;
  date.second = second;
  return sprintf(QStringLiteral("%04d-%02d-%02dT%02d:%02d:%02d"),
                 {date.year, date.month, date.day, hour, minute, second}) +
         zoneText(dateOf(date));
}

}  // namespace

QString toRazorudTimeRange(const QString& expression) {
  const auto range = CalendarRange::parse(expression);
  if (!range || range->form == CalendarRange::Form::Moments) return expression;
  return dateTime(range->first, 0, 0, 0) + u';' + dateTime(range->last, 23, 59, 59);
}

}  // namespace sarvik::SarvikDateConverter
