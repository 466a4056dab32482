/*
 * Draws a ring of fading markers once and then animates it by turning the whole shape. Each step
 * turns it by the angle between two markers, so the fade seems to move from marker to marker.
 */
#include "toolkit/controls/progress/marker_animation.h"

#include <cmath>

#include "core/class_info.h"
#include "toolkit/controls/progress/preloader_styles.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

KV_REGISTER(MarkerAnimation, BaseLoadingAnimation, "");
KV_REGISTER(SmallMarkerAnimation, MarkerAnimation, "");

MarkerAnimation::MarkerAnimation(int markers, double radius, double markerSize, std::optional<uint32_t> color,
                                 bool active)
    : angle_(360.0 / markers), steps_(*this, [this] { setRotation(rotation() + angle_); }) {
  constexpr uint32_t standard = 0x8BDA24;
  const PreloaderStyles* theme = PreloaderStyles::instance();
  Value style = theme ? theme->getProperty("markerColor"_n) : Value();
  if (style.isNone()) style = StyleSheet::instance().global().getStyle("markerColor"_n);
  // The optional tells a given black, 0, from no colour at all.
  draw(radius, markerSize, color ? *color : toColorNumber(style, standard));
  if (active) start();
}

void MarkerAnimation::draw(double radius, double markerSize, uint32_t color) {
  constexpr double faintest = 0.25, fadedAt = 165, degree = M_PI / 180;
  for (double angle = 0; angle < 360; angle += angle_) {
    // With 24 markers the angle grows by 15: at 120 alpha is about 0.27, and from 135 on it stays
    // at 0.25.
    const double alpha = std::max(faintest, 1 - angle / fadedAt);
    drawing().lineStyle(1, 0, alpha);
    drawing().beginFill(color, alpha);
    drawing().circle(radius * std::cos(-angle * degree), radius * std::sin(-angle * degree), markerSize / 2);
    drawing().endFill();
  }
}

}  // namespace sarvik
