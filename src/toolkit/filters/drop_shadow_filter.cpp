/*
 * Gathers the members into a Shadow, turning distance and angle into an offset. That offset is
 * limited here already, as ShadowFilter::shadow() limits just alpha, blur and strength.
 */
#include "toolkit/filters/drop_shadow_filter.h"

#include "core/class_info.h"
#include "toolkit/filters/filter_limits.h"

namespace sarvik {

KV_REGISTER(DropShadowFilter, Filter, "");

Shadow DropShadowFilter::asSet() const {
  return {.color = color(),
          .alpha = alpha(),
          .blurX = blurX(),
          .blurY = blurY(),
          .strength = strength(),
          .quality = quality(),
          .offset = FilterLimits::offset(distance(), angle()),
          .inner = inner(),
          .knockout = knockout(),
          .hideObject = hideObject()};
}

}  // namespace sarvik
