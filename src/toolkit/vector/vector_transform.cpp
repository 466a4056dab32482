/*
 * Builds transforms from objects or script records, and turns them into matrices for a given
 * rectangle.
 */
#include "toolkit/vector/vector_transform.h"

#include <cmath>

#include "core/class_info.h"
#include "core/record.h"

namespace sarvik {

KV_REGISTER(VectorTransform, Object, "");

Ref<VectorTransform> VectorTransform::of(const Value& value) {
  const auto* record = value.as<Record>();
  if (!record) return value.as<VectorTransform>();
  const auto transform = make<VectorTransform>();
  // A member that the class does not have is passed over; one that the record lacks keeps its
  // default.
  for (const auto& [name, member] : record->members())
    if (transform->hasMember(name)) transform->set(name, member);
  return transform;
}

QTransform VectorTransform::matrixFor(const QRectF& rect) const {
  const QPointF point =
      rect.topLeft() + QPointF(registrationX_ * rect.width(), registrationY_ * rect.height());
  // One sum tests them all: a single NaN or infinity makes it non-finite.
  if (!std::isfinite(x_ + y_ + scaleX_ + scaleY_ + angle_ + point.x() + point.y())) return {};
  // Qt applies the last call first. With the registration point at 50 and scaleX 2, an x of 100
  // becomes 50, then 100, and ends at 150.
  return QTransform::fromTranslate(point.x() + x_, point.y() + y_)
      .rotate(angle_)
      .scale(scaleX_, scaleY_)
      .translate(-point.x(), -point.y());
}

}  // namespace sarvik
