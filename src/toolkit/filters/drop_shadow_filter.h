/*
 * The settings of a shadow that may be moved to one side, inside or outside the picture.
 * ShadowFilter does the painting and the reach, and asks asSet() for the values anew each time.
 */
#pragma once

#include "toolkit/filters/shadow_filter.h"

namespace sarvik {

class DropShadowFilter : public ShadowFilter {
  KV_OBJECT(DropShadowFilter)
  KV_MEMBER(double, distance, setDistance, 4)
  KV_MEMBER(double, angle, setAngle, 45)  // where it falls
  KV_MEMBER(uint32_t, color, setColor, 0)
  KV_MEMBER(double, alpha, setAlpha, 1)
  KV_MEMBER(double, blurX, setBlurX, 4)
  KV_MEMBER(double, blurY, setBlurY, 4)
  KV_MEMBER(double, strength, setStrength, 1)
  KV_MEMBER(int, quality, setQuality, 1)
  KV_MEMBER(bool, inner, setInner, false)
  KV_MEMBER(bool, knockout, setKnockout, false)
  KV_MEMBER(bool, hideObject, setHideObject, false)

  Shadow asSet() const override;
};

}  // namespace sarvik
