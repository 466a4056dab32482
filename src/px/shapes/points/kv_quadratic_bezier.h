#pragma once

#include "px/shapes/points/point_shape.h"

namespace sarvik {

// A closed figure of quadratic segments. Points at even indices lie on the curve, those between them are
// control points; the last segment ends at the first point.
class KvQuadraticBezier : public PointShape<PxPath> {
  KV_OBJECT(KvQuadraticBezier)

 public:
  // An odd list is closed with a straight segment.
  void setPointList(const Ref<ObservableList>& list) override;
  QRectF getRectBounds(const QPolygonF& points) const override;  // of the curve
  int getVertexType(int index) const override { return index & 1; }
  bool insertPoint(std::optional<QPointF> point = {}) override;  // the figure keeps its look
  // One at a time. A control point makes its segment straight; a point on the curve joins its two segments.
  QPolygonF removePoints(const QPolygonF& points, const std::vector<int>& indices) const override;

 protected:
  QString geometryText(const QPolygonF& points) const override;
};

}  // namespace sarvik
