#include "toolkit/filters/drop_shadow_filter.h"

#include <cmath>

#include "core/class_info.h"
#include "toolkit/filters/shadow.h"

namespace sarvik {

KV_REGISTER(DropShadowFilter, Filter, "");

Shadow DropShadowFilter::shadow() const {
  const double radians = angle() * M_PI / 180;
  return {.color = color(),
          .alpha = alpha(),
          .blurX = blurX(),
          .blurY = blurY(),
          .strength = strength(),
          .quality = quality(),
          .offset = QPointF(std::cos(radians), std::sin(radians)) * distance(),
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
