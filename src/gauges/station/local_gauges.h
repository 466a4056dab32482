#pragma once

#include "toolkit/gauges/bars/bar_gauge.h"
#include "toolkit/gauges/circular/numeric_circular_gauge.h"

namespace sarvik::station {

// The gauges inside the bar graph and the meter of station graphics. Their owner decides the text of the
// value label, by a function of the gauge and the usual text.

class LocalGaugeLabelRenderer : public GaugeText {
  KV_OBJECT(LocalGaugeLabelRenderer)
};

class KvLocalBarGauge : public BarGauge {
  KV_OBJECT(KvLocalBarGauge)

 public:
  void setValueLabelFunction(const Ref<Function>& function);

 protected:
  explicit KvLocalBarGauge(Qt::Orientation orientation);
};

class KvLocalBlackVerticalGauge : public KvLocalBarGauge {
  KV_OBJECT(KvLocalBlackVerticalGauge)
 public:
  KvLocalBlackVerticalGauge() : KvLocalBarGauge(Qt::Vertical) {}
};

class KvLocalBlackHorizontalGauge : public KvLocalBarGauge {
  KV_OBJECT(KvLocalBlackHorizontalGauge)
 public:
  KvLocalBlackHorizontalGauge() : KvLocalBarGauge(Qt::Horizontal) {}
};

// A black dial that changes to its own needle and labels once `pointerType` is "needle".
class KvShinyGauge : public NumericCircularGauge {
  KV_OBJECT(KvShinyGauge)
  KV_MEMBER_THEN(QString, pointerType, setPointerType, invalidateProperties, "needle")

 public:
  KvShinyGauge();

 protected:
  void commitProperties() override;

 private:
  Ref<ValueRenderer> needle_;
};

class KvBlackCircularGauge : public KvShinyGauge {
  KV_OBJECT(KvBlackCircularGauge)

 public:
  KvBlackCircularGauge();
  void setValueLabelFunction(const Ref<Function>& function);
};

}  // namespace sarvik::station
