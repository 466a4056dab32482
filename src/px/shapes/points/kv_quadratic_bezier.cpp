/*
 * Edits and draws a closed curve held as a flat list in which curve points and control points
 * alternate. Every method steps through that list in twos from index 0, so whatever changes it
 * must keep the count even and curve points at even indices. Indices wrap round, which makes the
 * last segment end at the first point.
 */
#include "px/shapes/points/kv_quadratic_bezier.h"

#include "toolkit/vector/quadratic.h"

namespace sarvik {

KV_REGISTER(KvQuadraticBezier, PxPath, "com.tolvane.sarvik.components.shapes")
    .element("componentsShapes", "KvQuadraticBezier")
    .include(addPointShapeMembers);

// With four points, the segment at 2 uses points 2, 3 and 0.
static Quadratic segmentAt(const QPolygonF& points, qsizetype start) {
  return {points[start], points[(start + 1) % points.size()], points[(start + 2) % points.size()]};
}

// The missing control point is appended to the caller's own list, halfway between last and first
// point: (0,0), (10,0), (20,10) gains (10,5). This comes before the base method, which writes the
// geometry from the list. A null list counts as empty and is passed on.
void KvQuadraticBezier::setPointList(const Ref<ObservableList>& list) {
  if (const QPolygonF given = SarvikShapeUtils::pointsOf(list); given.size() % 2 == 1)
    list->addItem(make<Point>((given.first() + given.last()) / 2));
  PointShape::setPointList(list);
}

// The first point is written again at the end to close the figure: A, B, C, D become M A, then Q B
// C D A. Fewer than three points give an empty text.
QString KvQuadraticBezier::geometryText(const QPolygonF& points) const {
  if (points.size() < 3) return QStringLiteral("");
  return u'M' + SarvikShapeUtils::arrayOfPointsToString(points.mid(0, 1)) + QLatin1String(" Q") +
         SarvikShapeUtils::arrayOfPointsToString(points.mid(1) << points.first(), u' ');
}

// A segment reaches beyond its ends only where it turns round along an axis.
QRectF KvQuadraticBezier::getRectBounds(const QPolygonF& points) const {
  QPolygonF extremes;
  for (qsizetype i = 0; i < points.size(); i += 2) {
    const Quadratic segment = segmentAt(points, i);
    // The curve turns where its derivative is zero, at t = away / bend. For x values 0, 10, 0 that
    // is -10 / -20 = 0.5, where x reaches 5.
    const QPointF away = segment.start - segment.control, bend = away + segment.end - segment.control;
    extremes.append(segment.start);
    // Where bend is 0 the division gives infinity or NaN, and both fail the range test. Segment
    // ends need no entry, being the starts of the next segments.
    for (double t : {away.x() / bend.x(), away.y() / bend.y()})
      if (t > 0 && t < 1) extremes.append(segment.at(t));
  }
  return extremes.boundingRect();
}

// Splits the segment nearest to the click at the nearest spot, so that two segments trace the same
// curve as the one before.
bool KvQuadraticBezier::insertPoint(std::optional<QPointF> point) {
  const QPointF click = pointOrPointer(point);
  const QPolygonF points = this->points();
  // Starting at the reach means that a click farther away selects no segment and the method
  // returns false.
  double nearest = SarvikShapeUtils::insertionReach, t = 0;
  int start = -1;
  for (int i = 0; i + 1 < points.size(); i += 2) {
    const Quadratic segment = segmentAt(points, i);
    const double parameter = segment.nearestParameter(click),
                 distance = QLineF(click, segment.at(parameter)).length();
    // Where two segments meet, both are equally near. The margin keeps the earlier one, whatever
    // the rounding.
    constexpr double rounding = 1e-9;
    if (!(distance < nearest - rounding)) continue;
    nearest = distance;
    t = parameter;
    start = i;
  }
  if (start < 0) return false;

  const Quadratic segment = segmentAt(points, start);
  const Ref<ObservableList> list = pointList();
  if (auto* control = list->getItemAt(start + 1).as<Point>()) {
    const QPointF moved = QLineF(segment.start, segment.control).pointAt(t);
    control->setX(moved.x());
    control->setY(moved.y());
  }
  // The curve point goes in first and the second control point after it, which keeps the
  // alternation. For the last segment start + 2 is the end of the list, so both are appended.
  list->addItemAt(make<Point>(segment.at(t)), start + 2);
  list->addItemAt(make<Point>(QLineF(segment.control, segment.end).pointAt(t)), start + 3);
  return true;
}

QPolygonF KvQuadraticBezier::removePoints(const QPolygonF& points, const std::vector<int>& indices) const {
  const qsizetype count = points.size();
  // Several indices at once, or one out of range, leave the points as they are.
  if (indices.size() != 1 || indices[0] < 0 || indices[0] >= count) return points;
  const qsizetype index = indices[0];
  // Middle of the two points that lie step places before and after the index, counted round the
  // ring.
  const auto middleAround = [&](qsizetype step) {
    return (points[(index - step + count) % count] + points[(index + step) % count]) / 2;
  };
  QPolygonF result = points;
  if (index % 2 == 1) {
    result[index] = middleAround(1);
    return result;
  }
  if (count < 4 || count % 2 == 1) return points;
  // The joined segment passes through the removed point at its middle.
  result[(index - 1 + count) % count] = 2 * points[index] - middleAround(2);
  // The control point before the removed point was moved above and stays; the one after it goes
  // too. With neighbours at x 0 and 20 and the removed point at 8, the new control is 16 - 10 = 6,
  // and the middle of the curve is (0 + 12 + 20) / 4 = 8. For index 0 the control that stays is
  // the last in the list.
  result.remove(index, 2);
  return result;
}

}  // namespace sarvik
