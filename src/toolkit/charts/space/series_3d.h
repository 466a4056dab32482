#pragma once

#include "toolkit/charts/base/chart_label.h"
#include "toolkit/charts/series/cartesian_series.h"
#include "toolkit/charts/space/scene.h"

namespace sarvik {

// A series of a chart in space, in the colour of its "fill". The style "labelPosition" shows labels.
class Series3D : public CartesianSeries {
  KV_OBJECT(Series3D)
  KV_MEMBER_THEN(Ref<Function>, labelFunction, setLabelFunction, invalidateChart)  // (chart item, series)

 public:
  std::vector<Ref<HitData>> findDataPoints(double x, double y, double sensitivity) override;
  void setAlpha(double alpha) override;
  void build(Scene& scene, double front, double back);  // for its chart: in that part of the depth

 protected:
  virtual void addFaces(Scene& scene) = 0;
  void draw() override;
  QPointF pointAt(size_t position) override;
  std::vector<size_t> shownPositions() { return outstandingPositions(400); }
  QVector3D placeOf(size_t position, double number);  // at the front
  void beginItem(Scene& scene, size_t position);
  void addBoxes(Scene& scene);
  void addRibbon(Scene& scene);

  float front_ = 0, back_ = 1;

 private:
  ChartLabels labels_{*this};
  QColor color_;
};

class ColumnSeries3D : public Series3D {
  KV_OBJECT(ColumnSeries3D)

 public:
  Stacks stacks() const override { return Stacks::AsColumns; }

 protected:
  void addFaces(Scene& scene) override;
};

class BarSeries3D : public Series3D {
  KV_OBJECT(BarSeries3D)

 public:
  Stacks stacks() const override { return Stacks::AsBars; }

 protected:
  void addFaces(Scene& scene) override;
};

class LineSeries3D : public Series3D {
  KV_OBJECT(LineSeries3D)

 protected:
  void addFaces(Scene& scene) override;
};

class AreaSeries3D : public Series3D {
  KV_OBJECT(AreaSeries3D)

 public:
  Stacks stacks() const override { return Stacks::AsAreas; }

 protected:
  void addFaces(Scene& scene) override;
};

}  // namespace sarvik
