#pragma once

#include <QRect>
#include <algorithm>
#include <cmath>

namespace sarvik {

// The whole pixels that a rectangle reaches. A hair beyond one does not count.
inline QRect pixelsAround(const QRectF& rect) {
  constexpr double hair = 1.0 / 1024;
  auto whole = [](double coordinate) { return int(std::clamp(coordinate, -1e6, 1e6)); };
  const int left = whole(std::floor(rect.left() + hair)), top = whole(std::floor(rect.top() + hair));
  return {left, top, whole(std::ceil(rect.right() - hair)) - left,
          whole(std::ceil(rect.bottom() - hair)) - top};
}

}  // namespace sarvik
