/*
 * Registers the pie chart and shares the space between its inner and outer radius among its series
 * as rings. applySeriesSet computes the ring width before it calls the base class, because
 * customizeSeries reads it.
 */
#include "charts/widgets/kv_pie_chart.h"

#include "charts/binders/kinds/pie_chart_binder.h"
#include "charts/tips/data_tips.h"
#include "toolkit/charts/pie/pie_series.h"

namespace sarvik {

KV_REGISTER(KvPieChart, PieChart, "com.tolvane.sarvik.components")
    .include(chartWidget("KvPieChart", PieChartBinder::declaration()))
    .include([](auto& builder) { KvPieChart::registerDragging(builder); });

KvPieChart::KvPieChart() {
  setDataTipFunction(dataTipsBy(formatPieDataTip));
  drillDownOnDoubleClick(*this, staticClass());
}

void KvPieChart::applySeriesSet(const std::vector<Ref<Series>>& series) {
  innerRadius_ = number("innerRadius"_n);
  // An outer radius that is not above the inner one gives rings of width 0, never a negative one.
  const double width = outerRadius_ > innerRadius_ ? outerRadius_ - innerRadius_ : 0;
  ringWidth_ = width / double(std::max<size_t>(series.size(), 1));
  PieChart::applySeriesSet(series);
}

void KvPieChart::customizeSeries(Series& series, int index) {
  auto* ring = dynamic_cast<PieSeries*>(&series);
  if (!ring) return;
  // From 0.4 to 1 with two series each ring is 0.3 wide: index 0 spans 0.4 to 0.7 and index 1
  // spans 0.7 to 1.
  ring->setStyle("innerRadius"_n, innerRadius_ + index * ringWidth_);
  ring->setOuterRadius(innerRadius_ + (index + 1) * ringWidth_);
  ring->setStyle("reduceOuterRadius"_n, reduceOuterRadius_);
}

}  // namespace sarvik
