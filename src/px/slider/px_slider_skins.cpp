/*
 * Paints the slider's thumb and track from brushes that PxSlider puts into their styles. Without a
 * brush the base skin paints instead, and a hidden thumb is cleared before its brush is even
 * looked at.
 */
#include "px/slider/px_slider_skins.h"

#include "core/class_info.h"
#include "toolkit/painting/paints.h"

namespace sarvik {

KV_REGISTER(PxSliderThumbSkin, SliderThumbSkin, "com.tolvane.px.components.skins.slider");
KV_REGISTER(PxSliderTrackSkin, SliderTrackSkin, "com.tolvane.px.components.skins.slider");

void PxSliderThumbSkin::updateDisplay(QSizeF size) {
  if (flag("thumbHidden"_n)) return drawing().clear();
  const Ref<IFill> fill = getStyle("thumbBrush"_n).as<IFill>();
  if (!fill) return SliderThumbSkin::updateDisplay(size);
  // The tip slopes at 45 degrees: for 12 by 20 the sides end at 14 and meet at (6, 20).
  const double width = size.width(), height = size.height(), shoulder = height - width / 2;
  drawing().clear();
  fill->begin(drawing(), {QPointF(), size});
  drawing().lineStyle(1, 0x000000);
  drawing().polyline({{0, 0}, {width, 0}, {width, shoulder}, {width / 2, height}, {0, shoulder}, {0, 0}});
  fill->end(drawing());
  // Ends the line style set above, so that it does not stay on for later drawing.
  drawing().noLine();
}

void PxSliderTrackSkin::updateDisplay(QSizeF size) {
  const Ref<IFill> fill = getStyle("trackBrush"_n).as<IFill>();
  if (!fill) return SliderTrackSkin::updateDisplay(size);
  drawing().clear();
  fill->begin(drawing(), {QPointF(), size});
  drawing().rect(0, 0, size.width(), size.height());
  fill->end(drawing());
}

}  // namespace sarvik
