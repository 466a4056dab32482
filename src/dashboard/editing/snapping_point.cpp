/*
 * Plane geometry of snapping points: distance is the straight line, so offsets of 3 and 4 give 5,
 * and adding makes a new point, leaving both operands unchanged.
 */
#include "dashboard/editing/snapping_point.h"

#include <cmath>

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(SnappingPoint, Object, "com.tolvane.doreriziz.editor.model").element("model", "SnappingPoint");

double SnappingPoint::distance(const SnappingPoint& a, const SnappingPoint& b) {
  return std::hypot(a.x_ - b.x_, a.y_ - b.y_);
}

Ref<SnappingPoint> SnappingPoint::add(const SnappingPoint& other) const {
  return make<SnappingPoint>(x_ + other.x_, y_ + other.y_);
}

}  // namespace sarvik
