#pragma once

#include <QPolygonF>
#include <optional>

#include "core/observable_list.h"

namespace sarvik {

class ResizeEvent;

namespace PointShapeDefinitions {
// Keys of a model node's properties.
inline const Name MODEL_REFERENCE_NAME = "pointShape";
inline const Name CLOSED_FIGURE_FLAG = "closedFigureFlag";
// How the editor shows a shape: by its bounds, or by its vertices.
constexpr int RECTANGLE_FEEDBACK = 0, POLYGON_FEEDBACK = 1;
}  // namespace PointShapeDefinitions

// A shape that is edited by its points, which are in its own coordinates.
class IPointShape {
 public:
  static const ClassInfo& staticClass();
  virtual ~IPointShape() = default;

  virtual Ref<ObservableList> pointList() const = 0;
  virtual void setPointList(const Ref<ObservableList>& points) = 0;
  virtual void handleParentResize(const ResizeEvent& event) = 0;  // stretches the points to the new size
  virtual bool isOpenFigure() const { return false; }             // a polyline

  virtual QRectF getRectBounds(const QPolygonF& points) const { return points.boundingRect(); }
  virtual int getVertexType(int /*index*/) const { return 0; }  // 1: a control point
  virtual int getFeedbackType() const { return -1; }
  virtual bool geomHitTestPoint(QPointF, bool /*inStageCoordinates*/) const { return false; }
  // A vertex near the point, or near the pointer; whether the shape took it.
  virtual bool insertPoint(std::optional<QPointF> = {}) { return false; }
  // The points as they are when the shape cannot do without these.
  virtual QPolygonF removePoints(const QPolygonF& points, const std::vector<int>& /*indices*/) const {
    return points;
  }
};

}  // namespace sarvik
