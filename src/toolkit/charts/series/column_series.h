#pragma once

#include "toolkit/charts/base/chart_label.h"
#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

// What columns and bars share. The style "labelPosition" is "none", "inside" or "outside"; a label that has
// no room inside stands outside, and one that would touch another or a neighbour's column is left out.
class BoxSeries : public CartesianSeries {
  KV_OBJECT(BoxSeries)
  KV_MEMBER_THEN(Ref<Function>, labelFunction, setLabelFunction, invalidateRendering)  // (chart item, series)

 public:
  std::vector<Ref<HitData>> findDataPoints(double x, double y, double sensitivity) override;

 protected:
  void draw() override;
  QPointF pointAt(size_t position) override;
  QRectF boundsAt(size_t position) override;
  const ClassInfo* standardItemRenderer() const override;
  // Where the text of a label stands across its bar: 0 at the top, 1 at the bottom.
  virtual double labelAlignment() const { return 0.5; }

 private:
  bool isUpright() const { return stacks() == Stacks::AsColumns; }
  double slotPixels() const;
  QRectF boxOf(double key, double from, double to) const;
  IndexRange boxesBetween(double from, double to);
  void drawLabels(const std::vector<size_t>& positions, const std::vector<QRectF>& boxes);
  bool isCrossed(const QRectF& label);
  void drawLabel(size_t position, const QRectF& box, const TextFormat& format, bool inside);

  ChartLabels labels_{*this};
};

class ColumnSeries : public BoxSeries {
  KV_OBJECT(ColumnSeries)

 public:
  Stacks stacks() const override { return Stacks::AsColumns; }
};

class BarSeries : public BoxSeries {
  KV_OBJECT(BarSeries)

 public:
  Stacks stacks() const override { return Stacks::AsBars; }
};

// What the label function returns for an item, without one its value.
QString itemLabel(const Function* labelFunction, CartesianSeries& series, int position);

}  // namespace sarvik
