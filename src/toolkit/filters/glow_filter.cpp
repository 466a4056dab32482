#include "toolkit/filters/glow_filter.h"

#include "core/class_info.h"
#include "toolkit/filters/filter_limits.h"
#include "toolkit/filters/shadow.h"

namespace sarvik {

KV_REGISTER(GlowFilter, Filter, "");

Shadow GlowFilter::shadow() const {
  return {.color = color(),
          .alpha = FilterLimits::alpha(alpha()),
          .blurX = FilterLimits::blur(blurX()),
          .blurY = FilterLimits::blur(blurY()),
          .strength = FilterLimits::strength(strength()),
          .quality = quality(),
          .inner = inner(),
          .knockout = knockout()};
}

double GlowFilter::reach() const {
  return shadow().reach();
}
void GlowFilter::apply(QImage& image, double scale) const {
  shadow().apply(image, scale);
}

}  // namespace sarvik
