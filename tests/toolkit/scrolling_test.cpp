/*
 * Checks when scroll bars appear and how the wheel, the bar and a finger move the content of a
 * canvas or a list. Most tests put one button into a canvas of 200 by 100, send input, and compare
 * the scroll position with the amount that sticks out. Gliding and delayed choices depend on the
 * manual clock, so these tests advance it themselves, and layout changes are read after a frame.
 */
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/controls/scrolling/scroll_bar.h"
#include "toolkit/controls/scrolling/touch_list.h"
#include "toolkit/stage_test.h"

namespace sarvik {
namespace {

using State = TouchPoint::State;

class ScrollingTest : public StageTest {
 protected:
  // A canvas of 200 by 100 around a button of the given size.
  Canvas* showAround(double width, double height) {
    auto canvas = make<Canvas>();
    canvas->setWidth(200);
    canvas->setHeight(100);
    content = canvas->add(make<Button>());
    content->setWidth(width);
    content->setHeight(height);
    note(content, notes, {"click"});
    return show(canvas);
  }

  Button* content;
  QStringList notes;
};

TEST_F(ScrollingTest, BarsComeWhenTheContentNeedsThem) {
  struct Case {
    double width, height;
    const char* policy;
    bool horizontal, vertical;
  };
  // Content of exactly 200 by 100 still fits, and 201 is one too wide. With 200 by 101 the
  // vertical bar takes some of the width, so the horizontal bar is needed as well, although 200
  // alone would fit.
  const Case cases[] = {{200, 100, "auto", false, false}, {201, 80, "auto", true, false},
                        {150, 101, "auto", false, true},  {200, 101, "auto", true, true},
                        {10, 10, "on", true, true},       {500, 500, "off", false, false}};
  for (const Case& one : cases) {
    Canvas* canvas = showAround(one.width, one.height);
    canvas->setHorizontalScrollPolicy(one.policy);
    canvas->setVerticalScrollPolicy(one.policy);
    frame();
    EXPECT_EQ(bool(canvas->horizontalScrollBar()), one.horizontal)
        << one.width << " x " << one.height << one.policy;
    EXPECT_EQ(bool(canvas->verticalScrollBar()), one.vertical)
        << one.width << " x " << one.height << one.policy;
    content->setWidth(10);
    content->setHeight(10);
    frame();
    // Wrapping the word in QString compares its characters, where two plain pointers would compare
    // addresses.
    EXPECT_EQ(bool(canvas->verticalScrollBar()), one.policy == QString("on")) << "gone with their reason";
    // The next size needs an empty application again, since showAround adds another canvas.
    Application::instance().removeAllChildren();
  }
}

TEST_F(ScrollingTest, ACanvasWithoutASizeShowsNoBarsBesideIt) {
  Canvas* canvas = showAround(500, 500);
  EXPECT_TRUE(canvas->verticalScrollBar()->visible());
  canvas->setWidth(0);
  canvas->setHeight(0);
  frame();
  EXPECT_EQ(hitTest(Stage::instance(), {5, 5}), nullptr);
}

TEST_F(ScrollingTest, WheelAndBarMoveTheContent) {
  Canvas* canvas = showAround(100, 500);
  // Three steps of the wheel make 60, which is 20 for a step.
  pointer.handle({.action = PointerInput::Action::Wheel, .position = {10, 10}, .delta = -3});
  EXPECT_EQ(canvas->verticalScrollPosition(), 60);
  frame();
  const ScrollBar& bar = *canvas->verticalScrollBar();
  EXPECT_EQ(bar.scrollPosition(), 60);
  const QPointF thumb = centerOf(bar.thumb());
  pointer.handle({PointerInput::Action::Press, thumb, true});
  // The pull goes far beyond the track, but the position stops at 500 of content less 100 of view,
  // that is 400.
  pointer.handle({PointerInput::Action::Move, thumb + QPointF(0, 500), true});
  EXPECT_EQ(canvas->verticalScrollPosition(), 400) << "the end";
  pointer.handle({PointerInput::Action::Release, thumb + QPointF(0, 500)});
  pointer.handle({PointerInput::Action::Move, thumb});
  EXPECT_EQ(canvas->verticalScrollPosition(), 400) << "released";

  canvas->verticalScrollBar()->setStyleName("nullScrollBar");
  frame();
  EXPECT_EQ(bar.thumb().skin(), nullptr);
  EXPECT_EQ(hitTest(Stage::instance(), centerOf(bar.thumb())), &bar.thumb()) << "not seen, but still at work";
}

TEST_F(ScrollingTest, AFingerDragsTheContentAndThrowsItWithoutClicking) {
  Canvas* canvas = showAround(100, 1500);
  touch(State::Pressed, {50, 90});
  // Six moves of 10 upwards make the 60 that is scrolled. The clock runs 10 between them, which
  // gives the finger a speed that the content keeps after the release.
  for (int y = 80; y >= 30; y -= 10) {
    clock.advance(10);
    touch(State::Moved, {50, double(y)});
  }
  EXPECT_EQ(canvas->verticalScrollPosition(), 60);
  touch(State::Released, {50, 30});
  EXPECT_EQ(notes, QStringList()) << "a drag is no tap";
  clock.advance(300);
  const double gliding = canvas->verticalScrollPosition();
  EXPECT_GT(gliding, 100);
  // The content is still gliding here, so this tap is spent on stopping it, and the same tap on
  // resting content clicks further down.
  tap({50, 50});
  clock.advance(2000);
  EXPECT_EQ(canvas->verticalScrollPosition(), gliding) << "a touch stops it";
  EXPECT_EQ(notes, QStringList()) << "and presses nothing";
  tap({50, 50});
  EXPECT_EQ(notes, QStringList({"click"}));
}

TEST_F(ScrollingTest, ATouchListPassesOnWhatWasTappedAMomentLater) {
  auto list = make<TouchList>();
  list->setWidth(200);
  list->setHeight(150);
  note(list, notes, {"itemChosen"});
  auto items = make<ObservableList>(std::vector<Value>{"a", "b"});
  list->setDataProvider(items);
  show(list);
  // The second round taps the item that is already selected. Selection follows the tap at once,
  // but the event comes after the clock has gone on by 150, so the count is first i and then i +
  // 1.
  for (int i = 0; i < 2; ++i) {
    tap({20, 60});
    EXPECT_EQ(list->selectedItem().toText(), "b");
    EXPECT_EQ(notes.size(), i);
    clock.advance(150);
    EXPECT_EQ(notes.size(), i + 1) << "also for the selected item";
  }
  // Without "a" the item "b" moves up to the first place, where the tap at 20 finds it.
  items->removeItemAt(0);
  frame();
  EXPECT_EQ(list->numChildren(), 1);
  tap({20, 20});
  EXPECT_EQ(list->selectedItem().toText(), "b");
}

TEST_F(ScrollingTest, AContainerSizedByPercentScrollsInsteadOfGrowing) {
  auto list = make<Canvas>();
  list->setPercentHeight(100);
  list->add(make<Button>())->setHeight(1500);
  show(list);
  EXPECT_EQ(Application::instance().height(), 300);
  EXPECT_EQ(list->height(), 300);
  // The button of 1500 sticks out of the 300 by 1200.
  EXPECT_EQ(list->maxVerticalScrollPosition(), 1200);

  list->setVerticalScrollPolicy("off");
  frame();
  EXPECT_EQ(list->height(), 1500) << "what cannot scroll shows all";
  EXPECT_EQ(Application::instance().height(), 300);
}

}  // namespace
}  // namespace sarvik
