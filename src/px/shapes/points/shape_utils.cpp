/*
 * Converts between lists of point objects, plain polygons and geometry text, and does the geometry
 * for editing vertices. Edges are taken round the ring, so the last point is joined to the first.
 * Apart from insertOnNearestEdge, which adds to the list it is given, the functions return new
 * values.
 */
#include "px/shapes/points/shape_utils.h"

#include "core/numbers.h"
#include "toolkit/geometry.h"

namespace sarvik::SarvikShapeUtils {

QPolygonF pointsOf(const ObservableList* list) {
  QPolygonF points;
  for (int i = 0; list && i < list->length(); ++i) {
    const Value item = list->getItemAt(i);
    const auto* point = item.as<Point>();
    // An item that is no point becomes the origin instead of being left out, so that indices match
    // those of the list.
    points.append(point ? point->toPoint() : QPointF());
  }
  return points;
}

Ref<ObservableList> toPointList(const QPolygonF& points) {
  std::vector<Value> items;
  for (QPointF point : points) items.emplace_back(make<Point>(point));
  return make<ObservableList>(std::move(items));
}

QString arrayOfPointsToString(const QPolygonF& points, QChar separator) {
  QStringList pairs;
  for (QPointF point : points) pairs.append(numberToText(point.x()) + u',' + numberToText(point.y()));
  // Joining nothing would give a null text; callers get an empty one.
  return pairs.isEmpty() ? QStringLiteral("") : pairs.join(separator);
}

// Doubles the count, with the middles at odd indices: (0,0), (10,0) becomes (0,0), (5,0), (10,0),
// (5,0).
QPolygonF insertMiddlePoints(const QPolygonF& points) {
  QPolygonF result;
  for (qsizetype i = 0; i < points.size(); ++i)
    result << points[i] << (points[i] + points[(i + 1) % points.size()]) / 2;
  return result;
}

std::optional<QPointF> footPoint(QPointF point, const QLineF& segment) {
  const QPointF along = segment.p2() - segment.p1();
  // Projects the point onto the line: (5,3) on the segment from (0,0) to (10,0) gives t = 50 / 100
  // = 0.5 and the foot (5,0). A segment of no length gives NaN, which fails the range test.
  const double t = QPointF::dotProduct(point - segment.p1(), along) / QPointF::dotProduct(along, along);
  return t >= 0 && t <= 1 ? std::optional(segment.pointAt(t)) : std::nullopt;
}

// A null list has no edges and returns false before it is used.
bool insertOnNearestEdge(ObservableList* list, QPointF click) {
  const QPolygonF points = pointsOf(list);
  double nearest = insertionReach;
  std::optional<QPointF> vertex;
  int index = 0;
  for (int i = 0; i < points.size(); ++i) {
    const auto foot = footPoint(click, {points[i], points[(i + 1) % points.size()]});
    if (!foot || !(QLineF(click, *foot).length() < nearest)) continue;
    nearest = QLineF(click, *foot).length();
    vertex = foot;
    // The new vertex belongs behind the start of its edge. For the closing edge that is the end of
    // the list.
    index = i + 1;
  }
  if (vertex) list->addItemAt(make<Point>(*vertex), index);
  return vertex.has_value();
}

QPolygonF withoutVertices(const QPolygonF& points, const std::vector<int>& indices) {
  // At least two points must remain, otherwise nothing is removed. The length of indices counts,
  // so an index given twice is subtracted twice.
  if (points.size() - std::ssize(indices) < 2) return points;
  QPolygonF kept;
  for (int i = 0; i < points.size(); ++i)
    if (std::find(indices.begin(), indices.end(), i) == indices.end()) kept.append(points[i]);
  return kept;
}

}  // namespace sarvik::SarvikShapeUtils
