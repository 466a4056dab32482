#pragma once

#include "core/calendar.h"
#include "core/object.h"

namespace sarvik {

// The locale that dates and texts follow, as "en_US": the device's until another one is set. Null sets the
// device's again.
QString localeName();
void setLocale(const QString& name);
Object& localeNotices();  // sends "localeChanged": who holds such texts reads them again

enum class DateStyle : uint8_t { None, Short, Medium, Month };  // Month: only that and the year

// How the locale writes a date, a time or both, in Unicode letters: "M/d/yy, h:mm:ss a".
QString localePattern(DateStyle date, DateStyle time);
bool hasHalfDays();  // the locale's clock: "2:05 PM", not "14:05"

// By such a pattern, with the names and digits of the locale or of another one. Empty for no instant.
QString formatDate(Date date, const QString& pattern, Zone zone = Zone::Local,
                   const QString& locale = localeName());
inline QString formatDate(Date date, DateStyle dateStyle, DateStyle timeStyle, Zone zone = Zone::Local) {
  return formatDate(date, localePattern(dateStyle, timeStyle), zone);
}

int firstWeekday();  // 0 for Sunday
QString localeLowerCase(const QString& text);

struct NumberFormat {
  enum class Rounding : uint8_t { Cut, HalfUp };

  int decimals = -1;   // -1: those that the number has
  bool groups = true;  // "," between thousands
  Rounding rounding = Rounding::Cut;
};
QString formatNumber(double number, const NumberFormat& format = {});  // empty for what is no finite number

}  // namespace sarvik
