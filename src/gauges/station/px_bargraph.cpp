/*
 * Keeps a horizontal and a vertical bar with the same setup and shows one of them. addBar() styles
 * each bar and registers it with addGauge(), so the base class feeds range and value to both.
 * commitProperties() then chooses the visible bar and sets the tick step.
 */
#include "gauges/station/px_bargraph.h"

#include "gauges/parts/gauge_features.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"

namespace sarvik {

KV_REGISTER(PxBargraphBackgroundSkin, Skin, "com.tolvane.px.components.skins.gauges");
KV_REGISTER(PxBargraphForegroundSkin, Skin, "com.tolvane.px.components.skins.gauges");

KV_REGISTER(PxBargraph, PxGaugeWidget, "com.tolvane.px.components")
    .element("px", "PxBargraph")
    .feature(PxElement{"Bargraph"})
    .include(takesOneNumber)
    .property("hGauge", &PxBargraph::hGauge)
    .property("vGauge", &PxBargraph::vGauge);

void PxBargraphBackgroundSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  // Without this the outline of the former size would stay under the new one.
  drawing().clear();
  drawing().lineStyle(1, 0xFFFFFF);
  drawing().rect(0, 0, size.width(), size.height());
}

PxBargraph::PxBargraph() {
  addBar(*hGauge_);
  addBar(*vGauge_);
}

void PxBargraph::addBar(station::KvLocalBarGauge& gauge) {
  gauge.setStyle("showMinorTicks"_n, false);
  gauge.setStyle("backgroundSkin"_n, PxBargraphBackgroundSkin::staticClass());
  gauge.setStyle("foregroundSkin"_n, PxBargraphForegroundSkin::staticClass());
  gauge.scaleRenderer()->setMajorTickWidth(2);
  gauge.scaleRenderer()->setStyle("color"_n, 0x7D8B96u);  // the scale stands on the page, light or dark
  gauge.setValueLabelFunction(labelFunction());
  addGauge(&gauge);
}

void PxBargraph::registerSetters() {
  PxGaugeWidget::registerSetters();
  SetterRegistrator(*this)
      .registerSetter<SimplePropertySetter>({"orientation"})
      .registerSetter<BaseVisualSetter>({"scale", "fill"});
}

void PxBargraph::commitProperties() {
  // Both bars are up to date after this, so a new orientation needs no more than a change of
  // visibility.
  PxGaugeWidget::commitProperties();
  vGauge_->setVisible(orientation_ == u"vertical");
  hGauge_->setVisible(orientation_ != u"vertical");
  // A scale of 20 puts the major ticks 20 apart, and 0 leaves the step to the gauge. The other bar
  // copies the result, so the two cannot differ.
  hGauge_->setMajorTickInterval(scale_ == 0 ? unset : scale_);
  vGauge_->setMajorTickInterval(hGauge_->majorTickInterval());
}

}  // namespace sarvik
