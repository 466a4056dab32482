#pragma once

#include <QRect>
#include <QTransform>
#include <algorithm>
#include <cmath>

namespace sarvik {

// The whole pixels that something drawn in a rectangle may touch. The painter sets edges that lie between
// pixels on a grid of 1/64, so those may reach into the next one.
inline QRect pixelsAround(const QRectF& rect) {
  constexpr double grid = 1.0 / 64;
  auto pixel = [](double edge, double outwards) {
    const double nearest = std::round(edge);
    const double end = std::abs(edge - nearest) < grid / 16 ? nearest
                       : outwards < 0                       ? std::floor(edge - grid)
                                                            : std::ceil(edge + grid);
    return int(std::clamp(end, -1e6, 1e6));
  };
  const QPoint topLeft(pixel(rect.left(), -1), pixel(rect.top(), -1));
  return {topLeft, QPoint(pixel(rect.right(), 1), pixel(rect.bottom(), 1)) - QPoint(1, 1)};
}

// Whether rectangles stay rectangles along the axes.
inline bool isUpright(const QTransform& transform) {
  return transform.isAffine() &&
         ((transform.m12() == 0 && transform.m21() == 0) || (transform.m11() == 0 && transform.m22() == 0));
}

// What a clip lets through: whole pixels, where it stands upright.
inline QRect clipPixels(const QTransform& transform, const QRectF& clip) {
  const QRectF mapped = transform.mapRect(clip);
  if (!isUpright(transform)) return pixelsAround(mapped);
  return {mapped.topLeft().toPoint(), mapped.bottomRight().toPoint() - QPoint(1, 1)};
}

}  // namespace sarvik
