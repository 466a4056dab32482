#pragma once

#include "toolkit/gauges/gauge.h"
#include "toolkit/gauges/value_renderer.h"

namespace sarvik {

// A gauge that shows one number, and writes it into its value label. When the user drags its value
// renderer, it takes the number and sends "change".
class NumericGauge : public Gauge {
  KV_OBJECT(NumericGauge)
  KV_MEMBER_THEN(double, minimum, setMinimum, invalidateProperties, 0)
  KV_MEMBER_THEN(double, maximum, setMaximum, invalidateProperties, 100)
  // NaN: a round step that suits the range, and half of that.
  KV_MEMBER_THEN(double, majorTickInterval, setMajorTickInterval, invalidateProperties, 20)
  KV_MEMBER_THEN(double, minorTickInterval, setMinorTickInterval, invalidateProperties, 10)
  KV_MEMBER_THEN(double, trackMaximum, setTrackMaximum, invalidateProperties, 100)

 public:
  NumericGauge();

  double value() const { return value_; }
  void setValue(double value);  // the same one again has the label written anew
  virtual double trackMinimum() const { return trackMinimum_; }
  double writtenTrackMinimum() const { return trackMinimum_; }
  void setTrackMinimum(double value);

  ValueRenderer* valueRenderer() const { return valueRenderer_; }
  void setValueRenderer(const Ref<ValueRenderer>& renderer);
  Ref<List> valueRenderers() const;
  Ref<List> scaleRenderers() const;

 protected:
  virtual bool awaitsReading() const { return false; }  // then the value is nobody's, and is not pointed at
  Elements valueElements() const override;
  void commitProperties() override;
  void styleChanged(Name name) override;

 private:
  void commitScale(GaugeScale& scale) const;
  void takeDraggedValue();

  double value_ = 0;
  double trackMinimum_ = 50;
  Ref<ValueRenderer> valueRenderer_;
  bool pointsAtValue_ = true;  // else the value renderer is not among the elements
};

}  // namespace sarvik
