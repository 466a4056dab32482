/*
 * Works out a height for the bar that its owner can ask for.
 */
#include "canvas/wrapper/kv_progress_bar.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(KvProgressBar, ProgressBar, "com.tolvane.sarvik.components")
    .method("getPrefferedHeight", &KvProgressBar::getPrefferedHeight);

double KvProgressBar::getPrefferedHeight() const {
  const auto* skin = dynamic_cast<Component*>(getTrackSkin());
  // The trackHeight style comes first, then the measured height of the skin, and 6 when that is
  // missing or 0.
  return number("trackHeight"_n, skin && skin->measuredHeight() > 0 ? skin->measuredHeight() : 6);
}

void KvProgressBar::measure() {
  if (getTrackSkin()) ProgressBar::measure();
}

void KvProgressBar::updateDisplay(QSizeF size) {
  if (getTrackSkin()) ProgressBar::updateDisplay(size);
}

}  // namespace sarvik
