#include "gauges/bars/simple_gauges.h"

#include "canvas/widgets/widget_chooser_helper.h"
#include "gauges/bars/rect_gauge_label_renderer.h"
#include "gauges/parts/gauge_features.h"
#include "toolkit/gauges/circular/dial_artwork.h"

namespace sarvik {

namespace {

constexpr uint32_t simpleInk = 0x24303C;

void startAsPlacedDial(Component& widget) {
  auto& dial = static_cast<NumericGauge&>(widget);
  dial.setStyle("onlyMinMaxLabels"_n, false);
  dial.setMajorTickInterval(20);
  dial.setMinorTickInterval(5);
  dial.setTrackMinimum((dial.maximum() - dial.minimum()) / 2);
  dial.setTrackMaximum(dial.maximum());
}

constexpr auto isSimpleDial = [](auto& builder) {
  builder.include(takesOneNumber)
      .feature(InitialStyles{startAsPlacedDial})
      .inheritedStyle("color", StyleType::Color, simpleInk);
};

void showLiveText(Gauge& dial) {
  GaugeText& label = *dial.valueLabel()->labelRenderer();
  label.setGauge(&dial);
  label.setLabelFunction(gaugeLabelFunction());
}

}  // namespace

KV_REGISTER(SimpleCircularGauge, NumericCircularGauge, "")
    .element("varnix", "SimpleCircularGauge")
    .include(isSimpleDial);
KV_REGISTER(SimpleSemiCircularGauge, NumericCircularGauge, "")
    .element("varnix", "SimpleSemiCircularGauge")
    .include(isSimpleDial);

KV_REGISTER(SimpleBarGauge, BarGauge, "")
    .inheritedStyle("color", StyleType::Color, 0x6B7A88u)  // the scale stands on the page, light or dark
    .style("showLabels", StyleType::Boolean, true)
    .style("backgroundSkin", StyleType::Class, nullptr);
KV_REGISTER(SimpleHorizontalGauge, SimpleBarGauge, "")
    .element("varnix", "SimpleHorizontalGauge")
    .include(takesOneNumber);
KV_REGISTER(SimpleVerticalGauge, SimpleBarGauge, "")
    .element("varnix", "SimpleVerticalGauge")
    .include(takesOneNumber);

SimpleCircularGauge::SimpleCircularGauge() {
  setPictures(drawWhiteFace, drawLightCap);
  showLiveText(*this);
}

SimpleSemiCircularGauge::SimpleSemiCircularGauge() {
  setPictures(drawWhiteHalfFace, drawLightCap);
  useUpperHalf();
  showLiveText(*this);
}

SimpleBarGauge::SimpleBarGauge(Qt::Orientation orientation) : BarGauge(orientation) {
  setColors({.channel = 0xDDE3E9, .labelPanel = 0xE9EDF1, .barStart = 0x1F78D1, .barEnd = 0x3D9BF0});
  useFittingLabel(*this);
}

}  // namespace sarvik
