/*
 * Plays finger strokes on a canvas and checks which gesture and click events come out. The
 * function stroke turns straight lines into a press, a run of moves and a release while it
 * advances the clock, and the listeners added in the constructor hand each event to take. That
 * writes into heard, which stroke empties first and returns joined at the end, while scale and
 * rotation keep adding up over all strokes of one test.
 */
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/input/gesture_event.h"
#include "toolkit/stage_test.h"

namespace sarvik {
namespace {

class GestureTest : public StageTest {
 protected:
  GestureTest() {
    pad->setWidth(400);
    pad->setHeight(300);
    pad->setStyle("backgroundColor"_n, 0x808080);
    show(pad);
    for (const char* type : {"gestureSwipe", "gestureZoom", "gestureRotate", "gestureTwoFingerTap", "click"})
      pad->addEventListener(type, Listener(pad, [this](Event& event) { take(event); }));
  }

  // Scale and rotation are taken in before a repeated note is dropped, so every update counts
  // although a run of equal notes is written once. Offsets are added only to a swipe whose step is
  // All.
  void take(const Event& event) {
    QString note = event.type().text();
    if (const auto* gesture = dynamic_cast<const GestureEvent*>(&event)) {
      const auto& movement = gesture->movement;
      scale *= movement.scaleX;
      rotation += movement.rotation;
      if (gesture->step != GestureEvent::Step::All) note += ' ' + enumText(gesture->step);
      if (note == "gestureSwipe") note += QString(" %1,%2").arg(movement.offsetX).arg(movement.offsetY);
    }
    if (heard.isEmpty() || heard.back() != note) heard += note;
  }

  // Each line is the way of one finger.
  QString stroke(const std::vector<QLineF>& ways, double milliseconds = 200) {
    using enum TouchPoint::State;
    heard.clear();
    constexpr int steps = 20;
    // Step -1 presses at the start of each line and step 20 releases at its end, with 20 moves
    // between. That makes 21 pauses of milliseconds / 20, so 200 means 210 ms from press to
    // release.
    for (int step = -1; step <= steps; ++step) {
      TouchInput input;
      for (const QLineF& way : ways)
        input.points.push_back({int(input.points.size()),
                                step < 0       ? Pressed
                                : step < steps ? Moved
                                               : Released,
                                way.pointAt((step + 1.0) / (steps + 1))});
      pointer.handle(input);
      clock.advance(milliseconds / steps);
    }
    return heard.join(", ");
  }

  Ref<Canvas> pad = make<Canvas>();
  QStringList heard;
  double scale = 1, rotation = 0;
};

TEST_F(GestureTest, TellsTheKindsApart) {
  // Near misses stand beside the hits: 50 to the left in 200 ms is a swipe, 35 to the right is
  // not, nor is 100 in 700 ms.
  const struct {
    std::vector<QLineF> ways;
    double milliseconds;
    const char* heard;
  } cases[] = {
      {{{200, 100, 150, 110}}, 200, "gestureSwipe -1,0, click"},
      {{{200, 100, 260, 65}}, 200, "gestureSwipe 1,-1, click"},
      {{{200, 100, 235, 100}}, 200, "click"},
      {{{200, 100, 300, 100}}, 700, "click"},
      {{{100, 100, 103, 100}, {160, 100, 160, 98}}, 100, "gestureTwoFingerTap"},
      {{{100, 100, 100, 100}, {160, 100, 160, 100}}, 900, ""},
      {{{100, 100, 100, 200}, {160, 100, 160, 200}}, 200, "gestureSwipe 0,1"},
      {{{150, 100, 100, 105}, {250, 100, 300, 95}},
       900,
       "gestureZoom begin, gestureZoom update, gestureZoom end"},
      {{{150, 100, 200, 50}, {250, 100, 200, 150}},
       200,
       "gestureRotate begin, gestureRotate update, gestureRotate end"},
      {{{100, 100, 20, 100}, {160, 100, 260, 100}, {130, 150, 130, 250}}, 200, ""},
  };
  for (const auto& one : cases) EXPECT_EQ(stroke(one.ways, one.milliseconds), one.heard);
  // The zoom case takes the fingers from 100 to about 200 apart, the rotate case turns them from
  // side by side to one above the other.
  EXPECT_NEAR(scale, 2, 0.05) << "the steps add up to what the fingers did";
  EXPECT_NEAR(rotation, 90, 3);
}

TEST_F(GestureTest, AFingerThatScrollsDoesNotSwipe) {
  // The child is 2000 high in a pad of 300, so only the upward stroke has something to scroll, and
  // it loses its click as well.
  pad->add(make<Canvas>())->setHeight(2000);
  frame();
  EXPECT_EQ(stroke({{200, 100, 100, 100}}), "gestureSwipe -1,0, click") << "nothing scrolls that way";
  EXPECT_EQ(stroke({{200, 200, 200, 100}}), "");
}

}  // namespace
}  // namespace sarvik
