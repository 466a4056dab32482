/*
 * Gives a needle the colours of its dial, and the grey dial's needle its shape. getStyle sends
 * "fill" and "stroke" to predefinedStyle, which looks through the selection's style, the needle's
 * own and the dial's list in turn. updateDisplay turns the selection's style on for the time of
 * drawing only, so other readers get the unselected colours.
 */
#include "gauges/needles/kv_needle_renderer.h"

#include <QScopedValueRollback>
#include <QtMath>
#include "dashboard/metadata/class_features.h"
#include "gauges/needles/multiple_circular_gauge.h"
#include "inspector/processor/property_rules.h"
#include "toolkit/gauges/circular/circular_scale.h"
#include "toolkit/gauges/circular/dial_artwork.h"

namespace sarvik {

KV_REGISTER(KvNeedleRenderer, NeedleRenderer, "com.tolvane.sarvik.components.gauges.multiple.renderers")
    .element("components", "KvNeedleRenderer")
    .feature(InspectableClass{})
    .style("fill", StyleType::Object, nullptr);

KV_REGISTER(ConnectionGaugeNeedleRenderer, KvNeedleRenderer, "com.tolvane.sarvik.components.gauges")
    .element("components", "ConnectionGaugeNeedleRenderer")
    .feature(InspectableClass{});

static const auto shownNeedleFill =
    readRule<KvNeedleRenderer>(ReadStep::NeedleFill, {"fill"}, [](KvNeedleRenderer& needle, const Edit&) {
      const MultipleCircularGauge* gauge = needle.getGauge();
      return fillValue(needle.getStyle("fill"_n),
                       gauge ? gauge->getStyle("predefinedFill"_n) : Value(nullptr));
    });

MultipleCircularGauge* KvNeedleRenderer::getGauge() const {
  return dynamic_cast<MultipleCircularGauge*>(gauge());
}

Value KvNeedleRenderer::predefinedStyle(Name own, Name selected, Name listed) const {
  const MultipleCircularGauge* gauge = getGauge();
  const int position = gauge ? gauge->positionOf(this) : -1;
  // The position decides both the selection and the list entry, so without one nothing is looked
  // up.
  if (position < 0) return {};
  if (searchSelectionStyles_ && position == gauge->selectedIndex())
    if (const Value style = gauge->getStyle(selected); !style.isNone()) return style;
  if (const Value style = NeedleRenderer::getStyle(own); !style.isNone()) return style;
  const std::vector<Value> items = gauge->list(listed);
  // The list repeats: with 3 entries the needle at position 4 gets entry 4 % 3 = 1.
  return items.empty() ? Value() : items[position % items.size()];
}

Value KvNeedleRenderer::getStyle(Name name) const {
  if (name == "stroke"_n) return predefinedStyle(name, "selectedStroke"_n, "strokes"_n);
  if (name != "fill"_n) return NeedleRenderer::getStyle(name);
  const Value fill = predefinedStyle(name, "selectedFill"_n, "fills"_n);
  // Red is used only for undefined; a null entry in "fills" comes through as it is.
  return fill.isUndefined() ? Value(make<SolidColor>(0xFF0000)) : fill;
}

void KvNeedleRenderer::updateDisplay(QSizeF size) {
  // The old state comes back on every way out, also after an exception.
  const QScopedValueRollback drawing(searchSelectionStyles_, true);
  NeedleRenderer::updateDisplay(size);
}

void KvNeedleRenderer::styleChanged(Name name) {
  NeedleRenderer::styleChanged(name);
  if ((name == "fill"_n || name == "fills"_n) && getGauge()) getGauge()->invalidateLegendData();
}

void ConnectionGaugeNeedleRenderer::drawShape(Drawing& drawing, double radius) {
  // With a radius of 100 the counterweight has a radius of 15 and the tip lies at 100, while the
  // waist reaches 3 to one side and 4.5 to the other. 0.45 radians are about 25.8 degrees, so the
  // arc covers about 51.6 degrees behind the pivot.
  const double tailHalfAngle = qRadiansToDegrees(0.45), neck = 0.03 * radius, tail = 0.15 * radius;
  QPainterPath outline(pointAt({}, 180 - tailHalfAngle, tail));
  outline.arcTo(squareAround({}, tail), 180 - tailHalfAngle, 2 * tailHalfAngle);
  for (const auto& [angle, distance] :
       {std::pair(-135, neck), {-90, neck}, {0, radius}, {90, 1.5 * neck}, {135, 1.5 * neck}})
    outline.lineTo(pointAt({}, angle, distance));
  drawOutline(drawing, outline, squareAround({}, radius));
  drawing.moveTo(0, 0);
  drawing.lineTo(radius - 1, 0);
}

}  // namespace sarvik
