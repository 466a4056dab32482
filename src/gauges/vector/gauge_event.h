#pragma once

#include "toolkit/input/input_events.h"

namespace sarvik {

// "gaugeClick": a tap on the scale of a vector gauge.
class GaugeEvent : public PointerEvent {
  KV_OBJECT(GaugeEvent)

 public:
  GaugeEvent() : PointerEvent("gaugeClick"_n, true, true) {}
  GaugeEvent(double currentValue, double value, QPointF at);

  double currentValue() const { return currentValue_; }  // the gauge's, before the tap
  double value() const { return value_; }                // under the tap
  Ref<Event> clone() const override { return make<GaugeEvent>(currentValue_, value_, stagePoint); }

 private:
  double currentValue_ = 0, value_ = 0;
};

}  // namespace sarvik
