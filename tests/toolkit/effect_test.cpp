/*
 * Plays effects on a manual clock and checks the properties they change, both on the way and at
 * the end. Some are started directly with play(), others by a style such as hideEffect when a
 * component is shown, hidden, moved or resized.
 */
#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/controls/progress/marker_animation.h"
#include "toolkit/effects/fade.h"
#include "toolkit/effects/move.h"
#include "toolkit/stage_test.h"

namespace sarvik {
namespace {

class EffectTest : public StageTest {
 protected:
  QStringList notes;
};

TEST_F(EffectTest, IsPausedResumedAndStopped) {
  auto shape = make<Shape>();
  auto move = make<Move>();
  note(move, notes, {"effectStart", "effectEnd"});
  move->setTarget(shape);
  move->setEasing("Linear.easeIn");
  move->setDuration(100);
  move->setXTo(100);
  move->play();
  clock.advance(50);
  move->pause();
  const double halfway = shape->x();
  // Linear easing over 100 ms and 100 px moves 1 px per ms, so the tolerance of 17 allows for 17
  // ms between frames.
  EXPECT_NEAR(halfway, 50, 17);
  clock.advance(1000);
  EXPECT_EQ(shape->x(), halfway);
  move->resume();
  clock.advance(100);
  EXPECT_EQ(shape->x(), 100);
  EXPECT_EQ(notes, QStringList({"effectStart", "effectEnd"}));
  move->setXTo(0);
  move->play();
  clock.advance(50);
  move->stop();
  EXPECT_NEAR(shape->x(), 50, 17) << "left where it stands";
  // stop() sends effectEnd as well, which makes two pairs.
  EXPECT_EQ(notes.size(), 4);
}

TEST_F(EffectTest, ShowingAndHidingPlayTheirEffectsAndLeaveTheComponentAsItWas) {
  Canvas* canvas = show(make<Canvas>());
  canvas->setAlpha(0.8);
  canvas->setStyle("showEffect"_n, "Fade");
  canvas->setStyle("hideEffect"_n, make<Fade>());
  canvas->setVisible(false);
  clock.advance(250);
  EXPECT_TRUE(canvas->visible()) << "seen until the effect ends";
  EXPECT_LT(canvas->alpha(), 0.6);
  clock.advance(300);
  EXPECT_FALSE(canvas->visible());
  // The fade works on alpha itself, so it must put back 0.8 once the canvas is hidden.
  EXPECT_EQ(canvas->alpha(), 0.8);
  canvas->setVisible(true);
  EXPECT_EQ(canvas->alpha(), 0);
  // Here one effect cuts off another. Taking the alpha of that moment for the one to restore would
  // leave the canvas faded.
  canvas->setVisible(false);
  canvas->setVisible(true);
  clock.advance(600);
  EXPECT_TRUE(canvas->visible());
  EXPECT_EQ(canvas->alpha(), 0.8) << "also when one effect ended the other";
}

TEST_F(EffectTest, ABusyRingTurnsOnlyWhileItIsSeen) {
  Canvas* canvas = show(make<Canvas>());
  auto ring = make<SmallMarkerAnimation>();
  canvas->add(ring);
  clock.advance(100);
  EXPECT_EQ(ring->rotation(), 0) << "it was not started";
  ring->start();
  clock.advance(70);
  // Each step turns by 24 degrees, and three fit into 70 ms.
  EXPECT_EQ(ring->rotation(), 3 * 24);
  canvas->setVisible(false);
  clock.advance(1000);
  EXPECT_EQ(ring->rotation(), 3 * 24);
  // Hiding only holds the ring, so showing the canvas again is enough to go on without another
  // start().
  EXPECT_TRUE(ring->active());
  canvas->setVisible(true);
  clock.advance(300);
  EXPECT_NE(ring->rotation(), 3 * 24);
}

TEST_F(EffectTest, MovingAndResizingPlayTheirEffects) {
  Box* column = show(make<VBox>());
  column->setStyle("verticalGap"_n, 0);
  Canvas *first = column->add(make<Canvas>()), *second = column->add(make<Canvas>());
  first->setHeight(10);
  second->setWidth(10);
  second->setStyle("moveEffect"_n, "Move");
  second->setStyle("resizeEffect"_n, "Resize");
  frame();
  EXPECT_EQ(second->y(), 10) << "the first layout plays none";

  // Without a gap the second canvas stands at the height of the first, so this moves it from 10 to
  // 110.
  first->setHeight(110);
  second->setWidth(110);
  clock.advance(250);
  for (double halfway : {second->y(), second->width()}) {
    EXPECT_GT(halfway, 30);
    EXPECT_LT(halfway, 100);
  }
  clock.advance(400);
  EXPECT_EQ(second->y(), 110);
  EXPECT_EQ(second->width(), 110);

  auto other = make<Move>();
  // This effect changes x itself, which must not count as another move; the 2000 ms below leave
  // time for a second start to show in the notes.
  other->setXBy(30);
  note(other, notes, {"effectStart", "effectEnd"});
  column->setStyle("moveEffect"_n, other);
  column->setX(50);
  clock.advance(2000);
  EXPECT_EQ(notes, QStringList({"effectStart", "effectEnd"})) << "it does not set itself off";
  EXPECT_EQ(column->x(), 50);
}

}  // namespace
}  // namespace sarvik
