/*
 * Works a calendar page by taps, typed text and drags, then checks what the schedules hold, what
 * their rows remark and how many PutSchedule calls reached the host. The fixture sets the clock,
 * opens the page and turns dates into places on the day grid; a test then edits through the editor
 * panel and saves. An edit goes from the panel into an item set and from there to the host, so
 * opening the page a second time shows what the host has kept. The recurrence test at the end
 * needs no page and calls the calendar model directly.
 */
#include "dashboards/dashboard_test.h"
#include "dialogs/schedules/editor/kv_baloon_item_editor.h"
#include "dialogs/schedules/kv_calendar.h"
#include "dialogs/schedules/schedule_row.h"
#include "logged_notices.h"
#include "toolkit/calendar/model/recurrence.h"

namespace sarvik {
namespace {

using Trouble = host::Trouble;

Date november(int day, int hour, int minute = 0) {
  return dateOf({2023, 11, day, hour, minute});
}

class Schedules : public DashboardTest {
 protected:
  // The values index both the calendar's schedules and the rows of its list, so their order must
  // match the schedules in kvml/schedules.kvml.
  enum { Air, Setpoint, Lights, Generator };

  // The clock is set before the page opens, so that the calendar starts on 15 November 2023, a
  // Wednesday. Tests call this again after a save to look at what the host holds.
  void openOnWednesday() {
    EXPECT_EQ(clear(), QStringList());
    clock.setWallTime(november(15, 10, 20).time);
    open("file:!kvml/schedules.kvml");
    wait(100);
  }
  KvCalendar& calendar() { return find<KvCalendar>("calendar"); }
  CalendarView& view() { return *calendar().calender(); }
  KvCalendarItemSet& schedule(int index) { return *calendar().dp()->schedules().at(index); }
  ScheduleRow& row(int index) {
    return dynamic_cast<ScheduleRow&>(*calendar().setlist()->rowAt(index)->cell(0));
  }
  // Null while no editor is open. Ask again after a tap on save, delete or cancel rather than keep
  // the pointer, because such a tap may close the panel.
  KvBaloonEditorPanel* panel() { return dynamic_cast<KvBaloonItemEditor&>(*view().itemEditor()).panel(); }

  // The wait keeps two calls from counting as a double tap; a test that wants one uses tap()
  // first.
  void tapOn(const Node& node) {
    tap(centerOf(node));
    wait(500);
  }
  // Leaves one hour of room above the time: for 7:00 the grid is scrolled to where 6:00 lies.
  void scrollTo(Date time) {
    auto& hours = dynamic_cast<Container&>(*view().dayGrid().parent());
    hours.setVerticalScrollPosition(std::round(view().dayGrid().yOf(minuteOf(time) - 60)));
    wait(100);
  }
  // Finds the event by its schedule and its exact start, since events of several schedules may
  // begin together. It scrolls first, so that the event is in view when its centre is tapped.
  void tapEvent(int index, Date start) {
    scrollTo(start);
    for (const auto& renderer : view().dayGrid().renderers())
      if (renderer->occurrence().item->itemSet() == &schedule(index) &&
          renderer->occurrence().period.start == start)
        return tapOn(*renderer);
    throw Error("No such event is shown");
  }
  void tapBeside(Date time) {
    scrollTo(time);
    DayGrid& grid = view().dayGrid();
    // Columns count from the first day shown. The tap lands 3 pixels inside the right edge of the
    // day's column, to meet the bare grid rather than an event.
    const QRectF column = grid.column(int(view().firstDay().daysTo(dayOf(time))));
    tap(grid.localToGlobal({column.right() - 3, grid.yOf(minuteOf(time))}));
    wait(500);
  }
  void choose(ComboBox& box, int index) {
    tapOn(box);
    tapOn(*box.dropDown()->rowAt(index));
  }
  // Selects the old text so that typing replaces it. The field keeps the focus afterwards; a tap
  // elsewhere ends the entry.
  void write(TextInput& input, const QString& text) {
    tapOn(input);
    input.textField().setSelection(0, input.textField().length());
    type(text);
  }
  // Changes the event that starts at 7:00 on the opening day. With a value the editor refuses, the
  // panel stays open and nothing is stored.
  void raiseSetpoint(const QString& value) {
    tapEvent(Setpoint, november(15, 7));
    write(*panel()->text, value);
    tapOn(*panel()->saveButton);
  }
  QString firstSetpoint() { return schedule(Setpoint).items().at(0)->summary(); }
  void tapSave() { tapOn(find("save")); }

