/*
 * Drives a three-frame clip by moving a manual clock and checks which frame it stands on after
 * each step.
 */
#include "toolkit/clips/clip.h"

#include "toolkit/stage.h"

namespace sarvik {
namespace {

TEST(Clips, PlayRoundWhileTheyCanBeSeenAndStopWhereAFrameSaysSo) {
  ManualClock clock;
  const auto clip = make<Clip>(QSizeF(10, 10), 3);
  clip->setFrameRate(10);
  clip->setLabels({"one", "two", "three"});
  Stage::instance().addChrome(clip);
  clip->gotoAndPlay("three");
  // One step of 100 ms fits into 150, so the last frame wraps round to the first.
  clock.advance(150);
  EXPECT_EQ(clip->currentFrame(), 1);

  clip->setFrameAction(3, [&clip] { clip->stop(); });
  clock.advance(1000);
  EXPECT_EQ(clip->currentLabel(), "three");
  EXPECT_FALSE(clip->gotoAndStop("four"));

  clip->setVisible(false);
  clip->gotoAndPlay(-7);
  clock.advance(1000);
  EXPECT_EQ(clip->currentFrame(), 1);
  Stage::instance().removeChrome(clip);
}

}  // namespace
}  // namespace sarvik
