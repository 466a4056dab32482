/*
 * The settings of a glow, which is a shadow that stays in place. Its defaults are wider and
 * stronger than those of a Shadow, and ShadowFilter paints it.
 */
#pragma once

#include "toolkit/filters/shadow_filter.h"

namespace sarvik {

class GlowFilter : public ShadowFilter {
  KV_OBJECT(GlowFilter)
  KV_MEMBER(uint32_t, color, setColor, 0xFF0000)
  KV_MEMBER(double, alpha, setAlpha, 1)
  KV_MEMBER(double, blurX, setBlurX, 6)
  KV_MEMBER(double, blurY, setBlurY, 6)
  KV_MEMBER(double, strength, setStrength, 2)
  KV_MEMBER(int, quality, setQuality, 1)
  KV_MEMBER(bool, inner, setInner, false)
  KV_MEMBER(bool, knockout, setKnockout, false)

  Shadow asSet() const override;
};

}  // namespace sarvik
