/*
 * Checks how animations of a field start, turn, end and go back, with a manual clock that makes
 * halfway values predictable. The manager is a singleton shared by the tests, while each test gets
 * a fresh target. The counter sees the ends of animations begun through start() only.
 */
#include <gtest/gtest.h>

#include "core/clock.h"
#include "core/record.h"
#include "runtime/animation/animation_manager.h"
#include "runtime/plain_commits.h"
#include "toolkit/component.h"

namespace sarvik {
namespace {

class Animation : public testing::Test, PlainCommits {
 protected:
  double value(const char* field = "x") { return target_->get(field).toNumber(); }
  Ref<SarvikAnimation> start(double to, bool remember = false) {
    auto animation = manager_.setAnimation(target_, "x", 1000, to, false, remember);
    animation->addEventListener("animationEnd"_n, Listener(nullptr, [this](Event&) { ++ends_; }));
    return animation;
  }

  ManualClock clock_;
  SarvikAnimationManager& manager_ = SarvikAnimationManager::instance();
  Ref<Record> target_ = Record::of({{"x", 0}, {"color", 0xFF0000}});
  int ends_ = 0;
};

TEST_F(Animation, TakesTheWayFromWhereTheValueIs) {
  const auto first = start(100);
  clock_.advance(500);
  EXPECT_NEAR(value(), 50, 2);
  // A second call on a running field redirects the same animation from the value reached: 50 falls
  // to 0 in 100 ms, so 25 after 50 ms. It therefore ends once.
  EXPECT_EQ(manager_.setAnimation(target_, "x", 100, 0, false, false), first);
  clock_.advance(50);
  EXPECT_NEAR(value(), 25, 10);
  clock_.advance(100);
  EXPECT_EQ(value(), 0);
  EXPECT_EQ(ends_, 1);
  EXPECT_FALSE(manager_.getAnimation(target_, "x"));

  // Channels move separately. Halfway as plain numbers would be 0x7F807F, with green at 128
  // instead of 0.
  manager_.setAnimation(target_, "color", 1000, 0x0000FF, true, false);
  clock_.advance(500);
  const uint32_t color = target_->get("color").toUInt();
  EXPECT_NEAR(color >> 16, 128, 5);
  EXPECT_EQ(color >> 8 & 0xFF, 0u);
  EXPECT_NEAR(color & 0xFF, 128, 5);

  auto component = make<Component>();
  component->setPercentWidth(50);
  component->setActualSize(80, 20);
  // The start is the actual width of 80, not the 50 percent that was set.
  EXPECT_EQ(manager_.createAnimation(component, "width")->getCurrentValue(), 80);
}

TEST_F(Animation, GoesBackToTheFirstValue) {
  EXPECT_FALSE(manager_.revertAnimation(target_, "x", 100));
  start(100, true);
  clock_.advance(1100);
  // Zero duration sets 50 without the clock moving. The value remembered stays the first one, 0,
  // not the 100 in between.
  manager_.setAnimation(target_, "x", 0, 50, false, true);
  EXPECT_EQ(value(), 50);
  manager_.revertAnimation(target_, "x", 100);
  clock_.advance(200);
  EXPECT_EQ(value(), 0);
  EXPECT_FALSE(manager_.getAnimation(target_, "x")) << "nothing is left to go back to";
}

TEST_F(Animation, EndsOrGoesOnWhenItIsKilled) {
  start(100);
  manager_.killAnimation(target_, "x");
  EXPECT_EQ(value(), 100);
  EXPECT_EQ(ends_, 1);
  start(0);
  // With false the animation is not cut short: it still reaches 0 and reports its end, the second
  // one.
  manager_.killAnimation(target_, "x", false);
  clock_.advance(1100);
  EXPECT_EQ(value(), 0);
  EXPECT_EQ(ends_, 2);

  start(100, true);
  clock_.advance(1100);
  const WeakRef<Record> gone = target_;
  target_ = nullptr;
  EXPECT_FALSE(gone) << "a remembered value does not keep its object";
}

TEST_F(Animation, TakesNotANumberForNoValueToGoBackTo) {
  manager_.setAnimation(target_, "x", 0, 50, false, true);
  // If NaN were taken as the value to go back to, x would not equal the remembered 0.
  manager_.revertAnimation(target_, "x", 0, std::nan(""));
  EXPECT_EQ(value(), 0);
}

}  // namespace
}  // namespace sarvik
