/*
 * Shows the value as a needle and finds the fraction under a pointer. The needle is drawn into
 * surface_ pointing right from its origin; updateDisplay redraws it only when it is dirty or the
 * radius differs, and otherwise just moves and turns the surface. Subclasses can replace drawShape
 * and still use drawOutline for the styles.
 */
#include "toolkit/gauges/circular/circular_value_renderer.h"

#include "core/class_info.h"
#include "toolkit/gauges/circular/circular_scale.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(CircularValueRenderer, ValueRenderer, "")
    .include(addRoundMembers)
    .member("dirty")
    .transient()
    .property("angle", &CircularValueRenderer::angle)
    .property("transitionAngle", &CircularValueRenderer::transitionAngle)
    .style("fill", StyleType::Object, 0xE8503Au);

CircularValueRenderer::CircularValueRenderer() {
  addChrome(surface_);
}

double CircularValueRenderer::angle() const {
  const auto* scale = dynamic_cast<const CircularScale*>(this->scale());
  return scale ? scale->angleAt(shownFraction()) : unset;
}

double CircularValueRenderer::transitionAngle() const {
  return isMoving() ? angle() : unset;
}

double CircularValueRenderer::fractionAt(QPointF local) const {
  const auto* scale = dynamic_cast<const CircularScale*>(this->scale());
  return scale ? scale->fractionAt(QLineF(origin(), local).angle()) : 0;
}

// A finger need not hit a thin needle exactly.
bool CircularValueRenderer::containsPoint(QPointF local) const {
  if (isSeizedAnywhere()) return QLineF(origin(), local).length() <= getRadius();
  if (!stage() || !stage()->isPointerAFinger()) return false;
  constexpr double reach = 10;
  const QPointF along = pointAt({}, angle(), 1), way = local - origin();
  const double distance = QPointF::dotProduct(way, along);
  // The dot product is the way along the needle, the cross product the way to its side. For a
  // needle that points right, (50, 8) from the pivot hits and (50, 12) misses. Without a scale the
  // angle is NaN and the comparisons fail.
  return distance > reach && distance < getRadius() &&
         std::abs(way.x() * along.y() - way.y() * along.x()) < reach;
}

void CircularValueRenderer::invalidateShape() {
  dirty_ = true;
  invalidateDisplay();
}

// Whatever style it is, the shape is drawn anew with the next display update.
void CircularValueRenderer::styleChanged(Name name) {
  ValueRenderer::styleChanged(name);
  dirty_ = true;
}

void CircularValueRenderer::updateDisplay(QSizeF size) {
  ValueRenderer::updateDisplay(size);
  const double angle = this->angle(), radius = getRadius();
  if (std::isnan(angle)) return;
  // drawnRadius_ starts as NaN, which differs from any radius, so the first pass draws.
  if (dirty_ || radius != drawnRadius_) {
    surface_->drawing().clear();
    drawShape(surface_->drawing(), radius);
    drawnRadius_ = radius;
    dirty_ = false;
  }
  surface_->setX(origin().x());
  surface_->setY(origin().y());
  // Angles grow anticlockwise but the rotation goes clockwise: 90 becomes 270, which points up.
  surface_->setRotation(360 - angle);
}

void CircularValueRenderer::drawShape(Drawing& drawing, double radius) {
  // At radius 100 the needle reaches from -13 to 100, 8 thick at the tail and 1.6 at the tip.
  const double base = radius * 0.04, tip = radius * 0.008, tail = -radius * 0.13;
  QPainterPath outline;
  outline.addPolygon(QPolygonF({{tail, -base}, {radius, -tip}, {radius, tip}, {tail, base}}));
  drawOutline(drawing, outline, outline.boundingRect());
}

void CircularValueRenderer::drawOutline(Drawing& drawing, const QPainterPath& outline,
                                        const QRectF& span) const {
  const Ref<IFill> fill = this->fill("fill"_n);
  if (const Ref<IStroke> stroke = this->stroke("stroke"_n)) stroke->apply(drawing, span);
  if (fill) fill->begin(drawing, span);
  QPainterPath closed = outline;
  // Without this the stroke would leave out the side from the last point to the first.
  closed.closeSubpath();
  drawing.path(closed);
  if (fill) fill->end(drawing);
}

}  // namespace sarvik
