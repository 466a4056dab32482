#pragma once

#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

// A series of a radar: `yField`, by name also `dataField`, is the value. Without an `xField` the items stand
// on the spokes in their order. As it is, it draws what RadarLineSeries draws.
class RadarSeries : public CartesianSeries {
  KV_OBJECT(RadarSeries)

 public:
  std::vector<Ref<HitData>> findDataPoints(double x, double y, double sensitivity) override;
  DataExtent extent(Dimension dimension) override;
  uint32_t mainColor() const override;

 protected:
  void draw() override;
  QPointF pointAt(size_t position) override;
  Ref<Component> createLegendMarker() override;
  virtual double distanceTo(size_t position, QPointF point);
  QPointF placeOf(size_t position, double number, double aside);  // `aside` in category widths

  static constexpr size_t mostPoints = 720;
};

// A closed line in "lineStroke" around "areaFill".
class RadarLineSeries : public RadarSeries {
  KV_OBJECT(RadarLineSeries)
};

// A wedge in "fill" along each spoke.
class RadarColumnSeries : public RadarSeries {
  KV_OBJECT(RadarColumnSeries)

 public:
  Stacks stacks() const override { return Stacks::AsColumns; }

 protected:
  void draw() override;
  Ref<Component> createLegendMarker() override;
  double distanceTo(size_t position, QPointF point) override;

 private:
  QPolygonF outlineAt(size_t position);
};

}  // namespace sarvik
