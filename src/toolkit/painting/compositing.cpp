/*
 * Turns a colour transform into a colour matrix, and renders a node into an image of given or
 * derived size.
 */
#include "toolkit/painting/compositing.h"

#include <cmath>

#include "core/class_info.h"
#include "toolkit/component.h"
#include "toolkit/filters/color_matrix.h"
#include "toolkit/painting/pixels.h"
#include "toolkit/painting/tree_painter.h"

namespace sarvik {

KV_REGISTER(Filter, Object, "");

void ColorTransform::apply(QImage& image) const {
  ColorMatrix::Values values{};
  for (size_t channel = 0; channel < 4; ++channel) {
    // Four rows of five: multipliers go on the diagonal at 0, 6, 12 and 18, offsets in the last
    // column at 4, 9, 14 and 19.
    values[channel * 6] = multipliers[channel];
    values[channel * 5 + 4] = offsets[channel];
  }
  ColorMatrix::apply(values, image);
}

QImage renderToImage(const Node& node, QSize size, const QTransform& matrix, bool smooth) {
  constexpr int longest = 16384;
  if (size.isEmpty()) {
    const bool hasSize = dynamic_cast<const Component*>(&node) && !node.ownSize().isEmpty();
    const QRectF area = hasSize ? QRectF(QPointF(), node.ownSize()) : node.bounds(&node);
    // The image starts at the origin, so an area from (-5, -5) to (20.2, 10) gives 21 by 10.
    const QPointF corner = matrix.mapRect(area).bottomRight();
    size = QSize(toPixel(std::ceil(corner.x())), toPixel(std::ceil(corner.y())));
  }
  if (size.isEmpty() || size.width() > longest || size.height() > longest) return {};
  return TreePainter::render(node, matrix, QRect(QPoint(), size), smooth);
}

}  // namespace sarvik
