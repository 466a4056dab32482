#pragma once

#include <QDate>

#include "core/calendar.h"

namespace sarvik {

// From its start up to its end, which is no part of it.
struct Period {
  Date start{NAN}, end{NAN};

  double duration() const { return end.time - start.time; }
  bool overlaps(const Period& other) const {
    return start.time < other.end.time && other.start.time < end.time;
  }
};

constexpr int minutesOfDay = 24 * 60, daysOfAWeek = 7;
constexpr double oneMinute = 60'000;

// Days and times of day are those of the local clock.
QDate dayOf(Date date);
int minuteOf(Date date);
Date timeOn(QDate day, int minute = 0);
Period daysFrom(QDate first, int count);
Date daysLater(Date date, qint64 days);  // at the same time of day, also across a change of clocks
bool isInCalendar(Date date);            // an instant of the years that a calendar can show

}  // namespace sarvik
