#pragma once

#include "toolkit/gauges/gauge_text.h"

namespace sarvik {

// The text of the dashboards' gauges, in the inherited style "kvcolor". Its label function is
// formatGaugeLabel.
class GaugeLabelRenderer : public GaugeText {
  KV_OBJECT(GaugeLabelRenderer)

 public:
  GaugeLabelRenderer();
  static Ref<IFactory> plainFactory();  // of labels without a label function

 protected:
  uint32_t textColor() const override { return color("kvcolor"_n); }
};

// What a gauge writes beside its needle: its number as the live value behind it is formatted, with unit; the
// text as it is when there is none, and "" when that is no number.
QString formatGaugeLabel(Object& gauge, const QString& text);
// formatGaugeLabel as a member can hold it; the gauge commits again with each such change.
Ref<Function> gaugeLabelFunction();

}  // namespace sarvik
