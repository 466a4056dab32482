#pragma once

#include "charts/binders/cartesian_chart_binder.h"

namespace sarvik {

// Of radars and of charts in space. They take values as flat charts do, but show only the two axes that they
// hold themselves, so all series that can share those do, whatever their units.
class TwoAxesChartBinder : public CartesianChartBinder {
  KV_OBJECT(TwoAxesChartBinder)

 public:
  TwoAxesChartBinder(ISarvikComponentContainer& wrapper, const ClassInfo* seriesClass)
      : CartesianChartBinder(wrapper), seriesClass_(*seriesClass) {}

  template <class SeriesClass>
  static DataBinder with() {  // for a chart's registration
    return {.makeBinder = binderOf<TwoAxesChartBinder>(&SeriesClass::staticClass()), .replaceable = true};
  }

 protected:
  const ClassInfo& seriesClassFor(Shown) const override { return seriesClass_; }
  Ref<Axis> checkCreateAxis(CartesianSeries& series, Dimension dimension, const AxisWish& wish) override;
  void checkRemoveAxis(CartesianSeries& series, Dimension dimension) override;

 private:
  void assignAxis(Dimension dimension, Axis& axis);

  const ClassInfo& seriesClass_;
};

}  // namespace sarvik
