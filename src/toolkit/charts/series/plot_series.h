#pragma once

#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

// A marker for each item.
class PlotSeries : public CartesianSeries {
  KV_OBJECT(PlotSeries)

 public:
  DataExtent extent(Dimension dimension) override;

 protected:
  void draw() override;
  const ClassInfo* standardItemRenderer() const override;
};

// A marker whose radius goes by a third axis, from 0 up to the style "maxRadius".
class BubbleSeries : public CartesianSeries {
  KV_OBJECT(BubbleSeries)
  KV_MEMBER_THEN(QString, radiusField, setRadiusField, invalidateData, "")

 public:
  Axis* radiusAxis() const { return radiusAxis_; }
  virtual void setRadiusAxis(Axis* axis);
  void resolveAxes() override;
  Value getStyle(Name name) const override;
  DataExtent extent(Dimension dimension) override;

 protected:
  void draw() override;
  DataFields fields() const override;
  QRectF boundsAt(size_t position) override;
  double markerRadius() const override;
  const ClassInfo* standardItemRenderer() const override;

 private:
  Ref<Axis> radiusAxis_;
};

}  // namespace sarvik
