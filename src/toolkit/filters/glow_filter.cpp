/*
 * Hands its members to ShadowFilter as a Shadow without an offset, so the colour spreads evenly to
 * opposite sides.
 */
#include "toolkit/filters/glow_filter.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(GlowFilter, Filter, "");

Shadow GlowFilter::asSet() const {
  return {.color = color(),
          .alpha = alpha(),
          .blurX = blurX(),
          .blurY = blurY(),
          .strength = strength(),
          .quality = quality(),
          .inner = inner(),
          .knockout = knockout()};
}

}  // namespace sarvik
