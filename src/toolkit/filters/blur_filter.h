/*
 * A filter that replaces the picture by its own box blur; the members hold what was set, and
 * limits are applied when it is used.
 */
#pragma once

#include "toolkit/painting/compositing.h"

namespace sarvik {

class BlurFilter : public Filter {
  KV_OBJECT(BlurFilter)
  KV_MEMBER(double, blurX, setBlurX, 4)
  KV_MEMBER(double, blurY, setBlurY, 4)
  KV_MEMBER(int, quality, setQuality, 1)  // passes of a box blur

 public:
  double reach() const override;
  void apply(QImage& image, double scale) const override;
};

}  // namespace sarvik
