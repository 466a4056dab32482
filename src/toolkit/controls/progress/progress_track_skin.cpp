/*
 * Paints the track as a bar with round ends in "trackColor". It measures 6 high and asks for no
 * width, as ProgressBar places it over its own width.
 */
#include "toolkit/controls/progress/progress_track_skin.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ProgressTrackSkin, Skin, "");

void ProgressTrackSkin::measure() {
  constexpr double height = 6;
  setMeasured(0, height);
}

void ProgressTrackSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  drawing().clear();
  drawing().beginFill(color("trackColor"_n));
  drawing().roundRect(QRectF(QPointF(), size), size.height() / 2);
  drawing().endFill();
}

}  // namespace sarvik
