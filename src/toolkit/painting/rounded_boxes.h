#pragma once

#include <QPainter>
#include <array>

// Pages hold thousands of boxes with round corners and of shadows, in a handful of looks. Each look is
// painted once, small; a box of any size is put together from its corners and edges, on whole pixels.
namespace sarvik {

struct RoundedBox {
  QRectF rect;  // the middle of the line
  std::array<double, 4> radii;
  QColor fill, line;
  double lineWidth = 0;
  bool hasRoundJoints = true;  // at corners without radius
};
// False, and nothing is painted, where the painter is turned or the corners are large.
bool paintRoundedBox(QPainter& painter, const RoundedBox& box);

QRectF boxShadowBounds(const QRectF& box);
void paintBoxShadow(QPainter& painter, const QRectF& box, double radius);

}  // namespace sarvik
