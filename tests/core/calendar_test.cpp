/*
 * Tests the conversion between calendar fields and instants, in a zone whose clocks change and in
 * UTC. Months count from 1 and weekdays from 0 for Sunday.
 */
#include "core/calendar.h"

#include <gtest/gtest.h>

#include "time_zone.h"

namespace sarvik {
namespace {

constexpr double hour = 3'600'000;

TEST(Calendar, LocalTimesAroundAChangeOfClocks) {
  const TimeZone zone("America/New_York");
  // Midnight UTC of the day on which New York goes from five hours behind UTC to four. The
  // expected instants are counted from here.
  const double spring = dateOf({2012, 3, 11}, Zone::Utc).time;
  const struct {
    Calendar local;
    double utc;
  } cases[] = {
      {{2012, 3, 11, 1, 59}, spring + 6 * hour + 59 * 60'000},
      {{2012, 3, 11, 2, 30}, spring + 7.5 * hour},  // left out
      {{2012, 3, 11, 3}, spring + 7 * hour},
      {{2012, 3, 12}, spring + 28 * hour},
      {{2012, 11, 4, 1, 30}, dateOf({2012, 11, 4, 5, 30}, Zone::Utc).time},  // comes twice
      {{2012, 11, 4, 2}, dateOf({2012, 11, 4, 7}, Zone::Utc).time},
      {{2011, 15, 11}, spring + 5 * hour},
      {{2012, 4, -20}, spring + 5 * hour},
  };
  for (const auto& [local, utc] : cases)
    EXPECT_EQ(dateOf(local).time, utc) << local.month << '/' << local.day;

  const Calendar fields = calendarOf({spring + 7 * hour + 61'001});
  EXPECT_EQ((std::vector{fields.year, fields.month, fields.day, fields.hour, fields.minute, fields.second,
                         fields.millisecond, fields.weekday}),
            (std::vector{2012, 3, 11, 3, 1, 1, 1, 0}));
  EXPECT_EQ(calendarOf({-1}, Zone::Utc).weekday, 3);
  EXPECT_TRUE(std::isnan(dateOf({400'000, 1, 1}).time));
}

}  // namespace
}  // namespace sarvik
