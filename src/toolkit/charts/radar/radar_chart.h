#pragma once

#include "toolkit/charts/axes/category_axis.h"
#include "toolkit/charts/cartesian/axis_chart.h"
#include "toolkit/charts/cartesian/axis_renderer.h"

namespace sarvik {

// The categories of a radar, clockwise from twelve o'clock. Any category axis serves as well.
class AngularAxis : public CategoryAxis {
  KV_OBJECT(AngularAxis)
};

// Holds the angular axis of a radar, and gives its labels their styles. Any axis renderer serves as well.
class AngularAxisRenderer : public AxisRenderer {
  KV_OBJECT(AngularAxisRenderer)
};

// Spokes and rings.
class RadarGridLines : public ChartElement {
  KV_OBJECT(RadarGridLines)

 protected:
  void draw() override;
};

// The angular axis is its horizontal axis, and the radial one its vertical axis.
class RadarChart : public AxisChart {
  KV_OBJECT(RadarChart)

 public:
  RadarChart();

  Axis* angularAxis() const { return horizontalAxis(); }
  void setAngularAxis(Axis* axis) { setHorizontalAxis(axis); }
  Axis* radialAxis() const { return verticalAxis(); }
  virtual void setRadialAxis(Axis* axis) { setVerticalAxis(axis); }
  // Never none. The first of each list shows the labels; while a list is empty a built-in renderer does.
  const Ref<List>& angularAxisRenderers() const { return sides_[0].list; }
  void setAngularAxisRenderers(const Ref<List>& renderers);
  const Ref<List>& radialAxisRenderers() const { return sides_[1].list; }
  void setRadialAxisRenderers(const Ref<List>& renderers);

  // In the coordinates of the series. A `turn` of 1 is once around; `position` is one of the radial axis.
  QPointF pointAt(double turn, double position) const;
  double turnOf(const Axis& axis, double number) const;
  const std::vector<double>& spokes() const { return spokes_; }
  const std::vector<double>& rings() const { return rings_; }

 protected:
  QRectF layOut(const QRectF& inner) override;
  Name axisProperty(Dimension dimension) const override;

 private:
  struct Side {
    Ref<List> list = make<List>();
    std::vector<Ref<AxisRenderer>> listed;
    Ref<AxisRenderer> standard;
  };
  void setRenderers(Side& side, const Ref<List>& renderers, Name property);
  AxisRenderer& rendererOf(Dimension dimension);
  std::vector<AxisLabel> findSpokes(double circumference);
  void showAngularLabels(const std::vector<AxisLabel>& labels, const QRectF& inner);
  void showRadialLabels(const QRectF& inner);

  std::array<Side, 2> sides_;
  std::vector<double> spokes_, rings_;
  QPointF center_;
  double radius_ = 0;
  int categories_ = 0;  // 0 on an angular axis of numbers or dates
};

}  // namespace sarvik
