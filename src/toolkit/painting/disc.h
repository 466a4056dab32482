#pragma once

#include "toolkit/painting/drawing.h"

namespace sarvik {

// With a colour or a brush.
template <class Fill>
void fillDisc(Drawing& drawing, QPointF center, double radius, const Fill& fill) {
  drawing.beginFill(fill);
  drawing.circle(center.x(), center.y(), radius);
  drawing.endFill();
}

}  // namespace sarvik
