#pragma once

#include "toolkit/gauges/gauge.h"

namespace sarvik {

// A gauge whose styles "scaleColor", "scaleFontFamily" and so on are the text styles of its scale renderer.
// Without a "scaleColor" all eight start as copies of the gauge's own text styles.
class StyledScaleGauge : public Gauge {
  KV_OBJECT(StyledScaleGauge)

 public:
  void setScaleRenderer(const Ref<ScaleRenderer>& renderer) override;
  void setStyle(Name name, const Value& value) override;

 protected:
  virtual bool hasScaleColor() const { return color("scaleColor"_n) != 0; }  // documents hold 0 for "none"
  void createChildren() override;
  void styleChanged(Name name) override;

 private:
  void startScaleStyles();
  void keepScaleStyles();
  void mirrorScaleStyles();

  bool isCreated_ = false;
};

}  // namespace sarvik
