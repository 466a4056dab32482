#pragma once

#include "toolkit/painting/compositing.h"

namespace sarvik {

class GlowFilter : public Filter {
  KV_OBJECT(GlowFilter)
  KV_MEMBER(uint32_t, color, setColor, 0xFF0000)
  KV_MEMBER(double, alpha, setAlpha, 1)
  KV_MEMBER(double, blurX, setBlurX, 6)
  KV_MEMBER(double, blurY, setBlurY, 6)
  KV_MEMBER(double, strength, setStrength, 2)
  KV_MEMBER(int, quality, setQuality, 1)
  KV_MEMBER(bool, inner, setInner, false)
  KV_MEMBER(bool, knockout, setKnockout, false)

 public:
  double reach() const override;
  void apply(QImage& image, double scale) const override;
  struct Shadow shadow() const;
};

}  // namespace sarvik
