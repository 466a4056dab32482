/*
 * Registers the column chart and its dynamic variant, and keeps the data interval of the chart up
 * to date. A new set of series or a call of invalidateDataInterval only marks the interval as
 * stale; the next commit pass clears the mark and detects the interval again.
 */
#include "charts/widgets/kv_column_chart.h"

#include "charts/axes/data_interval.h"
#include "charts/binders/cartesian_chart_binder.h"
#include "charts/renderers/drag_proxies.h"
#include "charts/series/kv_box_series.h"
#include "live/values/series_collection.h"

namespace sarvik {

KV_REGISTER(KvColumnChart, ColumnChart, "com.tolvane.sarvik.components")
    .include(chartWidget("KvColumnChart",
                         {.makeBinder = binderOf<CartesianChartBinder>(), .replaceable = true}))
    .include([](auto& builder) { KvColumnChart::registerWidget(builder); })
    .property("historic", &KvColumnChart::historic)
    .method("invalidateDataInterval", &KvColumnChart::invalidateDataInterval);

KV_REGISTER(KvDynamicChart, KvColumnChart, "com.tolvane.sarvik.components")
    .include(chartWidget("KvDynamicChart",
                         {.makeBinder = binderOf<CartesianChartBinder>(), .replaceable = true}));

KvColumnChart::KvColumnChart() {
  // KvDynamicChart is built through this constructor too, so its double clicks also open a
  // KvColumnChart.
  drillDownOnDoubleClick(*this, KvColumnChart::staticClass());
}

bool KvColumnChart::historic() const {
  // One series fed by a SeriesCollection is enough; a chart without series is not historic.
  return std::ranges::any_of(allSeries(), [](const Ref<Series>& series) {
    return series->dataProvider().as<SeriesCollection>() != nullptr;
  });
}

Ref<Component> KvColumnChart::createDragImage() {
  return ownDragImage<KvChartItemDragProxy>();
}

// Several calls before the next commit pass lead to a single detection.
void KvColumnChart::invalidateDataInterval() {
  dataIntervalIsStale_ = true;
  invalidateProperties();
}

// A series may have got its data before it joined.
void KvColumnChart::applySeriesSet(const std::vector<Ref<Series>>& series) {
  ColumnChart::applySeriesSet(series);
  dataIntervalIsStale_ = true;
}

void KvColumnChart::customizeSeries(Series& series, int index) {
  ColumnChart::customizeSeries(series, index);
  // Added to the offset that stands after the base class has run: 0.2 with a kvOffset of 0.1
  // becomes 0.3. Overlaid columns keep the offset as it is.
  if (auto* columns = dynamic_cast<KvColumnSeries*>(&series); columns && type() != StackType::Overlaid)
    columns->setOffset(columns->offset() + columns->kvOffset());
}

void KvColumnChart::commitProperties() {
  ColumnChart::commitProperties();
  // The mark is cleared even while autodetection is off.
  if (std::exchange(dataIntervalIsStale_, false) && autodetectDataInterval_)
    doAutodetectDataInterval(*this, true);
}

}  // namespace sarvik
