#include "toolkit/filters/blur_filter.h"

#include "core/class_info.h"
#include "toolkit/filters/blur.h"

namespace sarvik {

KV_REGISTER(BlurFilter, Filter, "");

double BlurFilter::reach() const {
  return blurReach(blurX(), blurY(), quality());
}

void BlurFilter::apply(QImage& image, double scale) const {
  blur(image, blurX() * scale, blurY() * scale, quality());
}

}  // namespace sarvik
