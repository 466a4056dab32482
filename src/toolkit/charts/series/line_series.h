/*
 * Declares the series that join their samples to a path: PathSeries gathers, thins and moves the
 * points, while its subclasses choose the renderer and the colour, and areas also how they stack.
 */
#pragma once

#include "toolkit/charts/renderers/path_renderers.h"
#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

// What lines and areas share. Markers are drawn by "itemRenderer" while "radius" is above 0.
class PathSeries : public CartesianSeries {
  KV_OBJECT(PathSeries)
  KV_MEMBER_THEN(bool, interpolateValues, setInterpolateValues, invalidateRendering, false)  // else gaps
  KV_MEMBER_THEN(bool, sortOnXField, setSortOnXField, invalidateData, true)

 public:
  DataExtent extent(Dimension dimension) override;

 protected:
  void draw() override;
  DataFields fields() const override;
  Ref<Component> createLegendMarker() override;
  const ClassInfo* standardItemRenderer() const override;
  virtual Value pathRendererStyle() const = 0;

 private:
  // Each run is an unbroken piece of the path; without a single value the result is empty.
  std::vector<PathRun> findRuns();
  // Appends to the points; a stretch whose numbers are all missing adds none.
  void addPoints(std::vector<QPointF>& points, const NumberColumn& numbers, IndexRange stretch);
  void animate(std::vector<PathRun>& runs, double baseLine);

  // The style value that renderer_ was made from, compared at each drawing to see whether another
  // renderer is due.
  Value rendererSource_;
  Ref<PathRenderer> renderer_;
};

class LineSeries : public PathSeries {
  KV_OBJECT(LineSeries)

 public:
  uint32_t mainColor() const override;
  bool standsInFront() const override { return true; }

 protected:
  Value pathRendererStyle() const override;
};

class AreaSeries : public PathSeries {
  KV_OBJECT(AreaSeries)

 public:
  uint32_t mainColor() const override;
  Stacks stacks() const override { return Stacks::AsAreas; }

 protected:
  Value pathRendererStyle() const override;
};

}  // namespace sarvik
