#pragma once

#include "px/widgets/px_widget.h"
#include "toolkit/gauges/numeric_gauge.h"

namespace sarvik {

// One number against a scale, in station graphics. `value` moves bar or needle; the label shows `text`.
class PxGaugeWidget : public PxWidget {
  KV_OBJECT(PxGaugeWidget)
  KV_MEMBER_THEN(double, min, setMin, invalidateProperties, 0)
  KV_MEMBER_THEN(double, max, setMax, invalidateProperties, 100)
  KV_MEMBER_THEN(bool, scaleVisible, setScaleVisible, invalidateProperties, true)
  KV_MEMBER_THEN(bool, valueVisible, setValueVisible, invalidateProperties, true)

 public:
  void registerSetters() override;

  double value() const { return value_; }
  void setValue(double value);
  // Without a text the label shows the value. Both are samples until either is written, which only a widget
  // without a point shows.
  const QString& text() const { return text_; }
  void setText(const QString& text);

 protected:
  void addGauge(const Ref<NumericGauge>& gauge);
  Ref<Function> labelFunction();

  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  bool awaitsPoint() const;

  std::vector<Ref<NumericGauge>> gauges_;
  double value_ = 50;
  QString text_ = QStringLiteral("50 kW");
  bool isSample_ = true;
};

}  // namespace sarvik
