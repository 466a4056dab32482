/*
 * Checks what the user is told: that an alert gives one answer however it is closed, that a tip
 * waits for a resting pointer, and that progress stays in range. Answers and event names gather in
 * members of the fixture, and the clock is moved by hand, so delays are exact.
 */
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/alert.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/progress/progress_bar.h"
#include "toolkit/controls/text/tool_tips.h"
#include "toolkit/display.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage_test.h"

namespace sarvik {
namespace {

// What tells the user something: alerts, tips, progress.
class NoticeTest : public StageTest {
 protected:
  using Answer = Alert::Answer;
  std::vector<Answer> answers;
  QStringList notes;
};

TEST_F(NoticeTest, AnAlertAnswersOnceAndGivesTheFocusBack) {
  Button* below = show(make<Button>());
  below->setFocus();
  // Opens the alert and runs a frame, so that its buttons have their places before one is tapped.
  auto ask = [this] {
    Alert* alert =
        Alert::show({.text = "Save?", .choices = {{Answer::Yes}, {Answer::No}}, .standard = Answer::No},
                    [this](Answer answer) { answers.push_back(answer); });
    frame();
    return alert;
  };
  // Enter gives the standard answer, here No. Escape and the "close" event give Cancel, although
  // the alert offers no such choice.
  const std::pair<std::function<void(Alert*)>, Answer> ways[] = {
      {[this](Alert* alert) { tap(static_cast<Component&>(*alert->controlBar()->getChildAt(0))); },
       Answer::Yes},
      {[](Alert*) { Display::instance().key({.code = KeyCode::Enter}); }, Answer::No},
      {[](Alert*) { Display::instance().key({.code = KeyCode::Escape}); }, Answer::Cancel},
      {[](Alert* alert) { alert->dispatch("close"_n); }, Answer::Cancel}};
  for (const auto& [way, expected] : ways) {
    // The Ref keeps the alert alive after it is closed, for the question whether it is still
    // shown.
    const Ref<Alert> alert = ask();
    tap(*below);
    EXPECT_TRUE(answers.empty()) << "the page below is out of reach";
    way(alert);
    EXPECT_EQ(answers, std::vector{expected});
    EXPECT_FALSE(PopUps::isShown(alert));
    EXPECT_EQ(Stage::instance().focus(), below);
    // Without this the next way would find two answers and fail the comparison.
    answers.clear();
  }
}

TEST_F(NoticeTest, ATipIsShownWhereThePointerRests) {
  Button* button = show(make<Button>());
  button->setToolTip("Starts the pump");
  ToolTips& tips = ToolTips::instance();
  const QPointF inside = centerOf(*button);
  pointer.handle({.position = inside});
  clock.advance(400);
  // A move of one pixel starts the wait anew: 800 ms after the first stop there is no tip, but 500
  // ms after the last move there is.
  pointer.handle({.position = inside + QPointF(1, 0)});
  clock.advance(400);
  EXPECT_EQ(tips.shown(), nullptr) << "it moved again";
  clock.advance(100);
  ASSERT_NE(tips.shown(), nullptr);
  EXPECT_EQ(tips.shown()->text(), "Starts the pump");
  pointer.handle({.position = {390, 290}});
  EXPECT_EQ(tips.shown(), nullptr);

  auto other = make<ToolTip>();
  button->addEventListener("toolTipCreate"_n, Listener(button, [other](Event& event) {
                             static_cast<ToolTipEvent&>(event).setToolTip(other);
                           }));
  // This event comes after the tip has been placed, so the listener's position of 7 holds.
  button->addEventListener("toolTipShown"_n, Listener(button, [other](Event&) { other->move(7, 7); }));
  pointer.handle({.position = inside});
  clock.advance(500);
  EXPECT_EQ(tips.shown(), other) << "a listener has its own";
  EXPECT_EQ(other->x(), 7);
  // The tip is still up and the instance is shared, so it is ended here.
  tips.destroy();
}

TEST_F(NoticeTest, ProgressStaysWithinItsTotalAndSaysWhenItIsDone) {
  ProgressBar* bar = show(make<ProgressBar>());
  note(bar, notes, {"complete"});
  struct Case {
    double value, total, expected;
    int completions;
  };
  // The cases run in order on one bar, and the completions add up. 120 is cut to 100 and completes
  // once; a second 100 does not complete again. An unset value counts as 0, and a total of 0 gives
  // 0 without completing.
  for (const Case& one : {Case{30, 100, 30, 0}, Case{-5, 100, 0, 0}, Case{120, 100, 100, 1},
                          Case{100, 100, 100, 1}, Case{unset, 100, 0, 1}, Case{5, 0, 0, 1}}) {
    bar->setProgress(one.value, one.total);
    EXPECT_EQ(bar->value(), one.expected) << one.value << " of " << one.total;
    EXPECT_EQ(notes.size(), one.completions) << one.value << " of " << one.total;
  }
}

}  // namespace
}  // namespace sarvik
