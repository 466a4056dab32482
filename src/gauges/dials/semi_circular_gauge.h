#pragma once

#include "gauges/dials/skinned_gauge.h"

namespace sarvik {

// The upper half of a dial, twice as wide as high. The value stands on its cap.
class MultipleBlackSemiCircularGauge : public SkinnedGauge {
  KV_OBJECT(MultipleBlackSemiCircularGauge)

 public:
  static constexpr double NEEDLE_Y_ORIGIN = 88;

  MultipleBlackSemiCircularGauge();

 protected:
  void layoutElements() override;
};

class KvBlackSemiCircularGauge : public MultipleBlackSemiCircularGauge {
  KV_OBJECT(KvBlackSemiCircularGauge)

 public:
  KvBlackSemiCircularGauge() { setDataLabelFontScale(20); }
};

}  // namespace sarvik
