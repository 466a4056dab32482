#pragma once

#include <QRect>
#include <QTransform>
#include <algorithm>
#include <cmath>

#include "toolkit/lengths.h"

namespace sarvik {

// No surface reaches this far, and sums and differences of such numbers do not overflow.
inline int toPixel(double place) {
  return qRound(lengthOrZero(place, 1e6));
}

// The whole pixels that something drawn in a rectangle may touch. The painter sets edges that lie between
// pixels on a grid of 1/64, so those may reach into the next one.
inline QRect pixelsAround(const QRectF& rect) {
  constexpr double grid = 1.0 / 64;
  auto pixel = [](double edge, double outwards) {
    const double nearest = std::round(edge);
    const double end = std::abs(edge - nearest) < grid / 16 ? nearest
                       : outwards < 0                       ? std::floor(edge - grid)
                                                            : std::ceil(edge + grid);
    return toPixel(end);
  };
  const QPoint topLeft(pixel(rect.left(), -1), pixel(rect.top(), -1));
  return {topLeft, QPoint(pixel(rect.right(), 1), pixel(rect.bottom(), 1)) - QPoint(1, 1)};
}

inline QRect grown(const QRect& rect, int by) {
  return rect.isEmpty() ? QRect() : rect.adjusted(-by, -by, by, by);
}

// Whether rectangles stay rectangles along the axes.
inline bool isUpright(const QTransform& transform) {
  return transform.isAffine() &&
         ((transform.m12() == 0 && transform.m21() == 0) || (transform.m11() == 0 && transform.m22() == 0));
}

// What is magnified more than this shows nothing that anybody could make out, and is not painted.
inline bool isPaintable(const QTransform& transform) {
  return std::abs(transform.m11()) + std::abs(transform.m12()) + std::abs(transform.m21()) +
             std::abs(transform.m22()) <
         1e6;
}

// What a clip lets through: whole pixels, where it stands upright.
inline QRect clipPixels(const QTransform& transform, const QRectF& clip) {
  const QRectF mapped = transform.mapRect(clip);
  if (!isUpright(transform)) return pixelsAround(mapped);
  return {QPoint(toPixel(mapped.left()), toPixel(mapped.top())),
          QPoint(toPixel(mapped.right()) - 1, toPixel(mapped.bottom()) - 1)};
}

// The painter hands a translucent fill of more rows than this to other threads, which costs many times what
// it saves; so such fills go in bands.
constexpr int rowsInABand = 90;

}  // namespace sarvik
