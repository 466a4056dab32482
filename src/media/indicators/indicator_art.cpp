/*
 * Holds the shared geometry and strokes of the indicators. The dial functions turn a place from 0
 * to 1 into an angle, and fillUp shows a level by painting a shape twice, the second time clipped.
 */
#include "media/indicators/indicator_art.h"

namespace sarvik::IndicatorArt {

QPainterPath roundedBox(const QRectF& box, double radius) {
  QPainterPath path;
  path.addRoundedRect(box, radius, radius);
  return path;
}

void fillUp(QPainter& painter, const QPainterPath& shape, double level, uint32_t color, Qt::Orientation way) {
  // A full shape is painted once in its colour; below that the track goes first and the coloured
  // part over it.
  painter.fillPath(shape, toColor(level < 1 ? track : color));
  if (level <= 0 || level >= 1) return;
  const QRectF box = shape.boundingRect();
  // The margin keeps the clip clear of the other sides, so only the edge at the level cuts the
  // shape.
  QRectF filled = box.adjusted(-4, -4, 4, 4);
  if (way == Qt::Vertical)
    filled.setTop(box.bottom() - level * box.height());
  else
    filled.setRight(box.left() + level * box.width());
  painter.save();
  painter.setClipRect(filled, Qt::IntersectClip);
  painter.fillPath(shape, toColor(color));
  painter.restore();
}

QPointF Dial::at(double place, double radius) const {
  // With y pointing down, growing angles run clockwise. By default place 0.5 is 135 + 135 = 270
  // degrees, the top of the dial.
  const double angle = (start + place * sweep) * M_PI / 180;
  return center + QPointF(std::cos(angle), std::sin(angle)) * radius;
}

void Dial::arc(QPainter& painter, double from, double to, double radius, const QPen& pen) const {
  if (to <= from) return;
  const QRectF circle(center - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius));
  QPainterPath path;
  // QPainterPath counts angles counterclockwise, hence the minus signs and from - to as the
  // length.
  path.arcMoveTo(circle, -start - from * sweep);
  path.arcTo(circle, -start - from * sweep, (from - to) * sweep);
  painter.strokePath(path, pen);
}

void Dial::tick(QPainter& painter, double place, double inner, double outer, const QPen& pen) const {
  painter.setPen(pen);
  painter.drawLine(at(place, inner), at(place, outer));
}

void Dial::disc(QPainter& painter, double radius, uint32_t color, const QPen& edge) const {
  painter.setPen(edge);
  painter.setBrush(toColor(color));
  painter.drawEllipse(center, radius, radius);
}

}  // namespace sarvik::IndicatorArt
