/*
 * Draws the minor and then the major ticks around a circle, and sets each label beside its own
 * tick angle. The scale supplies the angles, outwardsBy tells on which side of the circle things
 * lie, and pointAt turns both into positions. Without a circular scale only the clearing is done.
 */
#include "toolkit/gauges/circular/circular_scale_renderer.h"

#include "core/class_info.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(CircularScaleRenderer, ScaleRenderer, "")
    .element("varnix", "CircularScaleRenderer")
    .include(addRoundMembers);

double outwardsBy(const QString& placement) {
  if (placement == u"inside") return -1;
  return placement == u"outside" ? 1 : 0;
}

CircularScaleRenderer::CircularScaleRenderer() {
  setPercentRadius(45);
  setPercentLabelFontSize(10);
}

void CircularScaleRenderer::updateDisplay(QSizeF size) {
  ScaleRenderer::updateDisplay(size);
  drawing().clear();
  const Ref<CircularScale> scale = dynamic_cast<CircularScale*>(this->scale());
  if (!scale) return;
  drawRing(*scale, false);
  drawRing(*scale, true);
  for (const TickLabel& label : std::vector(labels()))
    placeLabel(*label.text, scale->angleAt(label.fraction));
  // Comes last, when all labels have their size and place.
  thinOutLabels();
}

void CircularScaleRenderer::drawRing(const CircularScale& scale, bool isMajor) {
  constexpr double usualRadius = 100;
  const double radius = getRadius();
  const double length =
      lengthOrZero(radius * (isMajor ? percentMajorTickLength() : percentMinorTickLength()) / 100);
  // With a radius of 100 and a length of 10, an inside tick has its middle at 95 and spans 90 to
  // 100.
  const double distance = radius + outwardsBy(tickPlacement()) * length / 2;
  drawTicks(isMajor, {length, tickWidth(isMajor, std::max(radius / usualRadius, 0.55))},
            [&](double fraction) {
              // The start lies within a turn of 0 and the sweep adds at most another, so 720 keeps
              // the remainder from being negative.
              const double angle = std::fmod(scale.angleAt(fraction) + 720, 360);
              const QPointF middle = pointAt(origin(), angle, distance);
              return QTransform::fromTranslate(middle.x(), middle.y()).rotate(-angle);
            });
}

void CircularScaleRenderer::placeLabel(GaugeText& text, double angle) const {
  const double width = text.preferredWidth(), height = text.preferredHeight();
  const QPointF direction = pointAt({}, angle, 1);
  // Half the depth of the text along the radius, without its margins: at 0 degrees half the width
  // counts, at 90 half the height. Moving the middle by this much brings the text up to the circle
  // from either side.
  const double reach = std::abs(direction.x()) * (width / 2 - TextField::margin) +
                       std::abs(direction.y()) * (height / 2 - TextField::margin);
  const double distance = getRadius() * percentLabelRadius_ / 100 + outwardsBy(labelPlacement()) * reach;
  const QPointF middle = origin() + direction * distance;
  text.setActualSize(width, height);
  text.move(middle.x() - width / 2, middle.y() - height / 2);
  text.invalidateDisplay();  // the radius may be another
}

}  // namespace sarvik
