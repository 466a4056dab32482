/*
 * Draws a slider's default thumb and track, both as an outlined pill by drawPill. The thumb
 * chooses its look by the state in its name, the track by whether its parent is enabled.
 */
#include "toolkit/sliders/slider_skins.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(SliderThumbSkin, Skin, "");
KV_REGISTER(SliderTrackSkin, Skin, "");

// A shape with round ends, filled from top to bottom within a line.
static void drawPill(Drawing& drawing, QSizeF size, std::vector<uint32_t> fills, uint32_t line,
                     double alpha) {
  if (fills.empty()) fills = {0xFFFFFF};
  const double radius = std::min(size.width(), size.height()) / 2;
  // Half a pixel inwards, so that the line of width 1 stays within the size.
  const QRectF area = QRectF(QPointF(), size).adjusted(0.5, 0.5, -0.5, -0.5);
  drawing.clear();
  // The comparison serves as index 0 or 1: a single colour is used for both ends, and colours
  // after the second are ignored.
  drawing.roundRect(area, {radius, radius, radius, radius}, {fills[0], fills[fills.size() > 1]}, {1, 1});
  drawing.lineStyle(1, line, alpha);
  drawing.roundRect(area, radius);
  drawing.noLine();
}

void SliderThumbSkin::measure() {
  const double side = number("thumbSize"_n, 14);
  setMeasured(side, side);
}

void SliderThumbSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  const bool isActive = name() == QLatin1String("thumbOverSkin") || name() == QLatin1String("thumbDownSkin");
  const bool isDisabled = name() == QLatin1String("thumbDisabledSkin");
  drawPill(drawing(), size, colors("fillColors"_n), color(isActive ? "themeColor"_n : "borderColor"_n),
           isDisabled ? 0.4 : 1);
  if (isDisabled || !flag("showTrackHighlight"_n)) return;
  drawing().beginFill(color("themeColor"_n));
  // In a thumb 14 high the dot has a radius of 2.8, or 4.2 when active.
  drawing().circle(size.width() / 2, size.height() / 2, size.height() * (isActive ? 0.3 : 0.2));
  drawing().endFill();
}

void SliderTrackSkin::measure() {
  // Only the thickness matters here, as the slider sets the length itself.
  const double side = number("trackThickness"_n, 4);
  setMeasured(side, side);
}

void SliderTrackSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  const bool isEnabled = !parent() || parent()->enabled();
  drawPill(drawing(), size, colors("trackColors"_n), color("borderColor"_n), isEnabled ? 0.7 : 0.3);
}

}  // namespace sarvik
