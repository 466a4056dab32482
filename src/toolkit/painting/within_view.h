#pragma once

#include <QPainter>
#include <QPainterPath>

// What painting costs should go by the pixels of the surface, not by how far something reaches beyond it.
namespace sarvik {

QRectF visibleRect(const QPainter& painter);  // around its surface, in its coordinates
void fillWithinView(QPainter& painter, const QPainterPath& path, const QBrush& brush);

}  // namespace sarvik
