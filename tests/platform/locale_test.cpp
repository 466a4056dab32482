/*
 * Checks how dates, numbers and texts are written for people. The current locale is shared by the
 * whole process: setLocale changes what later calls without a locale of their own return, and it
 * tells listeners when the locale becomes another one.
 */
#include "platform/locale.h"

#include <gtest/gtest.h>

#include "core/event.h"
#include "platform/texts.h"
#include "time_zone.h"

namespace sarvik {
namespace {

// Resets the locale after each test, also after a failed one, so that the next does not inherit
// it.
class LocaleTest : public testing::Test {
 protected:
  ~LocaleTest() override { setLocale({}); }
};

TEST_F(LocaleTest, WritesDatesAsTheLocaleDoes) {
  // Pins the local zone, so the results don't depend on the machine. On this day New York is five
  // hours behind UTC, as summer time has not begun.
  const TimeZone zone("America/New_York");
  const Date date = dateOf({.year = 2012, .month = 3, .day = 5, .hour = 14, .minute = 7, .second = 9});
  struct Case {
    const char* locale;
    QString shortDate, shortPattern, medium, shortTime;
    // 0 is Sunday and 1 is Monday.
    int firstWeekday;
  };
  for (const auto& [locale, shortDate, shortPattern, medium, shortTime, weekday] : {
           Case{"en_US", "3/5/12", "M/d/yy", "Mar 5, 2012, 2:07:09 PM", "2:07 PM", 0},
           Case{"en_US_POSIX", "3/5/12", "M/d/yy", "Mar 5, 2012, 14:07:09", "14:07", 0},
           Case{"de_DE", "05.03.12", "dd.MM.yy", "05.03.2012, 14:07:09", "14:07", 1},
       }) {
    setLocale(locale);
    EXPECT_EQ(formatDate(date, DateStyle::Short, DateStyle::None), shortDate);
    EXPECT_EQ(localePattern(DateStyle::Short, DateStyle::None), shortPattern);
    EXPECT_EQ(formatDate(date, DateStyle::Medium, DateStyle::Medium), medium);
    EXPECT_EQ(formatDate(date, DateStyle::None, DateStyle::Short), shortTime);
    EXPECT_EQ(firstWeekday(), weekday);
  }
  // The loop has left de_DE set, hence "Mo."; 14:07 local time is 19:07 in UTC. The next call
  // names en_US for itself alone.
  EXPECT_EQ(formatDate(date, "EEE H:mm", Zone::Utc), "Mo. 19:07");
  EXPECT_EQ(formatDate(date, "EEE H:mm Z", Zone::Local, "en_US"), "Mon 14:07 -0500");
  EXPECT_EQ(formatDate({NAN}, "y"), "");
}

TEST_F(LocaleTest, AnotherLocaleIsAnnounced) {
  // Set before the listener is added, so this change is not counted. Of the two equal calls below
  // only the first is a change.
  setLocale("en_US");
  int told = 0;
  const auto receiver = make<Object>();
  localeNotices().addEventListener("localeChanged"_n, Listener(receiver, [&](Event&) { ++told; }));
  setLocale("tr_TR");
  setLocale("tr_TR");
  EXPECT_EQ(told, 1);
  // Turkish turns "I" into a dotless "ı", where English would give "i".
  EXPECT_EQ(localeLowerCase("KIŞ"), "kış");
}

TEST(Numbers, AreGroupedAndCutOrRounded) {
  using enum NumberFormat::Rounding;
  struct Case {
    double number;
    NumberFormat format;
    const char* text;
  };
  // Without a rounding, surplus decimals are cut: 2.59 gives 2.5, and -0.4 gives 0 without its
  // sign. HalfUp carries into a new group, from 999.95 to 1,000.0. Missing decimals are filled
  // with zeros, and NaN gives an empty text.
  for (const auto& [number, format, text] : {
           Case{1234567.891, {}, "1,234,567.891"},
           Case{999, {}, "999"},
           Case{-1234.5, {}, "-1,234.5"},
           Case{1e21, {.groups = false}, "1000000000000000000000"},
           Case{2.59, {.decimals = 1}, "2.5"},
           Case{2, {.decimals = 2}, "2.00"},
           Case{33.7, {.decimals = 0}, "33"},
           Case{-0.4, {.decimals = 0}, "0"},
           Case{2.55, {.decimals = 0, .rounding = HalfUp}, "3"},
           Case{999.95, {.decimals = 1, .rounding = HalfUp}, "1,000.0"},
           Case{NAN, {}, ""},
       })
    EXPECT_EQ(formatNumber(number, format), text);
}

TEST(Texts, FillInTheirArgumentsOnce) {
  // The first argument itself looks like a placeholder. Filling in one argument after another
  // could turn it into "Axis 2 (2)".
  EXPECT_EQ(text("ChartsContext", "AxisCategoryFormatString", {"{1}", "2"}), "Axis 2 ({1})");
  EXPECT_EQ(text("DockableContext", "ClosablePanel.maxButton_toolTip"), "Maximize");
  EXPECT_TRUE(text("DockableContext", "none").isNull());
  EXPECT_TRUE(text("none", "none", {"1"}).isNull());
}

}  // namespace
}  // namespace sarvik
