#pragma once

#include <optional>

#include "core/calendar.h"

namespace sarvik {

// A span of whole days, or of two moments of days, as date ranges write it: "2012", "2012/3", "2012/3/4",
// "2012/3/4-2012/3/10", "2012/3/4T08:00:00-2012/3/4T17:30:00".
struct CalendarRange {
  enum class Form : uint8_t { Year, Month, Day, Days, Moments };

  Form form;
  Calendar first;
  Calendar last;  // included

  static CalendarRange year(int year);
  static CalendarRange month(int year, int month);
  static CalendarRange days(const Calendar& first, int count);
  static std::optional<CalendarRange> parse(const QString& text);
  QString toText() const;

  Date start() const { return dateOf(first); }
  Date end() const;  // 1 ms before the next day; of moments the second one

  // The range of the same length that follows this one without a gap, or goes before it.
  CalendarRange next() const { return step(1); }
  CalendarRange previous() const { return step(-1); }

 private:
  CalendarRange step(int direction) const;
};

}  // namespace sarvik
