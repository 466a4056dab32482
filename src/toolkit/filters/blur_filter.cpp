#include "toolkit/filters/blur_filter.h"

#include "core/class_info.h"
#include "toolkit/filters/blur.h"
#include "toolkit/filters/filter_limits.h"

namespace sarvik {

KV_REGISTER(BlurFilter, Filter, "");

// The reach is in unscaled units, while apply multiplies by scale after limiting, so the limit of
// 255 holds for the setting and not for the painted pixels.
double BlurFilter::reach() const {
  return blurReach(FilterLimits::blur(blurX()), FilterLimits::blur(blurY()), quality());
}

void BlurFilter::apply(QImage& image, double scale) const {
  blur(image, FilterLimits::blur(blurX()) * scale, FilterLimits::blur(blurY()) * scale, quality());
}

}  // namespace sarvik
