#pragma once

#include "toolkit/charts/base/chart_item.h"
#include "toolkit/charts/renderers/shape_renderers.h"

namespace sarvik {

// Angles are radians, counter-clockwise from three o'clock.
struct Wedge {
  QPointF origin;
  double innerRadius = 0, outerRadius = 0;
  double startAngle = 0, angle = 0;

  QPointF pointAt(double at, double radius) const {
    return origin + QPointF(std::cos(at), -std::sin(at)) * radius;
  }
  double middleAngle() const { return startAngle + angle / 2; }
  bool contains(QPointF point) const;
  QPainterPath outline() const;
};

class PieSeriesItem : public ChartItem {
  KV_OBJECT(PieSeriesItem)
  KV_MEMBER(Value, value, setValue)
  KV_MEMBER(double, percentValue, setPercentValue, 0)  // 0 to 100

 public:
  Ref<ChartItem> clone() const override;

  Wedge wedge;
};

// Draws wedges: arcs in "stroke", the two edges in "radialStroke".
class WedgeItemRenderer : public CircleItemRenderer {
  KV_OBJECT(WedgeItemRenderer)

 public:
  void setData(const Value& data) override;   // what is no PieSeriesItem is an error
  virtual double inset() const { return 0; }  // taken off the outer radius, down to the inner one
  void drawWedge(Drawing& drawing, Wedge wedge, const IFill* fill) const;

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
