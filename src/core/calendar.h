#pragma once

#include "core/value.h"

namespace sarvik {

constexpr double dayLength = 86'400'000;  // in milliseconds; where no clock is changed

enum class Zone : uint8_t { Local, Utc };

// The calendar fields of an instant. Fields outside their span roll over when they become an instant again:
// day 0 is the last day of the month before, month 13 the next January.
struct Calendar {
  int year = 1970;
  int month = 1;  // 1 to 12
  int day = 1;
  int hour = 0;
  int minute = 0;
  int second = 0;
  int millisecond = 0;
  int weekday = 4;  // 0 for Sunday; only read
};

// Of no instant: the fields of 1970-01-01.
Calendar calendarOf(Date date, Zone zone = Zone::Local);

// A local time that a change of clocks leaves out is read with the clock before the change, and one that
// comes twice is the first. Not-a-number beyond the years that a date can hold.
Date dateOf(const Calendar& fields, Zone zone = Zone::Local);

// How far local time is ahead of UTC at that instant, in milliseconds.
double zoneOffset(Date date);

}  // namespace sarvik
