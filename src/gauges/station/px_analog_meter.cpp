/*
 * Shows a station value on a black dial. The constructor prepares the dial and passes it to
 * addGauge(), after which the base class hands it range and value with each commit.
 * registerSetters() adds the attributes of a meter to the common ones.
 */
#include "gauges/station/px_analog_meter.h"

#include "gauges/parts/gauge_features.h"
#include "px/attributes/px_attribute_value_manager.h"

namespace sarvik {

KV_REGISTER(PxAnalogMeter, PxGaugeWidget, "com.tolvane.px.components")
    .element("px", "PxAnalogMeter")
    .feature(PxElement{"AnalogMeter"})
    .include(takesOneNumber)
    .property("content", &PxAnalogMeter::content);

PxAnalogMeter::PxAnalogMeter() {
  // Station graphics give a range and no step.
  content_->setMajorTickInterval(unset);
  content_->setMinorTickInterval(unset);
  content_->setStyle("showTrack"_n, false);
  // Hidden values, the dash and fixed texts are thus decided in PxGaugeWidget.
  content_->setValueLabelFunction(labelFunction());
  addGauge(content_);
}

void PxAnalogMeter::registerSetters() {
  PxGaugeWidget::registerSetters();
  SetterRegistrator(*this).registerSetter<BaseVisualSetter>({"arcAngle", "fillCircle", "needleBrush",
                                                             "numDivisions", "numSubDivisions", "ranges",
                                                             "showSubDivisions", "startAngle"});
}

}  // namespace sarvik
