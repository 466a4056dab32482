#include "toolkit/filters/blur_filter.h"

#include "core/class_info.h"
#include "toolkit/filters/blur.h"

namespace sarvik {

KV_REGISTER(BlurFilter, Filter, "")
    .property("blurX", &BlurFilter::blurX, &BlurFilter::setBlurX)
    .property("blurY", &BlurFilter::blurY, &BlurFilter::setBlurY)
    .property("quality", &BlurFilter::quality, &BlurFilter::setQuality);

double BlurFilter::reach() const {
  return blurReach(blurX(), blurY(), quality());
}

void BlurFilter::apply(QImage& image, double scale) const {
  blur(image, blurX() * scale, blurY() * scale, quality());
}

}  // namespace sarvik
