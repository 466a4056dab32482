/*
 * Builds the tap event of a vector gauge on the default constructor, then adds both values and the
 * point on the stage.
 */
#include "gauges/vector/gauge_event.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(GaugeEvent, PointerEvent, "com.lumbrae.controls.gauge.events")
    .property("currentValue", &GaugeEvent::currentValue)
    .property("value", &GaugeEvent::value);

GaugeEvent::GaugeEvent(double currentValue, double value, QPointF at) : GaugeEvent() {
  currentValue_ = currentValue;
  value_ = value;
  stagePoint = at;
}

}  // namespace sarvik
