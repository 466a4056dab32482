#pragma once

#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

// A set: it takes one slot, and is the parent of its members, which may be sets again.
class StackedSeries : public CartesianSeries {
  KV_OBJECT(StackedSeries)
  KV_MEMBER_THEN(StackType, type, setType, invalidateStacking, StackType::Clustered)

 public:
  const Ref<List>& series() const { return series_; }  // never none; counts when it is assigned
  void setSeries(const Ref<List>& series);
  std::vector<Ref<Series>> members() const;
  void invalidateStacking();

  std::vector<Ref<HitData>> findDataPoints(double, double, double) override { return {}; }
  void resolveAxes() override;
  void setSlot(Slot slot) override;
  DataExtent extent(Dimension) override { return {}; }

 protected:
  void draw() override;
  void dataChanged() override;

 private:
  Ref<List> series_ = make<List>();
  std::vector<Ref<Series>> members_;
};

class ColumnSet : public StackedSeries {
  KV_OBJECT(ColumnSet)

 public:
  Stacks stacks() const override { return Stacks::AsColumns; }
};

class BarSet : public StackedSeries {
  KV_OBJECT(BarSet)

 public:
  Stacks stacks() const override { return Stacks::AsBars; }
};

class AreaSet : public StackedSeries {
  KV_OBJECT(AreaSet)

 public:
  AreaSet() { setType(StackType::Overlaid); }
  Stacks stacks() const override { return Stacks::AsAreas; }
};

}  // namespace sarvik
