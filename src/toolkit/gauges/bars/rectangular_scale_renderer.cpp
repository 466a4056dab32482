/*
 * Draws a straight scale, with its ticks in one strip and its labels in another beside it. All
 * places are worked out lying, with x along the scale, and alongScale turns them for a vertical
 * gauge. Each display measures the labels first, gives the ticks what is left, and reports when
 * the tick area has changed.
 */
#include "toolkit/gauges/bars/rectangular_scale_renderer.h"

#include "core/class_info.h"
#include "toolkit/gauges/gauge.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(RectangularScaleRenderer, ScaleRenderer, "")
    .element("varnix", "RactangularScaleRenderer")
    .event("tickAreaBoundsChanged");

// An element without a gauge counts as lying.
static bool standsUpright(const GaugeElement& element) {
  return element.gauge() && element.gauge()->isVertical();
}

QTransform alongScale(const GaugeElement& element) {
  // Upright, x = 0 lands at the bottom and x grows upwards, while y runs from left to right.
  return standsUpright(element) ? QTransform(0, -1, 1, 0, 0, element.height()) : QTransform();
}

QSizeF lyingSize(const GaugeElement& element) {
  return standsUpright(element) ? element.ownSize().transposed() : element.ownSize();
}

double RectangularScaleRenderer::getRadius() const {
  return gauge() ? gauge()->getRadius() : 0;
}

QSizeF RectangularScaleRenderer::largestLabel() const {
  QSizeF largest(0, 0);
  for (const TickLabel& label : labels())
    largest = largest.expandedTo({label.text->preferredWidth(), label.text->preferredHeight()});
  // Swapped when upright, so that height() is always what the labels take across the scale.
  return standsUpright(*this) ? largest.transposed() : largest;
}

void RectangularScaleRenderer::updateDisplay(QSizeF size) {
  ScaleRenderer::updateDisplay(size);
  const QSizeF room = lyingSize(*this), label = largestLabel();
  // Labels are served first; if they are deeper than the place, no depth is left for ticks.
  const double depth = std::max(0.0, room.height() - label.height());
  const bool labelsTrail = labelPlacement() == u"trailing";
  const QRectF ticks(0, labelsTrail ? 0 : room.height() - depth, room.width(), depth);
  drawing().clear();
  // Minor ticks go first, so that major ones lie on top where both fall together.
  drawRow(false, ticks);
  drawRow(true, ticks);
  placeLabels({0, labelsTrail ? depth : ticks.top() - label.height(), room.width(), label.height()});
  // Thins them out after they have their places.
  thinOutLabels();
  const QRectF area = alongScale(*this).mapRect(ticks);
  // The new area is stored before the event goes out, and an unchanged one stays silent. BarGauge
  // answers by invalidating its display, so without the comparison every display would ask for
  // another.
  if (std::exchange(tickArea_, area) != area) dispatch("tickAreaBoundsChanged"_n);
}

void RectangularScaleRenderer::drawRow(bool isMajor, const QRectF& area) {
  const double length =
      lengthOrZero(area.height() * (isMajor ? percentMajorTickLength() : percentMinorTickLength()) / 100);
  // Ticks take at most half of the scale together: 11 ticks on a length of 300 get no wider than
  // 13.6 each. Without ticks the divisor stays 1.
  const double width = std::min(tickWidth(isMajor), area.width() / std::max(tickCount(), 1) / 2);
  double middle = area.center().y();
  if (tickPlacement() == u"leading") middle = area.top() + length / 2;
  if (tickPlacement() == u"trailing") middle = area.bottom() - length / 2;
  drawTicks(isMajor, {length, width}, [&](double fraction) {
    // Rounded to a whole position and kept inside the area: a tick 2 wide on a length of 300
    // starts at 0 for fraction 0 and at 298 for fraction 1.
    const double edge =
        std::clamp(std::round(area.width() * fraction - width / 2), 0.0, std::max(0.0, area.width() - width));
    // Read from left to right in effect: the tick, drawn lengthwise, is turned across the scale,
    // moved to its place, and then turned with the gauge.
    return QTransform::fromTranslate(edge + width / 2, middle).rotate(90) * alongScale(*this);
  });
}

// How far labels may reach beyond the ends of the scale: digits are wide, but lower than the gauge's margin.
double RectangularScaleRenderer::roomBesideScale() const {
  if (!standsUpright(*this)) return 0;
  // The smaller of the gaps above and below counts for both ends; y() and height() are measured
  // against the gauge.
  return std::max(0.0, std::min(y(), gauge()->ownSize().height() - y() - height()));
}

// The labels stand in the middle of their ticks; those at the ends no further out than there is room.
void RectangularScaleRenderer::placeLabels(const QRectF& strip) {
  const double reach = TextField::margin + roomBesideScale();
  const bool isUpright = standsUpright(*this), labelsTrail = labelPlacement() == u"trailing";
  // Runs over a copy, so the loop does not depend on the list staying as it is while texts are
  // resized and moved.
  for (const TickLabel& label : std::vector(labels())) {
    GaugeText& text = *label.text;
    const QSizeF own(text.preferredWidth(), text.preferredHeight());
    QRectF box(QPointF(), isUpright ? own.transposed() : own);
    // With a strip of 200, a label of 30 and a reach of 4, the last label starts at 174 instead of
    // 185 and the first at -4 instead of -15. If a label is too long for both limits, the one at
    // the start wins.
    const double start =
        std::min(strip.width() * label.fraction - box.width() / 2, strip.width() - box.width() + reach);
    box.moveTo(std::max(start, -reach), labelsTrail ? strip.top() : strip.bottom() - box.height());
    box = alongScale(*this).mapRect(box);
    // Just the box was turned; the text keeps its own width and height and so stays readable on an
    // upright scale.
    text.setActualSize(own.width(), own.height());
    text.move(box.x(), box.y());
    text.invalidateDisplay();  // the radius may be another
  }
}

}  // namespace sarvik
