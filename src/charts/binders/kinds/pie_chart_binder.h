#pragma once

#include "charts/binders/chart_binder_base.h"

namespace sarvik {

class PieChart;

// Makes each value a wedge. The values are the wrapper's providers themselves, which one series draws.
class PieChartBinder : public ChartBinderBase {
  KV_OBJECT(PieChartBinder)

 public:
  using ChartBinderBase::ChartBinderBase;
  static DataBinder declaration();                               // for a chart's registration
  static bool isCompatible(ISarvikComponentContainer& wrapper);  // a pie shows no more than one series

  bool isAcceptableDataDefinition(const SarvikDataDefinition* definition, uint32_t count) override;
  Ref<List> availableChartXAxis() const override { return axisKinds({CATEGORY_AXIS_NAME}); }
  Ref<List> availableChartYAxis() const override { return axisKinds({LINEAR_AXIS_NAME}); }
  bool bindToData(SarvikValue& value) override;
  // A value, a record with the `index` of one, the series or "ALL"; anything else changes nothing.
  void unbindFromData(const Value& item) override;
  void resetSeriesDisplayNames(const Values& changed = {}) override;

 private:
  PieChart* chart() const;
  void unbindAll();
};

}  // namespace sarvik
