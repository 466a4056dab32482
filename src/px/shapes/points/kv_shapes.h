/*
 * Pairs each drawing class with the way its points behave: a box for rectangle and ellipse, free
 * points for the line, editable vertices for polygon and polyline.
 */
#pragma once

#include "px/shapes/points/point_shape.h"

namespace sarvik {

class KvRectangle : public BoxShape<PxRect> {
  KV_OBJECT(KvRectangle)
};

class KvEllipse : public BoxShape<PxEllipse> {
  KV_OBJECT(KvEllipse)
};

class KvLine : public PointShape<PxLine> {
  KV_OBJECT(KvLine)
 public:
  void setPointList(const Ref<ObservableList>& list) override;  // what is no number becomes 0
};

class KvPolygon : public VertexShape<PxPolygon> {
  KV_OBJECT(KvPolygon)
};

class KvPolyline : public VertexShape<PxPolyline> {
  KV_OBJECT(KvPolyline)
 public:
  bool isOpenFigure() const override { return true; }
};

}  // namespace sarvik
