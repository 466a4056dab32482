#pragma once

#include <QPainter>
#include <QPainterPath>

// What painting costs should go by the pixels of the surface, not by how far something reaches beyond it.
namespace sarvik {

// False for a page, which keeps shapes and texts as they are and has no pixels to set them on.
inline bool paintsPixels(const QPainter& painter) {
  return painter.device()->devType() == QInternal::Image;
}
constexpr double dotsOfAPoint = 3;  // of the pictures on such a page

QRectF visibleRect(const QPainter& painter);  // around its surface, in its coordinates
void fillWithinView(QPainter& painter, const QPainterPath& path, const QBrush& brush);

}  // namespace sarvik
