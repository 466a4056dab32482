/*
 * Checks the easing curves at their ends, and tweens of a shape while a manual clock is moved by
 * hand.
 */
#include <gtest/gtest.h>

#include "core/clock.h"
#include "toolkit/effects/tween.h"
#include "toolkit/node.h"

namespace sarvik {
namespace {

TEST(Easing, EveryWayBeginsAtItsStartAndArrives) {
  // A new or dropped easing has to change this count as well.
  EXPECT_EQ(easingNames().size(), 33);
  for (const QString& name : easingNames()) {
    EXPECT_NEAR(easing(name)(0), 0, 1e-9) << name.toStdString();
    EXPECT_NEAR(easing(name)(1), 1, 1e-9) << name.toStdString();
  }
  // The first half is 16 * t^5, and 16 * 0.25^5 = 0.015625.
  EXPECT_NEAR(easing("Quintic.easeInOut")(0.25), 0.015625, 1e-9);
}

TEST(Tween, MovesMembersByTheClockAndANewOneTakesOver) {
  ManualClock clock;
  auto shape = make<Shape>();
  int ends = 0;
  const Tween::Options linear{.easing = easing("Linear.easeIn"), .onEnd = [&] { ++ends; }};
  Tween::start(shape, 1000, {{"x"_n, 100}, {"rotation"_n, 90, true}}, linear);
  clock.advance(500);
  EXPECT_NEAR(shape->x(), 50, 2);
  // Takes over x at about 50, while the first tween goes on turning the shape.
  Tween::start(shape, 500, {{"x"_n, 0}}, linear);
  clock.advance(499);
  EXPECT_NEAR(shape->x(), 0, 2);
  // Puts the members at their end values at once and calls both onEnd handlers, hence 2.
  Tween::finish(shape);
  EXPECT_EQ(shape->x(), 0);
  EXPECT_EQ(shape->rotation(), 90);
  EXPECT_EQ(ends, 2);
  EXPECT_FALSE(Tween::isTweened(shape));
  // Without a duration the value is set at once; the clock need not move.
  Tween::start(shape, 0, {{"x"_n, 7}}, linear);
  EXPECT_EQ(shape->x(), 7);
  Tween::start(shape, 100, {{"x"_n, 70}}, linear);
  Tween::cancel(shape);
  clock.advance(1000);
  EXPECT_EQ(shape->x(), 7);
}

}  // namespace
}  // namespace sarvik
