/*
 * Steps a date range editor, moves the clock under it and picks from its drop-down, checking the
 * expression it holds each time. The tests find the editor on the dashboard as "day", and a
 * chart's range follows it.
 */
#include "core/calendar.h"
#include "dashboards/dialogs/dialog_test.h"
#include "dialogs/ranges/kv_date_range_editor.h"

namespace sarvik {

namespace {

using RangeEditor = DialogTest;

TEST_F(RangeEditor, StepsAndTakesItsChartAlong) {
  auto& editor = find<KvDateRangeEditor>("day");
  // The second tap finds the editor at today and has to leave it there.
  for (int times = 0; times < 2; ++times) {
    tap("later");
    wait(100);
    EXPECT_EQ(read("powerHistory.dateRange").toText(), "today");
    EXPECT_EQ(editor.text(), "Today");
  }

  editor.setValue("thisWeek");
  QStringList heard;
  for (const char* type : {"change", "prev"})
    editor.addEventListener(type, Listener(&editor, [&heard, type](Event&) { heard += type; }));
  // Two sets within one frame make one step, to last week and no further, and each event is heard
  // once. The next frame resets the flag.
  editor.setPrev(true);
  editor.setPrev(true);
  EXPECT_EQ(editor.value(), "lastWeek");
  EXPECT_EQ(editor.nextValue(), "thisWeek");
  EXPECT_EQ(heard, QStringList({"change", "prev"}));
  frame();
  EXPECT_FALSE(editor.prev());
  show(save());
  EXPECT_EQ(read("day.value").toText(), "lastWeek");
}

TEST_F(RangeEditor, FollowsTheCalendar) {
  auto& editor = find<KvDateRangeEditor>("day");
  clock.setWallTime(dateOf({2026, 3, 7, 23, 59, 30}).time);
  editor.setValue("yesterday");
  EXPECT_EQ(editor.prevValue(), "2026/3/5");
  const QString shown = editor.text();
  // The minute crosses midnight: yesterday moves from March 6 to March 7, and the day before it
  // from March 5 to March 6.
  wait(60'000);
  EXPECT_EQ(editor.prevValue(), "2026/3/6");
  EXPECT_NE(editor.text(), shown);
}

TEST_F(RangeEditor, OffersTheKindsThatAreSwitchedOn) {
  resize({400, 800});
  wait(200);
  auto& editor = find<KvDateRangeEditor>("day");
  const std::pair<const char*, const char*> kinds[] = {
      {"Week", "2023/3/5-2023/3/11"},
      {"Month", "2023/3"},
      {"Year", "2023"},
      {"Date and Time", "2023/3/8T00:00:00-2023/3/8T23:59:59"},
      {"Relative", "current1days"}};
  editor.setShowRelative(true);
  editor.setShowRange(false);
  for (const auto& [kind, expression] : kinds) {
    // Each kind converts the same Wednesday, so its week runs from Sunday the 5th to Saturday the
    // 11th.
    editor.setValue("2023/3/8");
    tap("day");
    DateRangePopup& dropDown = popUp<DateRangePopup>();
    EXPECT_TRUE(isOnScreen(dropDown));
    EXPECT_EQ(dropDown.picker().kindSelector().itemCount(), 6);
    pick(dropDown.picker().kindSelector(), kind);
    touchOn(dropDown.okButton());
    EXPECT_EQ(editor.value(), expression);
  }
  tap("day");
  pick(popUp<DateRangePopup>().picker().kindSelector(), "Year");
  // A tap outside drops the choice of Year.
  tap(QPointF(5, 5));
  EXPECT_FALSE(shown<Component>());
  EXPECT_EQ(editor.value(), "current1days");
}

}  // namespace

}  // namespace sarvik
