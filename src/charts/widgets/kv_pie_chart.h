#pragma once

#include "charts/widgets/chart_widget.h"
#include "toolkit/charts/pie/pie_chart.h"

namespace sarvik {

// Its series are rings of one width between its style "innerRadius" and its `outerRadius`, both fractions of
// the full radius.
class KvPieChart : public DraggedInEditor<ChartWidget<PieChart>> {
  KV_OBJECT(KvPieChart)
  KV_MEMBER_THEN(double, outerRadius, setOuterRadius, updateSeries, 1)
  KV_MEMBER_THEN(bool, reduceOuterRadius, setReduceOuterRadius, updateSeries, true)

 public:
  KvPieChart();

 protected:
  void applySeriesSet(const std::vector<Ref<Series>>& series) override;
  void customizeSeries(Series& series, int index) override;

 private:
  double innerRadius_ = 0;
  double ringWidth_ = 0;
};

}  // namespace sarvik
