#include "gauges/dials/connection_gauge.h"

#include "gauges/needles/kv_needle_renderer.h"
#include "gauges/needles/multiple_gauge_binder.h"
#include "toolkit/gauges/circular/dial_artwork.h"
#include "toolkit/gauges/circular/numeric_circular_gauge.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(CircularBackground1, PictureElement, "com.tolvane.sarvik.components.gauges")
    .style("outerColor", StyleType::Color, 0xBBBBBBu)
    .style("innerColor", StyleType::Color, 0x223344u)
    .style("lightAngle", StyleType::Number, 45);

KV_REGISTER(NeedleCap1, PictureElement, "com.tolvane.sarvik.components.gauges")
    .style("outerColor", StyleType::Color, 0xBBBBBBu)
    .style("innerColor", StyleType::Color, 0x223344u)
    .style("lightAngle", StyleType::Number, 45);

KV_REGISTER(ConnectionGauge, SkinnedGauge, "com.tolvane.sarvik.components.gauges")
    .element("components", "ConnectionGauge")
    .element("gauges", "ConnectionGauge")
    .include(takesNeedles)
    .style("paddingLeft", StyleType::Number, 2)
    .style("paddingRight", StyleType::Number, 2);

namespace {

// Over the square around the disc; the angle turns clockwise from "left to right".
QBrush acrossDisc(QPointF center, double radius, double angle, const QGradientStops& stops) {
  QLinearGradient gradient(pointAt(center, -angle, -radius), pointAt(center, -angle, radius));
  gradient.setStops(stops);
  return gradient;
}

QBrush metal(const IStyleClient& styles, QPointF center, double radius, double angle, double light,
             double dark) {
  const uint32_t color = styles.color("outerColor"_n);
  return acrossDisc(center, radius, angle,
                    {{0, toColor(brightness(color, light))}, {1, toColor(brightness(color, dark))}});
}

}  // namespace

void CircularBackground1::drawPicture(QPointF center, double radius) {
  const double light = lengthOrZero(number("lightAngle"_n)), face = 0.9 * radius;
  const QBrush ring = metal(*this, center, radius, 360 - light, 70, -40);
  fillDisc(drawing(), center, radius, ring);
  fillDisc(drawing(), center, 0.99 * radius, metal(*this, center, 0.99 * radius, light, 70, -50));
  fillDisc(drawing(), center, 0.92 * radius, metal(*this, center, 0.92 * radius, 3 * light, 60, -40));
  fillDisc(drawing(), center, face, ring);

  const uint32_t inner = color("innerColor"_n);
  QRadialGradient dial(center, face);
  dial.setStops(
      {{0.7, toColor(inner)}, {0.95, toColor(brightness(inner, -10))}, {1, toColor(brightness(inner, -30))}});
  drawing().lineStyle(0.015 * radius, brightness(inner, -40), 0.7);
  fillDisc(drawing(), center, face, dial);
  drawing().noLine();
  const auto white = [](double alpha) { return toColor(0xFFFFFF, alpha); };
  fillDisc(drawing(), center, face,
           acrossDisc(center, face, light,
                      {{0, white(0.4)}, {30 / 255.0, white(0)}, {225 / 255.0, white(0)}, {1, white(0.3)}}));
}

void NeedleCap1::drawPicture(QPointF center, double radius) {
  const double light = lengthOrZero(number("lightAngle"_n));
  fillDisc(drawing(), center, 0.82 * radius, metal(*this, center, 0.82 * radius, 3 * light, 60, -40));
  fillDisc(drawing(), center, 0.7 * radius, metal(*this, center, 0.7 * radius, 360 - light, 70, -40));
}

ConnectionGauge::ConnectionGauge() : ticks_(makeDialScale()) {
  setStartAngle(230);
  setEndAngle(310);
  ticks_->setPercentRadius(41);
  setSkin(background_, make<NeedleCap1>(), ticks_);
  setTrack(ownPart(makeDialTrack()));
  track()->setPercentRadius(42.6);
  setScaleLabelFontScale(12);
  valueLabel()->setOriginY(82);
  valueLabel()->setStyle("fontWeight"_n, "bold");
  valueLabel()->setStyle("fontFamily"_n, "Verdana");
  presetNeedles(ConnectionGaugeNeedleRenderer::staticClass(), Record::of({{"percentRadius"_n, 30},
                                                                          {"percentThickness"_n, 12},
                                                                          {"percentPointThickness"_n, 0},
                                                                          {"liveDragging"_n, true}}));
  applyColors();
}

void ConnectionGauge::applyColors() {
  background_->setStyle("outerColor"_n, outerColor_);
  background_->setStyle("innerColor"_n, innerColor_);
  const auto gradient = [](uint32_t ends, uint32_t middle) {
    auto fill = make<LinearGradient>();
    fill->setEntries(make<List>(std::vector<Value>{make<GradientEntry>(ends), make<GradientEntry>(middle),
                                                   make<GradientEntry>(ends)}));
    return fill;
  };
  ticks_->setMajorTickFill(gradient(tickColor_, tickColor2_));
  ticks_->setMinorTickFill(gradient(brightness(tickColor_, -25), tickColor_));
}

}  // namespace sarvik
