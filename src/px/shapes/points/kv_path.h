#pragma once

#include "dashboard/contracts/iauto_size.h"
#include "px/shapes/points/point_shape.h"

namespace sarvik {

// A path without points of its own: its drawing is stretched to its size.
class KvPath : public PxPath, public IPointShape, public IAutoSize {
  KV_OBJECT(KvPath)

 public:
  void setGeom(const QString& text) override;

  Ref<ObservableList> pointList() const override { return nullptr; }
  void setPointList(const Ref<ObservableList>&) override {}
  void handleParentResize(const ResizeEvent&) override {}
  QRectF getRectBounds(const QPolygonF&) const override;  // the parent's
  int getFeedbackType() const override { return PointShapeDefinitions::RECTANGLE_FEEDBACK; }
  bool geomHitTestPoint(QPointF point, bool inStageCoordinates) const override {
    return PxPath::geomHitTestPoint(point, inStageCoordinates);
  }

  void doAutoSize() override;
  bool resizeEnabled() const override { return farCorner().has_value(); }

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  std::optional<QPointF> farCorner() const;  // of the unscaled figure
};

}  // namespace sarvik
