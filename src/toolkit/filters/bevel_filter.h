#pragma once

#include "toolkit/painting/compositing.h"

namespace sarvik {

// Edges that look raised, with the light coming from the top left at an angle of 45.
class BevelFilter : public Filter {
  KV_OBJECT(BevelFilter)
  KV_MEMBER(double, distance, setDistance, 4)
  KV_MEMBER(double, angle, setAngle, 45)
  KV_MEMBER(uint32_t, highlightColor, setHighlightColor, 0xFFFFFF)
  KV_MEMBER(double, highlightAlpha, setHighlightAlpha, 1)
  KV_MEMBER(uint32_t, shadowColor, setShadowColor, 0)
  KV_MEMBER(double, shadowAlpha, setShadowAlpha, 1)
  KV_MEMBER(double, blurX, setBlurX, 4)
  KV_MEMBER(double, blurY, setBlurY, 4)
  KV_MEMBER(double, strength, setStrength, 1)
  KV_MEMBER(int, quality, setQuality, 1)
  KV_MEMBER(QString, type, setType, "inner")  // "outer", "full"
  KV_MEMBER(bool, knockout, setKnockout, false)

 public:
  double reach() const override;
  void apply(QImage& image, double scale) const override;
};

}  // namespace sarvik
