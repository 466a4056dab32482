/*
 * Checks how dates, ranges and numbers are read from text and written back, mostly through tables
 * of input and expected output. Parsing and calendar steps use the local zone and the current
 * time, so tests that depend on them put a TimeZone or a ManualClock in place first. DateRangeUtil
 * and the locale are shared: a test that changes the first day of the week or the locale sets it
 * back at its end.
 */
#include <gtest/gtest.h>

#include <QDateTime>

#include "core/calendar.h"
#include "core/clock.h"
#include "platform/locale.h"
#include "runtime/dates/date_converter.h"
#include "runtime/dates/date_range_util.h"
#include "runtime/dates/java_date_util.h"
#include "runtime/texts/globalization.h"
#include "runtime/texts/script_functions.h"
#include "runtime/texts/type_util.h"
#include "time_zone.h"

namespace sarvik {
namespace {

// In UTC, down to the last field that is not 0.
std::string shown(Date date) {
  if (std::isnan(date.time)) return "none";
  QString text =
      QDateTime::fromMSecsSinceEpoch(qint64(date.time), Qt::UTC).toString("yyyy-MM-dd HH:mm:ss.zzz");
  // In this order 10:00:00.000 loses first .000, then the seconds, and ends as 10:00. The reverse
  // order would leave the seconds.
  for (const char* zeros : {".000", ":00"})
    if (text.endsWith(zeros)) text.chop(int(strlen(zeros)));
  return text.toStdString();
}

TEST(SarvikTypeUtil, ReadsTheDatesThatServersWrite) {
  const TimeZone zone("EST5");
  const ManualClock clock(dateOf({2020, 1, 1}, Zone::Utc).time);
  // Text without an offset is local, five hours behind UTC: 10:00 gives 15:00. A month without a
  // day is read in UTC, so 3/2012 stays at 00:00. The offset +530 turns 10:00 into 04:30.
  // Two-digit years depend on the form: 3/12 is in 1912, 4-Mar-12 in 2012.
  const struct {
    const char* text;
    const char* utc;
  } cases[] = {
      {"2012-03-04T10:00:00Z", "2012-03-04 10:00"},
      {"2012-03-04T10:00:00.5+01:00", "2012-03-04 09:00:00.500"},
      {"2012-03-04T10:00:00.57-0500", "2012-03-04 15:00:00.570"},
      {"2012-03-04T10:00", "2012-03-04 15:00"},
      {"2012-03-04T10:00 +530", "2012-03-04 04:30"},
      {"4-Mar-12 3:45 PM EST", "2012-03-04 20:45"},
      {"2012-03-04", "2012-03-04 05:00"},
      {"2012-03-04 10:00:00-0500", "2012-03-04 15:00"},
      {"2012-03-04 12:30:00 am", "2012-03-04 05:30"},
      {"03-04-2012 10:00:00", "2012-03-04 15:00"},
      {"2012-03-04 1:05 PM +05:30", "2012-03-04 07:35"},
      {"+01:00 2012-03-04 10:20:30", "2012-03-04 09:20:30"},
      {"2012-03-04T10:00:00+01:00 Zurich", "2012-03-04 09:00"},
      {"2012-03-04 10:00:00 UTC", "2012-03-04 10:00"},
      {"3/2012", "2012-03-01 00:00"},
      {"3/12", "1912-03-01 00:00"},
      {"2012/03", "2012-03-01 00:00"},
      {"Sun Mar 4 10:00:00 GMT-0500 2012", "2012-03-04 15:00"},
      {"Sun 4 March 10:00:00 UTC 2012", "2012-03-04 10:00"},
      {"Mar/4/2012 10:00:00", "2012-03-04 15:00"},
      {"2012/3/4", "2012-03-04 05:00"},
      {"", "none"},
      {"hello", "none"},
      {"0/2012", "none"},
  };
  for (const auto& [text, utc] : cases)
    EXPECT_EQ(shown(SarvikTypeUtil::string2Date(text, false)), utc) << text;
  // Without the second argument, unreadable text gives the clock's current time.
  EXPECT_EQ(shown(SarvikTypeUtil::string2Date("hello")), "2020-01-01 00:00");
  EXPECT_EQ(shown(SarvikTypeUtil::parseW3CDTF("2012T10:00")), "none");
}

TEST(SarvikTypeUtil, ReadsAndWritesNumbers) {
  using namespace SarvikTypeUtil;
  // Apart from words such as Yes, the first number in the text counts: grouping commas are
  // skipped, and 10:30 or 5x10 stop at the first foreign character. Text without a number gives 0.
  const struct {
    const char* text;
    double number;
  } numbers[] = {{"Yes", 1},
                 {"ON", 1},
                 {"off", 0},
                 {"#ff0000", 0xFF0000},
                 {"1,234.5 kW", 1234.5},
                 {"Temp 72 F", 72},
                 {"10:30", 10},
                 {"5x10", 5},
                 {"abc", 0},
                 {"  ", 0},
                 {"-7", -7}};
  for (const auto& [text, number] : numbers) EXPECT_EQ(string2Number_0(text), number) << text;
  EXPECT_EQ(string2Number_0("-7", true), 7);
  for (const char* text : {"abc", "", "true"}) EXPECT_TRUE(std::isnan(string2Number_NaN(text))) << text;
  EXPECT_EQ(string2Number_NaN("  "), 0);

  // toFixed keeps the minus of a value that rounds to zero and stops at 100 decimals. In
  // formatNumber the second argument is the least number of integer digits, filled up before
  // grouping: with 6, 1234.5 becomes 001,234.5. NaN leaves only that padding. An extension is
  // everything after the dot, even across a slash.
  const QString written[][2] = {
      {toFixed(3.14159, 2), "3.14"},
      {toFixed(2.5, 0), "3"},
      {toFixed(0.999, 2), "1.00"},
      {toFixed(-0.4, 0), "-0"},
      {toFixed(-0.004, 2), "-0.00"},
      {toFixed(0, 2), "0.00"},
      {toFixed(0.5, 2'000'000'000), "0.5" + QString(99, '0')},
      {formatNumber(1234567.891, 0, 2, true), "1,234,567.89"},
      {formatNumber(-1234.5, 0, 1, true), "-1,234.5"},
      {formatNumber(1234.5, 6, 1, true), "001,234.5"},
      {formatNumber(5.5, 3, 2, false), "005.50"},
      {formatNumber(2e21, 0, 1, true), "2,000,000,000,000,000,000,000.0"},
      {formatNumber(NAN, 0, 2, false), ""},
      {formatNumber(NAN, 2, 0, false), "00"},
      {formatNumberWithScale(1234567, 0, 1, true, "M"), "1.2 M"},
      {formatNumberWithScale(5, 0, 0, false, "k"), "5 "},
      {getExtensionName("Report.PDF"), "pdf"},
      {getExtensionName("archive.old/readme"), "old/readme"},
      {getExtensionName("readme"), ""},
  };
  for (const auto& [text, expected] : written) EXPECT_EQ(text, expected);
}

TEST(SarvikTypeUtil, FormatsDatesByPattern) {
  const TimeZone zone("EST5");
  const Date night = dateOf({2012, 3, 4, 0, 5, 9});
  const Date afternoon = dateOf({2012, 3, 4, 15, 5, 9});
  EXPECT_EQ(SarvikTypeUtil::formatDate(afternoon, "M/D/YYYY LL:NN:SS A"), "3/4/2012 03:05:09 PM");
  // At midnight the four hour letters part: J counts from 0 to 23, H from 1 to 24, K from 0 to 11
  // and L from 1 to 12.
  EXPECT_EQ(SarvikTypeUtil::formatDate(night, "EEEE, DD MMM YY, J H K L"), "Sunday, 04 Mar 12, 0 24 0 12");
  EXPECT_EQ(scriptFunction("formatDate")->invoke({afternoon, "JJ:NN"}).toText(), "15:05");
  EXPECT_EQ(scriptFunction("string2Date")->invoke({afternoon}).date(), afternoon)
      << "reads a date's own text";
  EXPECT_TRUE(scriptFunction("string2Date")->invoke({"hello", false}).isNull());
}

TEST(JavaDateUtil, ReadsStationTimestampsOnly) {
  // 31-APR rolls over to 1 May; 3:45 AM there, in a zone ten hours ahead, is 17:45 on 30 April in
  // UTC. 12 AM is hour 0 and 12 PM hour 12. A month not in capitals, a doubled space or an unknown
  // zone gives no date.
  const struct {
    const char* text;
    const char* utc;
  } cases[] = {
      {"4-MAR-12 3:45 PM EST", "2012-03-04 20:45"},
      {"4-MAR-12 12:05 AM GMT", "2012-03-04 00:05"},
      {"4-MAR-12 12:05 PM GMT", "2012-03-04 12:05"},
      {"4-MAR-12 3:45 PM IST", "2012-03-04 14:45"},
      {"31-APR-12 3:45 AM ChST", "2012-04-30 17:45"},
      {"4-Mar-12 3:45 PM EST", "none"},
      {"4-MAR-12 3:45 PM J", "none"},
      {"04-MAR-2012 3:45 PM EST", "none"},
      {"4-MAR-12  3:45 PM EST", "none"},
  };
  for (const auto& [text, utc] : cases) EXPECT_EQ(shown(JavaDateUtil::parseRazorudDate(text)), utc) << text;
}

TEST(SarvikDateConverter, WritesStationRangesWithTheOffsetOfEachEnd) {
  const TimeZone zone("America/New_York");
  // Each end takes the offset of its own day: March 2012 starts at -05:00 and ends at -04:00,
  // since clocks go forward on the 11th. A day given outright is not checked, so 2012/2/31 is
  // written as it stands. Names and ranges with times come back unchanged.
  const struct {
    const char* expression;
    const char* range;
  } cases[] = {
      {"2012", "2012-01-01T00:00:00-05:00;2012-12-31T23:59:59-05:00"},
      {"2012/2", "2012-02-01T00:00:00-05:00;2012-02-29T23:59:59-05:00"},
      {"2012/3", "2012-03-01T00:00:00-05:00;2012-03-31T23:59:59-04:00"},
      {"2012/2/31", "2012-02-31T00:00:00-05:00;2012-02-31T23:59:59-05:00"},
      {"2012/3/4-2012/3/10", "2012-03-04T00:00:00-05:00;2012-03-10T23:59:59-05:00"},
      {"today", "today"},
      {"0000", "0000"},
      {"2012/3/4T10:00:00-2012/3/4T12:00:00", "2012/3/4T10:00:00-2012/3/4T12:00:00"},
  };
  for (const auto& [expression, range] : cases)
    EXPECT_EQ(SarvikDateConverter::toRazorudTimeRange(expression), range) << expression;
  // Both ends meet a clock change. On 15 October 2017 clocks jump from 00:00 to 01:00, so the
  // start does not exist and gets the offset from before the jump. At the end of 17 February 2018
  // they fall back to 23:00, so 23:59:59 comes twice and gets the later offset, -03:00.
  const TimeZone jumpsAtMidnight("BRT3BRST,M10.3.0/0,M2.3.0/0");
  EXPECT_EQ(SarvikDateConverter::toRazorudTimeRange("2017/10/15-2018/2/17"),
            "2017-10-15T00:00:00-03:00;2018-02-17T23:59:59-03:00");
  const TimeZone utc("UTC");
  EXPECT_EQ(SarvikDateConverter::toRazorudTimeRange("2012/3/4"),
            "2012-03-04T00:00:00-00:00;2012-03-04T23:59:59-00:00");
}

// Fixes now at 15:30 on Wednesday, 14 March 2012, in a local zone equal to UTC, so the expected
// texts read as local time.
class DateRanges : public testing::Test {
 protected:
  static std::string range(const char* expression) {
    const auto [start, end] = DateRangeUtil::instance().getRange(expression);
    return shown(start) + " to " + shown(end);
  }
  static std::string next(const char* expression) {
    return DateRangeUtil::instance().getNextRange(expression).toStdString();
  }
  static std::string previous(const char* expression) {
    return DateRangeUtil::instance().getPrevRange(expression).toStdString();
  }

  const TimeZone zone_{"UTC"};
  ManualClock clock_{dateOf({2012, 3, 14, 15, 30}, Zone::Utc).time};
};

TEST_F(DateRanges, AreResolvedAgainstTheClock) {
  // With current, a count includes the running unit, so current7days is 8 to 14 March; previous
  // and next leave it out. Hours are measured back from now: the current one began at 14:30, so
  // the previous one runs from 13:30. weekToDate stops at the start of today, monthToDate at the
  // present minute. An unknown unit gives no dates, an unknown word gives today.
  const struct {
    const char* expression;
    const char* range;
  } cases[] = {
      {"today", "2012-03-14 00:00 to 2012-03-14 23:59:59.999"},
      {"thisWeek", "2012-03-11 00:00 to 2012-03-17 23:59:59.999"},
      {"lastWeek", "2012-03-04 00:00 to 2012-03-10 23:59:59.999"},
      {"lastMonth", "2012-02-01 00:00 to 2012-02-29 23:59:59.999"},
      {"thisYear", "2012-01-01 00:00 to 2012-12-31 23:59:59.999"},
      {"weekToDate", "2012-03-11 00:00 to 2012-03-14 00:00"},
      {"monthToDate", "2012-03-01 00:00 to 2012-03-14 15:30"},
      {"current7days", "2012-03-08 00:00 to 2012-03-14 23:59:59.999"},
      {"previous2weeks", "2012-02-26 00:00 to 2012-03-10 23:59:59.999"},
      {"next1weeks", "2012-03-18 00:00 to 2012-03-24 23:59:59.999"},
      {"current3months", "2012-01-01 00:00 to 2012-03-31 23:59:59.999"},
      {"next2months", "2012-04-01 00:00 to 2012-05-31 23:59:59.999"},
      {"previous1years", "2011-01-01 00:00 to 2011-12-31 23:59:59.999"},
      {"current30minutes", "2012-03-14 15:00 to 2012-03-14 15:30"},
      {"previous1hours", "2012-03-14 13:30 to 2012-03-14 14:29:59.999"},
      {"next2hours", "2012-03-14 15:30 to 2012-03-14 17:29:59.999"},
      {"current5fortnights", "none to none"},
      {"2012/2", "2012-02-01 00:00 to 2012-02-29 23:59:59.999"},
      {"2012/3/4-2012/3/10", "2012-03-04 00:00 to 2012-03-10 23:59:59.999"},
      {"2012/3/4T08:00:00-2012/3/4T17:30:00", "2012-03-04 08:00 to 2012-03-04 17:30"},
      {"2012-03-04T00:00:00Z;2012-03-05T00:00:00Z", "2012-03-04 00:00 to 2012-03-05 00:00"},
      {"xyz", "2012-03-14 00:00 to 2012-03-14 23:59:59.999"},
  };
  for (const auto& [expression, expected] : cases) EXPECT_EQ(range(expression), expected) << expression;

  clock_.setWallTime(dateOf({2012, 3, 18}).time);
  // 18 March is a Sunday: with weeks from Monday it ends a week instead of starting one.
  DateRangeUtil::instance().setFirstDayOfWeek(1);
  EXPECT_EQ(range("thisWeek"), "2012-03-12 00:00 to 2012-03-18 23:59:59.999");
  // The instance is shared, so later tests would otherwise count weeks from Monday.
  DateRangeUtil::instance().setFirstDayOfWeek(0);
}

TEST_F(DateRanges, StepToTheirNeighbours) {
  // A name steps to another name where one fits, otherwise to dates. A range with times keeps its
  // length and starts one second after the old end: 08:00:00 to 17:30:00 is nine and a half hours,
  // so the next is 17:30:01 to 03:00:01. Counted ranges stay as they are.
  const struct {
    const char* previous;
    const char* expression;
    const char* next;
  } cases[] = {
      {"yesterday", "today", "today"},
      {"2012/3/12", "yesterday", "today"},
      {"2012/2/26-2012/3/3", "lastWeek", "thisWeek"},
      {"2012/1", "lastMonth", "thisMonth"},
      {"2010", "lastYear", "thisYear"},
      {"2012/11", "2012/12", "2013/1"},
      {"2011/12", "2012/1", "2012/2"},
      {"2012/2/27", "2012/2/28", "2012/2/29"},
      {"2012/2/26-2012/3/3", "2012/3/4-2012/3/10", "2012/3/11-2012/3/17"},
      {"2012/3/3T22:29:59-2012/3/4T07:59:59", "2012/3/4T08:00:00-2012/3/4T17:30:00",
       "2012/3/4T17:30:01-2012/3/5T03:00:01"},
      {"current7days", "current7days", "current7days"},
  };
  for (const auto& [before, expression, after] : cases) {
    EXPECT_EQ(previous(expression), before) << expression;
    EXPECT_EQ(next(expression), after) << expression;
  }
}

TEST_F(DateRanges, CountDaysByTheCalendarWhenClocksChange) {
  const TimeZone zone("America/New_York");
  clock_.setWallTime(dateOf({2012, 11, 5, 12}).time);
  // Adding 24 hours to midnight of 4 November would reach only 23:00 of the same day, so days are
  // stepped by date.
  EXPECT_EQ(next("2012/11/4"), "2012/11/5") << "a day of 25 hours";
  EXPECT_EQ(previous("2012/3/12"), "2012/3/11") << "a day of 23 hours";
  EXPECT_EQ(next("2012/11/4T00:00:00-2012/11/4T23:59:59"), "2012/11/5T00:00:00-2012/11/5T23:59:59");
  EXPECT_EQ(next("2012/11/4T01:00:00-2012/11/4T01:59:59"), "2012/11/4T02:00:00-2012/11/4T02:59:59")
      << "an hour that comes twice";
  // Last week ends before the change, so both ends are four hours from UTC. The two days below
  // start four hours from it and end five hours from it, 49 hours in all.
  EXPECT_EQ(range("lastWeek"), "2012-10-28 04:00 to 2012-11-04 03:59:59.999");
  EXPECT_EQ(range("current2days"), "2012-11-04 04:00 to 2012-11-06 04:59:59.999");
}

TEST_F(DateRanges, HaveFormsForServersAndReaders) {
  const auto& util = DateRangeUtil::instance();
  const QString server[][2] = {{"lastMonth", "lastMonth"},
                               {"current7days", "2012-03-08..2012-03-14"},
                               {"2012/3", "2012-03-01..2012-03-31"},
                               {"weekToDate", "2012-03-11..2012-03-14"}};
  for (const auto& [expression, text] : server) EXPECT_EQ(util.convertToSkysparkDate(expression), text);
  const QString interval[][2] = {
      {"5 Minutes", "300"}, {"oneHour", "hour"}, {"thirtyDays", "2592000"}, {"never", "never"}};
  for (const auto& [key, value] : interval) EXPECT_EQ(DateRangeUtil::convertInterval(key), value);
  const QString display[][2] = {
      {"2012", "2012"},
      {"lastYear", "2011"},
      {"current7days", "current7days"},
      {"thisMonth", SarvikGlobalization::formatMediumMonth(dateOf({2012, 3, 1}))},
      {"2012/3/4-2012/3/10", SarvikGlobalization::formatShortDate(dateOf({2012, 3, 4})) + "-" +
                                 SarvikGlobalization::formatShortDate(dateOf({2012, 3, 10}))}};
  for (const auto& [expression, text] : display) EXPECT_EQ(util.getDisplayString(expression), text);
}

TEST(SarvikGlobalization, RemovesAFieldWithOneSeparator) {
  using namespace SarvikGlobalization;
  // A field goes with the separator after it, or the one before it if it comes last: M/d/yy gives
  // M/yy without the day and M/d without the year. A final separator is cut even if the field does
  // not occur.
  const QString cases[][3] = {{"M/d/yy", STRIP_DAY, "M/yy"},
                              {"M/d/yy", STRIP_YEAR, "M/d"},
                              {"M/d/yy", STRIP_MONTH, "d/yy"},
                              {"dd.MM.yyyy", STRIP_YEAR, "dd.MM"},
                              {"MMM d, y", STRIP_DAY, "MMM y"},
                              {"EEE, MMM y", STRIP_WEEKDAY, "MMM y"},
                              {"h:mm:ss a", STRIP_MINUTES, "h:ss a"},
                              {"h:ss a", STRIP_SECONDS, "h:a"},
                              {"HH:ss", STRIP_SECONDS, "HH"},
                              {"M/d/yy.", STRIP_WEEKDAY, "M/d/yy"},
                              {"", STRIP_DAY, ""}};
  for (const auto& [pattern, field, rest] : cases)
    EXPECT_EQ(stripField(pattern, field), rest) << pattern.toStdString();
}

TEST(SarvikGlobalization, FormatsInTheStyleOfTheLocale) {
  using namespace SarvikGlobalization;
  const TimeZone zone("America/New_York");
  setLocale("en_US");
  // Late evening in New York is already 03:05 on 5 July in UTC, which is why the flag turns 7/4/12
  // into 7/5/12.
  const Date date = dateOf({2012, 7, 4, 23, 5, 9});
  const struct {
    QString text;
    const char* english;
  } cases[] = {{formatShortDate(date), "7/4/12"},
               {formatShortDate(date, true), "7/5/12"},
               {formatShortDate(date, false, "d.M."), "4.7."},
               {formatMediumMonth(date), "Jul 2012"},
               {formatMediumTime(date), "11:05:09 PM"},
               {formatMediumTime(date, false, "h a"), "11:05 PM"},
               {formatDateTimeShort(date), "7/4/12, 11:05:09 PM"}};
  for (const auto& [text, english] : cases) EXPECT_EQ(text, english);
  const char* months[][2] = {{"pt_BR", "jul. de 2012"}, {"de_DE", "07.2012"}, {"zh_CN", "2012年7月"}};
  for (const auto& [locale, month] : months) {
    setLocale(locale);
    EXPECT_EQ(formatMediumMonth(date), month);
  }
  // setLocale changes state outside the test, which would otherwise leave later tests in Chinese.
  setLocale({});
}

}  // namespace
}  // namespace sarvik
