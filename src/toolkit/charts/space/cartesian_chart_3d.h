#pragma once

#include "toolkit/charts/cartesian/axis_chart.h"
#include "toolkit/charts/cartesian/axis_renderer.h"
#include "toolkit/charts/space/scene.h"
#include "toolkit/charts/space/view_3d.h"

namespace sarvik {

// Shows the labels of an axis of a chart in space; they are its ChartLabel children.
class AxisRenderer3D : public AxisRenderer {
  KV_OBJECT(AxisRenderer3D)
};

// Boxes and ribbons before a floor and two walls, projected and painted back to front. It shows one axis in
// each direction: the assigned one, else that of its first series.
class CartesianChart3D : public WithView3D<AxisChart> {
  KV_OBJECT(CartesianChart3D)

 public:
  CartesianChart3D();

  AxisRenderer* horizontalAxisRenderer() const { return renderers_[0]; }  // never none
  void setHorizontalAxisRenderer(AxisRenderer* renderer);
  AxisRenderer* verticalAxisRenderer() const { return renderers_[1]; }
  void setVerticalAxisRenderer(AxisRenderer* renderer);
  const Scene& scene() const { return scene_; }

 protected:
  QRectF layOut(const QRectF& inner) override;
  void renderSeries() override;

 private:
  void setRenderer(Dimension dimension, AxisRenderer* renderer, Name property);
  bool standsInFront(const Series& series) const;
  QSizeF labelSize(Dimension dimension) const;
  void drawWalls();
  void showLabels(Dimension dimension, const QRectF& inner);
  void addTitle(const AxisRenderer& renderer, std::vector<AxisRenderer::PlacedLabel>& labels,
                double away) const;

  std::array<Ref<AxisRenderer>, 2> renderers_;
  std::array<AxisLabelSet, 2> labelSets_;
  int rows_ = 1;
  Scene scene_;
};

class ColumnChart3D : public CartesianChart3D {
  KV_OBJECT(ColumnChart3D)
};

class BarChart3D : public CartesianChart3D {
  KV_OBJECT(BarChart3D)
};

class LineChart3D : public CartesianChart3D {
  KV_OBJECT(LineChart3D)
};

class AreaChart3D : public CartesianChart3D {
  KV_OBJECT(AreaChart3D)
};

}  // namespace sarvik
