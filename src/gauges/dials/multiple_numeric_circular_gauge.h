#pragma once

#include "gauges/needles/multiple_circular_gauge.h"
#include "toolkit/gauges/circular/circular_scale.h"

namespace sarvik {

class SarvikValue;

// The dial of live values, on a linear scale. A plain `value` is shown as one more item at the head of its
// list.
class MultipleNumericCircularGauge : public MultipleCircularGauge {
  KV_OBJECT(MultipleNumericCircularGauge)
  KV_MEMBER_THEN(double, minimum, setMinimum, rangeChanged, 0)
  KV_MEMBER_THEN(double, maximum, setMaximum, rangeChanged, 100)
  KV_MEMBER_THEN(double, majorTickInterval, setMajorTickInterval, rangeChanged, 10)
  KV_MEMBER_THEN(double, minorTickInterval, setMinorTickInterval, rangeChanged, 10.0 / 3)
  KV_MEMBER_THEN(double, startAngle, setStartAngle, rangeChanged, 210)
  KV_MEMBER_THEN(double, endAngle, setEndAngle, rangeChanged, 330)
  KV_MEMBER_THEN(QString, orientation, setOrientation, rangeChanged, "clockwise")
  KV_MEMBER_THEN(double, snapInterval, setSnapInterval, rangeChanged, 1)
  KV_MEMBER_THEN(double, trackMinimum, setTrackMinimum, invalidateProperties, 50)
  KV_MEMBER_THEN(QString, units, setUnits, unitsChanged)
  // The sizes of the fonts, in percent of the radius of the scale and of the value label.
  KV_MEMBER_THEN(double, scaleLabelFontScale, setScaleLabelFontScale, applyFontScales, 10)
  KV_MEMBER_THEN(double, dataLabelFontScale, setDataLabelFontScale, applyFontScales, 10)

 public:
  MultipleNumericCircularGauge();

  double trackMaximum() const { return trackMaximum_; }
  void setTrackMaximum(double value);  // 0 is stored as 1e-7
  double value() const { return value_; }
  // While it is bound to a live value, that value becomes a needle of the wrapper in place of the binding.
  void setValue(double value);

 protected:
  void applyFontScales();
  void commitProperties() override;

 private:
  void rangeChanged();
  void unitsChanged();
  bool turnBindingIntoNeedle();
  void commitScale(GaugeScale& scale) const;
  void commitPlainValue(bool onlyUnits);
  Ref<SarvikValue> makePlainItem();

  double trackMaximum_ = 100;
  double value_ = unset;
  bool rangeChanged_ = false, valueChanged_ = false, unitsChanged_ = false;
};

}  // namespace sarvik
