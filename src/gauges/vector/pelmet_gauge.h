#pragma once

#include "core/function.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {

class PointerEvent;

// A round dial whose needle bounces to the value. A tap on its scale sends "gaugeClick"; with `liveDragging`,
// taps and drags also set the value.
//
// Its angles are degrees from six o'clock, clockwise.
class PelmetGauge : public Component {
  KV_OBJECT(PelmetGauge)
  KV_MEMBER_THEN(double, minimum, setMinimum, rangeChanged, 0)
  KV_MEMBER_THEN(double, maximum, setMaximum, rangeChanged, 100)
  KV_MEMBER_THEN(QString, valueScale, setValueScale, rangeChanged, "linear")
  KV_MEMBER(bool, liveDragging, setLiveDragging, false)
  KV_MEMBER_THEN(double, percentLabelFontSize, setPercentLabelFontSize, invalidateDisplay,
                 8)                                                                  // of the radius
  KV_MEMBER_THEN(Ref<Object>, labelFormatter, setLabelFormatter, invalidateDisplay)  // has format(value)
  KV_MEMBER_THEN(Ref<Function>, labelFunction, setLabelFunction, invalidateDisplay)  // (gauge, value) to text

 public:
  static constexpr QLatin1String SCALE_LINEAR{"linear"}, SCALE_LOG{"log"};

  PelmetGauge();

  double value() const { return value_; }  // within the range once it was laid out
  void setValue(double value);
  double sourceValue() const { return sourceValue_; }  // as it was written

  // Each of the three sets both sides.
  void setDiameter(double diameter);
  void setWidth(double width) override { setDiameter(width); }
  void setHeight(double height) override { setDiameter(height); }

  Value getStyle(Name name) const override;
  double startAngle() const;
  double endAngle() const;
  double calculateAngleFromValue(double value) const;
  double needleAngle() const { return needleAngle_; }  // also while it swings
  Label* valueLabel() const { return label_; }

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  void rangeChanged();
  std::pair<double, double> decades() const;  // the lowest and the highest of a logarithmic scale
  double valueAt(double fraction) const;

  void makeParts();
  QString labelText();
  void placeLabel(const QRectF& dial);
  void placeParts(const QRectF& dial);
  void swingTo(double angle);
  void turnNeedle(double angle);

  void pressed(PointerEvent& event);
  void moved(PointerEvent& event);
  void released();
  void tapped(PointerEvent& event);

  enum Part : uint8_t { Face, Needle, Crown, Highlight };
  std::array<Ref<Component>, 4> parts_;
  Ref<Label> label_ = make<Label>();
  double value_ = 0, sourceValue_ = 0;
  double targetAngle_ = 135, needleAngle_ = 135;
  double shadowedSide_ = unset;
  bool partsAreStale_ = true;
  bool isPressed_ = false;
};

}  // namespace sarvik