  LoggedNotices notices;
};

TEST_F(Schedules, AreEditedByTouchSavedAndReadAgain) {
  openOnWednesday();
  tapBeside(november(16, 15));
  EXPECT_FALSE(panel()) << "no schedule is selected";

  raiseSetpoint("warm");
  ASSERT_TRUE(panel()) << "that is no number";
  write(*panel()->text, "23");
  tapOn(*panel()->saveButton);
  EXPECT_EQ(row(Setpoint).remark(), "Not saved yet");

  // A tap on the bare grid makes an event only for a selected schedule, which is why the same kind
  // of tap opened no panel above.
  tapOn(row(Generator));
  tapBeside(november(16, 14, 40));
  choose(*panel()->repeat, ItemDraft::Weekly);
  // The list counts from zero, so index 1 stands for an interval of 2, as the rule in the markup
  // below shows.
  choose(*panel()->interval, 1);
  write(panel()->end->textInput(), "2023-11-16 16:00");
  tapOn(*panel()->saveButton);

  tapEvent(Lights, november(15, 5));
  tapOn(*panel()->deleteButton);

  tapSave();
  // One call for each schedule touched: Setpoint, Generator and Lights. Air was not edited and is
  // not sent.
  EXPECT_EQ(host.methods("PutSchedule"), 3);
  EXPECT_EQ(row(Setpoint).remark(), "");
  tapSave();
  EXPECT_EQ(host.methods("PutSchedule"), 3) << "what is saved is not written over other people's edits";

  // save() gives the markup of the dashboard, unlike tapSave(), which sends the schedules to the
  // host.
  show(save());
  wait(100);
  EXPECT_EQ(firstSetpoint(), "23");
  EXPECT_EQ(schedule(Lights).items().size(), 1u);
  EXPECT_EQ(schedule(Generator).writeXML()->childText("color"), "#00996b");
  // The tap at 14:40 gave a start of 14:30, the half hour before it.
  EXPECT_EQ(schedule(Generator).writeXML()->first("events")->elements().back()->toMarkup(),
            "<event><start>2023-11-16T14:30:00</start><end>2023-11-16T16:00:00</end><value>true</value>"
            "<rrule>FREQ=WEEKLY;INTERVAL=2</rrule></event>");
}

TEST_F(Schedules, ARefusedSaveSaysSoAndKeepsTheEdit) {
  openOnWednesday();
  raiseSetpoint("19");
  const Trouble refusals[] = {{.kind = Trouble::Kind::Status},
                              {.kind = Trouble::Kind::Closed},
                              {.kind = Trouble::Kind::Content},
                              {.kind = Trouble::Kind::Content,
                               .content = "<r><MethodResponse><error>No</error></MethodResponse></r>"},
                              {.kind = Trouble::Kind::Expired, .refusal = Trouble::Refusal::Nothing}};
  // Each trouble is copied, because the array is const and the address is filled in here.
  for (Trouble trouble : refusals) {
    trouble.address = "schedule.php";
    host.setTrouble(trouble);
    tapSave();
    // Taking the list empties it, so each round must bring exactly one message of its own.
    EXPECT_EQ(std::exchange(errors, {}),
              QStringList("Error: The host has not confirmed the change: schedule \"Office set point\""));
    EXPECT_EQ(row(Setpoint).remark(), "Saving failed");
    EXPECT_EQ(firstSetpoint(), "19");
  }
  host.clearTrouble();
  // No new edit is made here: the refused one must still count as unsaved for this save to send
  // it.
  tapSave();
  openOnWednesday();
  EXPECT_EQ(firstSetpoint(), "19");
}

TEST_F(Schedules, ASaveThatIsAnsweredWithNothingCountsOnlyWhenTheHostHoldsIt) {
  openOnWednesday();
  int degrees = 25;
  for (const char* nothing : {"<r><MethodResponse/></r>", ""})
    for (const bool isTaken : {false, true}) {
      // The rounds write 26, 27, 28 and 29. A value used twice could already be on the host from
      // an earlier round and make a lost save look confirmed.
      raiseSetpoint(QString::number(++degrees));
      // With Altered the host takes the change and only its answer is replaced; with Content the
      // change never arrives. The page sees the same answer in both cases and has to find out the
      // difference.
      host.setTrouble({.kind = isTaken ? Trouble::Kind::Altered : Trouble::Kind::Content,
                       .content = nothing,
                       .containing = "PutSchedule",
                       .pattern = "<OrvaltResponse>.*"});
      tapSave();
      EXPECT_EQ(row(Setpoint).remark(), isTaken ? "" : "Saving failed") << nothing;
      EXPECT_EQ(std::exchange(errors, {}).size(), isTaken ? 0 : 1);
      EXPECT_EQ(schedule(Setpoint).changed(), !isTaken);
    }
}

TEST_F(Schedules, AnEditDuringASaveIsNotTakenForSaved) {
  openOnWednesday();
  schedule(Air).markChanged();
  calendar().setSaveTrigger(true);
  // No time has passed since the save began, so this edit falls between the request and its
  // answer. The answer confirms only what was sent, and the schedule must stay marked as changed.
  schedule(Air).removeItem(schedule(Air).items().back());
  wait(100);
  EXPECT_EQ(host.methods("PutSchedule"), 1);
  EXPECT_EQ(row(Air).remark(), "Not saved yet");
}

TEST_F(Schedules, ASaveThatWaitsForAnotherOutlivesTheDashboard) {
  openOnWednesday();
  // The second save is asked for while the first is still under way. Lights starts with two
  // events, so it ends up empty on the host only if the waiting save goes out after the stage is
  // cleared.
  for (int round = 0; round < 2; ++round) {
    schedule(Lights).removeItem(schedule(Lights).items().back());
    calendar().saveSchedules();
  }
  stage().clearStage();
  wait(500);
  openOnWednesday();
  EXPECT_EQ(schedule(Lights).items().size(), 0u);
}

TEST_F(Schedules, ATypedTimeIsTakenAsMeantOrRefused) {
  openOnWednesday();
  tapOn(row(Generator));
  tapBeside(november(16, 6));
  TimePicker& end = *panel()->end;
  // An hour or day that does not exist, a wrong separator and a mixed clock are refused: the panel
  // stays open and the text is left as typed, for the user to correct.
  for (const char* text :
       {"2023-11-16 25:00", "2023-11-31 10:00", "2023-11-16 9.30", "soon", "9", "13:00 PM"}) {
    write(end.textInput(), text);
    tapOn(*panel()->saveButton);
    ASSERT_TRUE(panel()) << text;
    EXPECT_EQ(end.textInput().text(), text);
  }
  // A time without a date falls on the 16th, the day of the event, although the clock stands on
  // the 15th. 24:00 is midnight at the end of the day, and 12:15 AM is a quarter past midnight.
  const std::pair<const char*, Date> readable[] = {
      {"2023-11-16 9:30", november(16, 9, 30)}, {"14:00", november(16, 14)},
      {"9:30 pm", november(16, 21, 30)},        {"2023-11-16 12:15:00 AM", november(16, 0, 15)},
      {"2023-11-16 24:00", november(17, 0)},    {"2023-11-16 8", november(16, 8)}};
  for (const auto& [text, meant] : readable) {
    write(end.textInput(), text);
    // Moving the focus to the other field makes the end field read its text. The last text, 8:00,
    // lies after the start at 6:00, so the save that follows the loop can succeed.
    tapOn(panel()->start->textInput());
    EXPECT_EQ(end.selectedDate(), meant) << text;
  }
  tapOn(*panel()->saveButton);
  EXPECT_FALSE(panel());
}

TEST_F(Schedules, WhatWasNotReadIsNeverOverwritten) {
  const QString strange = "<event kind=\"holiday\"><date>12-25</date></event>";
  host.setTrouble({.kind = Trouble::Kind::Status, .containing = "/LobbyLights"});
  // In the answer for this schedule the last event loses its rule and gains a priority, and an
  // event of an unfamiliar form follows it. Both troubles must be in place before the page opens,
  // because that is when the schedules are read.
  host.addTrouble({.kind = Trouble::Kind::Altered,
                   .content = "</value><priority>8</priority></event>" + strange.toUtf8() + "</events>",
                   .containing = "/OfficeSetpoint",
                   .pattern = "</value><rrule>[^<]*</rrule></event></events>"});
  openOnWednesday();
  host.clearTrouble();
  EXPECT_EQ(row(Lights).remark(), "Could not be read");
  tapOn(row(Lights));
  tapBeside(november(16, 15));
  EXPECT_FALSE(panel());

  // Even when marked as changed, a schedule that could not be read is not sent; the one call
  // counted below is for Setpoint.
  schedule(Lights).markChanged();
  raiseSetpoint("20");
  tapSave();
  EXPECT_EQ(host.methods("PutSchedule"), 1);
  openOnWednesday();
  EXPECT_EQ(schedule(Lights).items().size(), 2u);
  EXPECT_TRUE(schedule(Setpoint).writeXML()->toMarkup().contains("<priority>8</priority></event>" + strange));
}

TEST_F(Schedules, TheEditorKeepsToItsRules) {
  openOnWednesday();
  tapOn(row(Setpoint));
  tapBeside(november(15, 12, 10));  // between two of its events
  write(panel()->end->textInput(), "2023-11-15 14:00");
  tapOn(*panel()->saveButton);
  ASSERT_TRUE(panel()) << "the afternoon is taken";
  schedule(Lights).setReadOnly(true);
  choose(*panel()->schedule, Lights);
  tapOn(*panel()->saveButton);
  ASSERT_TRUE(panel()) << "nothing moves into a read-only schedule";
  choose(*panel()->schedule, Generator);
  tapOn(*panel()->saveButton);
  EXPECT_EQ(schedule(Generator).items().back()->start(), november(15, 12, 30)) << "moved back into the gap";
  EXPECT_FALSE(schedule(Setpoint).changed());

  // Clears the mark left by the event just added, so that the check below proves that moving an
  // event away also marks the schedule it leaves.
  schedule(Generator).setChanged(false);
  tapEvent(Generator, november(15, 12, 30));
  EXPECT_EQ(panel()->schedule->text(), "Generator");
  choose(*panel()->schedule, Setpoint);
  write(panel()->end->textInput(), "2023-11-15 09:00");
  tapOn(*panel()->saveButton);
  // The typed end of 9:00 lies before the start at 12:30 and is not kept; the stored event ends at
  // 13:00.
  EXPECT_EQ(schedule(Setpoint).items().back()->end(), november(15, 13));
  EXPECT_TRUE(schedule(Setpoint).changed() && schedule(Generator).changed());
  EXPECT_EQ(schedule(Generator).items().size(), 2u);

  tapEvent(Lights, november(15, 5));
  EXPECT_FALSE(panel()->saveButton || panel()->deleteButton);
}

TEST_F(Schedules, ArePagedByFingerOnAPhone) {
  resize({400, 800});
  host.setFile("kvml/schedules.kvml", storedDashboard(R"(
      <components:SarvikComponentContainer left="16" right="16" top="84" bottom="16">
        <components:KvCalendar id="calendar" width="100%" height="100%"/>
      </components:SarvikComponentContainer>)")
                                          .toUtf8());
  openOnWednesday();
  EXPECT_EQ(view().dayGrid().renderers().size(), 5u);
  // Two taps without a wait between them make a double tap. Setpoint has two events on this day,
  // so five become three.
  tap(centerOf(row(Setpoint)));
  tapOn(row(Setpoint));
  EXPECT_EQ(view().dayGrid().renderers().size(), 3u) << "a double tap hides a schedule";

  drag({330, 400}, {90, 405});
  wait(500);
  EXPECT_FALSE(panel());
  EXPECT_EQ(view().firstDay(), QDate(2023, 11, 16));

  tapOn(*view().chromeByName("Month"));
  MonthGrid& month = view().monthGrid();
  // The first day is asked for again because the month grid begins on another day than the day
  // view did.
  tap(month.localToGlobal(month.cell(int(view().firstDay().daysTo({2023, 11, 4}))).center()));
  wait(500);
  tapEvent(Air, november(4, 8));
  ASSERT_TRUE(panel());
  EXPECT_TRUE(QRectF(0, 0, 400, 800).contains(QRectF({panel()->x(), panel()->y()}, panel()->ownSize())));
  tapOn(*panel()->cancelButton);

  drag({200, 560}, {205, 300});
  wait(2000);
  EXPECT_FALSE(panel());
  EXPECT_GT(view().dayGrid().renderers().front()->hiddenHeight(), 0) << "the hours follow the finger";
}

TEST_F(Schedules, GrowWithTheirFontSizeAndShowAWorkingDayWhereItIsSmall) {
  openOnWednesday();
  const DayGrid& grid = view().dayGrid();
  // An hour is 1.5 times the font size and a row of the list 3 times: 24 gives 36 and 72.
  for (const auto [fontSize, hour, row] : {std::array{24, 36, 72}, {32, 48, 96}}) {
    calendar().setStyle("fontSize"_n, fontSize);
    wait(100);
    EXPECT_EQ(grid.yOf(60), hour) << fontSize;
    EXPECT_EQ(calendar().setlist()->rowHeight(), row) << fontSize;
  }
  calendar().setStyle("fontSize"_n, 12);
  wait(100);
  const auto& hours = dynamic_cast<Container&>(*grid.parent());
  // At size 12 the hours from 5:00 to 20:00 must fit in view together.
  EXPECT_LE(hours.verticalScrollPosition(), grid.yOf(5 * 60));
  EXPECT_GE(hours.verticalScrollPosition() + hours.height(), grid.yOf(20 * 60));
  calendar().setHeight(2000);
  wait(100);
  EXPECT_EQ(grid.height(), hours.height()) << "no ground is bare below the day";
}

TEST(Recurrence, GivesTheDaysOfAMonthAtTheSameTimeOfDay) {
  const Period first{dateOf({2023, 1, 2, 22}), dateOf({2023, 1, 3, 6})};  // a Monday night
  // The night of 31 October counts because it lasts until 6:00 on 1 November. With COUNT=46 and 2
  // January as number 1, 6 November is number 45 and 13 November the last. Every tenth day from 2
  // January reaches 8 November after 310 days. 30 February never comes, so the search for it must
  // end by itself.
  const std::pair<const char*, QList<int>> cases[] = {{"", {}},
                                                      {"FREQ=WEEKLY", {6, 13, 20, 27}},
                                                      {"FREQ=WEEKLY;INTERVAL=2;BYDAY=MO,TU", {6, 7, 20, 21}},
                                                      {"FREQ=WEEKLY;BYDAY=TU", {31, 7, 14, 21, 28}},
                                                      {"FREQ=DAILY;INTERVAL=10", {8, 18, 28}},
                                                      {"FREQ=WEEKLY;COUNT=46", {6, 13}},
                                                      {"FREQ=WEEKLY;UNTIL=20231120", {6, 13, 20}},
                                                      {"FREQ=MONTHLY;BYDAY=-1FR", {24}},
                                                      {"FREQ=DAILY;BYMONTH=2;BYMONTHDAY=30", {}},
                                                      {"FREQ=YEARLY;BYMONTH=2;BYMONTHDAY=30", {}},
                                                      {"FREQ=SECONDLY", {}},
                                                      {"sometimes", {}}};
  for (const auto& [rule, expected] : cases) {
    QList<int> days;
    for (const Period& period : Recurrence::periods(first, rule, daysFrom({2023, 11, 1}, 30))) {
      days << dayOf(period.start).day();
      EXPECT_EQ(minuteOf(period.start), 22 * 60);
      EXPECT_EQ(minuteOf(period.end), 6 * 60);
    }
    EXPECT_EQ(days, expected) << rule;
  }
}

}  // namespace
}  // namespace sarvik
