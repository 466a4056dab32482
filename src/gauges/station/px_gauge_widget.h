#pragma once

#include "px/widgets/px_widget.h"
#include "toolkit/gauges/numeric_gauge.h"

namespace sarvik {

// One number against a scale, in station graphics. `value` moves bar or needle; the label shows `text`.
class PxGaugeWidget : public PxWidget {
  KV_OBJECT(PxGaugeWidget)
  KV_MEMBER_THEN(double, min, setMin, invalidateProperties, 0)
  KV_MEMBER_THEN(double, max, setMax, invalidateProperties, 100)
  KV_MEMBER_THEN(double, value, setValue, invalidateProperties, 50)
  KV_MEMBER_THEN(QString, text, setText, invalidateProperties, "50 kW")  // empty: the value
  KV_MEMBER_THEN(bool, scaleVisible, setScaleVisible, invalidateProperties, true)
  KV_MEMBER_THEN(bool, valueVisible, setValueVisible, invalidateProperties, true)

 public:
  void registerSetters() override;

 protected:
  void addGauge(const Ref<NumericGauge>& gauge);
  Ref<Function> labelFunction();

  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  std::vector<Ref<NumericGauge>> gauges_;
};

}  // namespace sarvik
