/*
 * Converts between instants and the days and minutes of the local clock, going through calendar
 * fields rather than fixed lengths of a day.
 */
#include "toolkit/calendar/model/period.h"

namespace sarvik {

QDate dayOf(Date date) {
  const Calendar fields = calendarOf(date);
  return {fields.year, fields.month, fields.day};
}

int minuteOf(Date date) {
  const Calendar fields = calendarOf(date);
  return fields.hour * 60 + fields.minute;
}

Date timeOn(QDate day, int minute) {
  // Minute 570 becomes 9:30.
  return dateOf({day.year(), day.month(), day.day(), minute / 60, minute % 60});
}

Period daysFrom(QDate first, int count) {
  return {timeOn(first), timeOn(first.addDays(count))};
}

Date daysLater(Date date, qint64 days) {
  Calendar fields = calendarOf(date);
  fields.day += int(days);
  return dateOf(fields);
}

bool isInCalendar(Date date) {
  constexpr double year1902 = -2'145'916'800'000, year2500 = 16'725'225'600'000;
  // NaN fails both comparisons, so a missing date is refused as well.
  return date.time >= year1902 && date.time < year2500;
}

}  // namespace sarvik
