/*
 * Sets up bars and dials whose value label is worded by a function from outside. useLocalLabel()
 * gives the value label a renderer of its own, and setValueLabelFunction() later puts the function
 * on that renderer. The dial prepares its needle in the constructor but puts it in place during a
 * commit, when pointerType_ is known.
 */
#include "gauges/station/local_gauges.h"

#include "core/class_info.h"
#include "gauges/needles/needle_renderer.h"
#include "toolkit/gauges/circular/dial_artwork.h"

namespace sarvik::station {

KV_REGISTER(LocalGaugeLabelRenderer, GaugeText, "com.tolvane.local.components.gauges.renderers");
KV_REGISTER(KvLocalBarGauge, BarGauge, "com.tolvane.local.components.gauges")
    .writeOnly("valueLabelFunction", &KvLocalBarGauge::setValueLabelFunction);
KV_REGISTER(KvLocalBlackVerticalGauge, KvLocalBarGauge, "com.tolvane.local.components.gauges");
KV_REGISTER(KvLocalBlackHorizontalGauge, KvLocalBarGauge, "com.tolvane.local.components.gauges");
KV_REGISTER(KvShinyGauge, NumericCircularGauge, "com.tolvane.local.components.gauges")
    .inheritedStyle("color", StyleType::Color, 0xEFEFEFu);
KV_REGISTER(KvBlackCircularGauge, KvShinyGauge, "com.tolvane.local.components.gauges")
    .writeOnly("valueLabelFunction", &KvBlackCircularGauge::setValueLabelFunction);

// The local Ref ends with the call, so the returned reference lives by the value label's hold on
// the renderer.
static GaugeText& useLocalLabel(Gauge& gauge) {
  const auto label = make<LocalGaugeLabelRenderer>();
  label->setGauge(&gauge);
  gauge.valueLabel()->setLabelRenderer(label);
  return *label;
}

KvLocalBarGauge::KvLocalBarGauge(Qt::Orientation orientation) : BarGauge(orientation) {
  useLocalLabel(*this);
}

void KvLocalBarGauge::setValueLabelFunction(const Ref<Function>& function) {
  // The function belongs to the present label renderer, so one that is set later needs it again.
  valueLabel()->labelRenderer()->setLabelFunction(function);
}

KvShinyGauge::KvShinyGauge() {
  setPictures(drawBlackFace, drawDarkCap);
  const auto needle = make<NeedleRenderer>();
  needle->setPercentRadius(43);
  needle->setPercentThickness(12);
  needle->setPercentPointThickness(0);
  needle->setStyle("fill"_n, 0xFF6B4Au);
  needle_ = needle;
}

void KvShinyGauge::commitProperties() {
  // The comparison with needle_ makes the exchange happen once; otherwise each commit would give
  // the scale a new label factory. Other pointer types leave the value renderer as it is.
  if (pointerType_ == u"needle" && valueRenderer() != needle_) {
    setValueRenderer(needle_);
    if (scaleRenderer())
      scaleRenderer()->setLabelRenderer(make<ClassFactory>(LocalGaugeLabelRenderer::staticClass()));
  }
  // Comes after the exchange, so that the base class commits with the new needle in the same pass.
  NumericCircularGauge::commitProperties();
}

KvBlackCircularGauge::KvBlackCircularGauge() {
  useLocalLabel(*this).setPercentLabelFontSize(10);
  valueLabel()->setPercentRadius(85);  // so that a tenth of it can be read on a small dial
}

void KvBlackCircularGauge::setValueLabelFunction(const Ref<Function>& function) {
  valueLabel()->labelRenderer()->setLabelFunction(function);
}

}  // namespace sarvik::station
