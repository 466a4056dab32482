/*
 * Works the alarm console by taps and typing against a test host, then checks the rows of its grid
 * and the number of calls that reached the host. The helpers open the sample, tap a control and
 * read a whole grid column back as one string. Answers arrive some time after a tap, so the
 * helpers wait half a second before anything is checked. The last test needs no console and writes
 * to a range picker directly.
 */
#include "dashboards/hosts_are_stations.h"
#include "grid_test.h"
#include "runtime/objects/members.h"
#include "tables/alarms/kv_alarm_console.h"
#include "toolkit/controls/text/tool_tips.h"

namespace sarvik {
namespace {

class AlarmConsole : HostsAreStations, public GridTest {
 protected:
  KvAlarmConsole& openSample() {
    open("file:!kvml/alarms.kvml");
    wait(500);
    return console();
  }
  KvAlarmConsole& console() const { return find<KvAlarmConsole>("console"); }
  void push(const Node& control) {
    tap(centerOf(control));
    wait(500);
  }
  // Joins one field of each row in grid order. An empty cell still adds its separator, so blanks
  // show up as extra spaces.
  QString column(const char* field) const {
    QStringList cells;
    for (const Value& alarm : console().grid()->items().toArray()) cells += textOf(alarm.object(), field);
    return cells.join(' ');
  }
};

// The selection must follow the alarms, not the row numbers. The alarm raised last stands first,
// so the taps on rows 0 to 2 pick A, B and C. New and the cleared B shift the rows before the
// update, which must reach A and C but neither New nor D.
TEST_F(AlarmConsole, AcknowledgesTheTappedAlarmsWhereverTheyMove) {
  for (const char* id : {"D", "C", "B", "A"}) host.raiseAlarm(id, "Too warm");
  for (const char* id : {"A1006", "A1005", "A1004", "A1003", "A1002"}) host.clearAlarm(id);
  const AlarmBars& bars = openSample().bars();
  // With nothing selected, the button must not call the host at all.
  push(*bars.update);
  EXPECT_EQ(host.methods("updateAlarms"), 0);
  push(*console().grid()->rowAt(0));
  push(*console().grid()->rowAt(1));
  push(*console().grid()->rowAt(2));
  host.raiseAlarm("New", "Too warm");
  host.clearAlarm("B");
  push(*bars.search);
  push(*bars.notes);
  type("Seen");
  push(*bars.update);
  EXPECT_EQ(column("alarmId"), "New A C D A1001");
  EXPECT_EQ(column("ackState"), "unacked acked acked unacked acked");
  // New and D have no notes, so simplified() folds the gaps that their empty cells leave.
  EXPECT_EQ(column("notes").simplified(), "Seen Seen Refilled");
  EXPECT_EQ(bars.notes->text(), "");
}

TEST_F(AlarmConsole, SearchStaysInReachBesideTwoDates) {
  const AlarmBars& bars = openSample().bars();
  console().setTimestampRange("2012-03-04T00:00:00-00:00;2012-03-04T23:59:59-00:00");
  wait(500);
  EXPECT_LT(bars.search->x() + bars.search->width(), bars.width() + 1);
  EXPECT_GT(bars.searchText->width(), 300);
  push(bars.range->toTimePicker()->calendarButton());
  EXPECT_TRUE(bars.range->toTimePicker()->dropDown());
  bars.range->toTimePicker()->close();
}

// The host stops while seven alarms are selected. Neither the update nor the search can be
// answered, so the old states and the whole selection must remain.
TEST_F(AlarmConsole, WhatDidNotArriveIsNotShownAsDone) {
  host.raiseAlarm("New", "Too warm");
  const AlarmBars& bars = openSample().bars();
  const QString before = column("ackState");
  push(*bars.selectAll);
  host.stop();
  push(*bars.update);
  push(*bars.search);
  EXPECT_EQ(column("ackState"), before);
  EXPECT_EQ(console().grid()->selectedItems()->size(), 7u);
}

TEST_F(AlarmConsole, AsksAgainWhenTheHostHadNoAnswer) {
  host.setTrouble({.kind = host::Trouble::Kind::Status, .containing = "getAlarms"});
  openSample();
  EXPECT_EQ(column("alarmId"), "");
  host.clearTrouble();
  // No button is pushed here: the console has to repeat the failed query by itself within this
  // time.
  wait(11'000);
  EXPECT_TRUE(column("alarmId").startsWith("A100"));
}

TEST_F(AlarmConsole, AsksOnSearchAndWhenADocumentChangesTheFilter) {
  host.raiseAlarm("New", "Too warm");
  showPlaced(
      R"(<components:KvAlarmConsole id="console" alarmClass="Rooms" timestampRange="previous3hours"/>)");
  // As long as the wait after a failed query, but this query was answered, so the count must stay
  // at one.
  wait(11'000);
  const AlarmBars& bars = console().bars();
  EXPECT_EQ(host.methods("getAlarms"), 1);
  EXPECT_EQ(bars.alarmClass->text(), "Rooms (1)");
  console().setTimestampRange("");
  wait(500);
  EXPECT_EQ(column("alarmId"), "New A1005 A1002");
  push(*bars.searchText);
  type("dioxide");
  wait(500);
  EXPECT_EQ(host.methods("getAlarms"), 2);
  push(*bars.search);
  EXPECT_EQ(column("alarmId"), "A1002");
  EXPECT_EQ(host.methods("getAlarms"), 3);
}

TEST_F(AlarmConsole, ATipShowsMarkupInAnAlarmAsText) {
  host.raiseAlarm("New", "<b>CO2</b> & <img src='x'>");
  const QPointF row = centerOf(*openSample().grid()->rowAt(0));
  touch(TouchPoint::State::Pressed, row);
  wait(700);
  ASSERT_TRUE(ToolTips::instance().shown());
  EXPECT_TRUE(ToolTips::instance().shown()->text().contains("\nDescription: <b>CO2</b> & <img src='x'>\n"));
  touch(TouchPoint::State::Released, row);
}

TEST_F(AlarmConsole, FoldsIntoATickerThatRunsAHundredPixelsASecond) {
  for (const char* id : {"A", "B"}) host.raiseAlarm(id, "Too warm");
  AlarmMarque& ticker = *openSample().alarmMarque();
  const auto wayInASecond = [&] {
    const double from = ticker.list()->x();
    wait(1000);
    return from - ticker.list()->x();
  };
  push(ticker);
  EXPECT_EQ(read("alarms.height").toNumber(), 40);
  EXPECT_NEAR(wayInASecond(), 100, 3);
  console().hideAlarmList();
  EXPECT_EQ(wayInASecond(), 0);
  console().showAlarmList();
  EXPECT_NEAR(wayInASecond(), 100, 3);
  const double before = ticker.list()->x();
  // One round covers the ticker's width plus the list's. At 100 pixels a second a pixel takes 10
  // ms, so 1000 + 500 pixels would need 15,000 ms.
  wait((ticker.width() + ticker.list()->width()) * 10);
  EXPECT_NEAR(ticker.list()->x(), before, 6) << "one round later";
  ticker.dataProvider()->removeItemAt(0);
  frame();
  EXPECT_EQ(ticker.list()->numChildren(), ticker.dataProvider()->length());
  push(ticker);
  EXPECT_EQ(read("alarms.height").toNumber(), 476);
  push(ticker);
  show(save());
  EXPECT_EQ(read("alarms.height").toNumber(), 476) << "documents keep the whole console";
}

TEST_F(AlarmConsole, TheRangePickerReadsBackWhatItUnderstands) {
  // One picker goes through all steps in order, so a text it can't read leaves the value of the
  // step before: 2012/3 still gives next2weeks. A missing start becomes the beginning of the end's
  // day.
  const std::tuple<const char*, const char*, const char*> steps[] = {
      {"current", "current1seconds", ""},
      {"previous2days", "previous2days", "offsetState"},
      {"nextXweeks", "next2weeks", "offsetState"},
      {"2012/3", "next2weeks", "offsetState"},
      {";2012-03-04T23:59:59Z", "2012-03-04T00:00:00-00:00;2012-03-04T23:59:59-00:00", "valueState"},
      {"lastMonth", "lastMonth", ""}};
  const auto picker = make<SarvikTimeRangePIcker>();
  for (const auto& [written, read, state] : steps) {
    picker->setValue(written);
    EXPECT_EQ(picker->value(), read);
    EXPECT_EQ(picker->currentState(), state) << written;
  }
}

}  // namespace
}  // namespace sarvik
