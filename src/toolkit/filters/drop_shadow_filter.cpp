#include "toolkit/filters/drop_shadow_filter.h"

#include "core/class_info.h"
#include "toolkit/filters/filter_limits.h"
#include "toolkit/filters/shadow.h"

namespace sarvik {

KV_REGISTER(DropShadowFilter, Filter, "");

Shadow DropShadowFilter::shadow() const {
  return {.color = color(),
          .alpha = FilterLimits::alpha(alpha()),
          .blurX = FilterLimits::blur(blurX()),
          .blurY = FilterLimits::blur(blurY()),
          .strength = FilterLimits::strength(strength()),
          .quality = quality(),
          .offset = FilterLimits::offset(distance(), angle()),
          .inner = inner(),
          .knockout = knockout(),
          .hideObject = hideObject()};
}

double DropShadowFilter::reach() const {
  return shadow().reach();
}
void DropShadowFilter::apply(QImage& image, double scale) const {
  shadow().apply(image, scale);
}

}  // namespace sarvik
