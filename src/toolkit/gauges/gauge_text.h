#pragma once

#include "core/factory.h"
#include "core/function.h"
#include "toolkit/controls/text/text.h"

namespace sarvik {

// The text of a tick or of a value. With a percentage its font follows the radius of the element that holds
// it, one frame after each change.
class GaugeText : public Text, public IDataRenderer {
  KV_OBJECT(GaugeText)
  KV_MEMBER_THEN(double, percentLabelFontSize, setPercentLabelFontSize, invalidateLayout, unset)

 public:
  GaugeText();

  Value data() const override { return data_; }
  void setData(const Value& data) override;
  const Ref<Function>& labelFunction() const { return labelFunction_; }  // (gauge, text) to text
  void setLabelFunction(const Ref<Function>& function);
  Component* gauge() const { return gauge_; }
  void setGauge(Component* gauge);

 protected:
  double getRadius() const;
  virtual uint32_t textColor() const { return color("color"_n); }
  QSizeF measureText() override;
  void updateDisplay(QSizeF size) override;
  void layOutText(QSizeF size, double scale);  // scaled about its middle

 private:
  void gaugeResized() { invalidateDisplay(); }
  bool hasFittingFont();  // else it gets one with the next frame

  Value data_ = nullptr;
  Ref<Function> labelFunction_;
  WeakRef<Component> gauge_;
  double comingFontSize_ = unset;
};

}  // namespace sarvik
