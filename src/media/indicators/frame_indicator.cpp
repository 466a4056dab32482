/*
 * Turns values into frame numbers and frame numbers back into levels for painting. Changes of a
 * value or of the awaiting state pass through valueChanged, which sets the paleness before it
 * shows the value.
 */
#include "media/indicators/frame_indicator.h"

namespace sarvik {

KV_REGISTER(FrameIndicator, Clip, "")
    .method("showValue", &FrameIndicator::showValue)
    .method("setScale", &FrameIndicator::setScale);
KV_REGISTER(ValueIndicator, FrameIndicator, "");

void FrameIndicator::setAwaitsReading(bool awaits) {
  if (std::exchange(awaitsReading_, awaits) != awaits) valueChanged();
}

void FrameIndicator::valueChanged() {
  constexpr double pale = 0.4;
  setAlpha(hasNumber() && !awaitsReading_ ? 1 : pale);
  showValue();
}

// 40.4 in 0 to 100 with 100 frames gives 40. If both limits are equal, one of the first two tests
// returns, so nothing is divided by zero; NaN passes both and ends at 1.
int FrameIndicator::frameFor(double value, int frames) const {
  if (value <= minimum_) return 1;
  if (value >= maximum_) return frames;
  const double nearest = std::floor(frames * (value - minimum_) / (maximum_ - minimum_) + 0.5);
  return nearest > 1 ? int(std::min<double>(nearest, frames)) : 1;
}

// Level 1 falls on frame firstFrame + frames - 1, and earlier frames than firstFrame give 0. The
// divisor requires at least two frames.
Clip::Art ValueIndicator::byLevel(const LevelArt& art, int firstFrame, int frames) {
  return
      [=](QPainter& painter, int frame) { art(painter, std::max(frame - firstFrame, 0) / (frames - 1.0)); };
}

}  // namespace sarvik
