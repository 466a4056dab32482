#include "toolkit/painting/within_view.h"

#include "toolkit/painting/pixels.h"

namespace sarvik {

namespace {

QRectF aroundSurface(const QPainter& painter, double margin) {
  return QRectF(0, 0, painter.device()->width(), painter.device()->height())
      .adjusted(-margin, -margin, margin, margin);
}

// The part of a closed polygon where `inside`, a distance to a straight edge, is not negative.
template <class Inside>
QPolygonF cutAtEdge(const QPolygonF& polygon, Inside inside) {
  QPolygonF result;
  for (qsizetype i = 0; i < polygon.size(); ++i) {
    const QPointF from = polygon[i], to = polygon[(i + 1) % polygon.size()];
    const double before = inside(from), after = inside(to);
    if (before >= 0) result += from;
    if ((before >= 0) != (after >= 0)) result += from + (to - from) * (before / (before - after));
  }
  return result;
}

QPolygonF cutToRect(QPolygonF polygon, const QRectF& rect) {
  polygon = cutAtEdge(polygon, [&](QPointF point) { return point.x() - rect.left(); });
  polygon = cutAtEdge(polygon, [&](QPointF point) { return rect.right() - point.x(); });
  polygon = cutAtEdge(polygon, [&](QPointF point) { return point.y() - rect.top(); });
  return cutAtEdge(polygon, [&](QPointF point) { return rect.bottom() - point.y(); });
}

// Pages cannot hold gradients that go round, and their readers disagree about those that fade.
bool needsDots(const QPainter& painter, const QBrush& brush) {
  if (paintsPixels(painter) || brush.style() == Qt::SolidPattern || brush.style() == Qt::NoBrush)
    return false;
  return painter.opacity() < 1 || brush.style() == Qt::ConicalGradientPattern ||
         (brush.gradient() && !brush.isOpaque());
}

// The outline stays a shape, and cuts a picture of the brush.
void fillWithDots(QPainter& painter, const QPainterPath& path, const QBrush& brush) {
  const QTransform toDots = QTransform::fromScale(dotsOfAPoint, dotsOfAPoint), own = painter.transform();
  const QRect place =
      pixelsAround(toDots.mapRect(own.mapRect(path.boundingRect()) & aroundSurface(painter, 0)));
  QImage picture(place.size(), QImage::Format_ARGB32_Premultiplied);
  if (picture.isNull()) return;
  picture.fill(Qt::transparent);
  QBrush placed = brush;
  placed.setTransform(brush.transform() * own * toDots *
                      QTransform::fromTranslate(-place.left(), -place.top()));
  QPainter(&picture).fillRect(picture.rect(), placed);
  painter.save();
  painter.setClipPath(path, Qt::IntersectClip);
  painter.setTransform(toDots.inverted());
  painter.drawImage(place.topLeft(), picture);
  painter.restore();
}

}  // namespace

QRectF visibleRect(const QPainter& painter) {
  constexpr double far = 1e7;  // in perspective the surface may show the horizon
  const QTransform transform = painter.deviceTransform();
  if (!transform.isAffine()) return {-far, -far, 2 * far, 2 * far};
  return transform.inverted().mapRect(aroundSurface(painter, 2));
}

void fillWithinView(QPainter& painter, const QPainterPath& path, const QBrush& brush) {
  constexpr double harmless = 8000;  // pixels beyond the surface
  const QTransform transform = painter.deviceTransform();
  const QRectF place = transform.mapRect(path.controlPointRect());
  if (place.isEmpty()) return;
  if (needsDots(painter, brush)) return fillWithDots(painter, path, brush);
  // In perspective the painter itself would fill the holes of a path.
  if (transform.isAffine() && aroundSurface(painter, harmless).contains(place))
    return painter.fillPath(path, brush);

  QPainterPath cut;
  cut.setFillRule(path.fillRule());
  for (const QPolygonF& polygon : transform.map(path).toSubpathPolygons())
    cut.addPolygon(cutToRect(polygon, aroundSurface(painter, 2)));
  QBrush placed = brush;
  placed.setTransform(brush.transform() * transform);
  painter.resetTransform();
  painter.fillPath(cut, placed);
  painter.setTransform(transform);
}

}  // namespace sarvik
