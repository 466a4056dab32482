#pragma once

#include <QTransform>

#include "core/object.h"

namespace sarvik {

// Scales and turns a figure or a paint about a registration point, and then moves it.
class VectorTransform : public Object {
  KV_OBJECT(VectorTransform)
  KV_MEMBER(double, x, setX, 0)
  KV_MEMBER(double, y, setY, 0)
  KV_MEMBER(double, scaleX, setScaleX, 1)
  KV_MEMBER(double, scaleY, setScaleY, 1)
  KV_MEMBER(double, angle, setAngle, 0)
  // The registration point, in parts of the rectangle's width and height: 0.5 is its middle.
  KV_MEMBER(double, registrationX, setRegistrationX, 0)
  KV_MEMBER(double, registrationY, setRegistrationY, 0)

 public:
  // Itself, or one made from a record of such members, as a script gives it; none of anything else.
  static Ref<VectorTransform> of(const Value& value);

  QTransform matrixFor(const QRectF& rect) const;  // the identity where a member is no number
};

}  // namespace sarvik
