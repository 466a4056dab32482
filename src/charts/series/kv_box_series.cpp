/*
 * Registers columns and bars and adds what differs between them. Columns report changes of data
 * and offset to their column chart, while bars only place their labels. Both have their effects
 * looked at anew when their category side gets another axis.
 */
#include "charts/series/kv_box_series.h"

#include "charts/widgets/kv_column_chart.h"
#include "core/class_info.h"
#include "live/values/series_collection.h"
#include "toolkit/charts/axes/category_axis.h"

namespace sarvik {

KV_REGISTER(KvColumnSeries, ColumnSeries, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvColumnSeries")
    .include([](auto& builder) {
      KvColumnSeries::registerSeries(builder);
      // Bars have no such switch, as seriesTypes() does not list them.
      KvColumnSeries::registerTypeSwitch(builder);
    })
    .property("historic", &KvColumnSeries::historic);

KV_REGISTER(KvBarSeries, BarSeries, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvBarSeries")
    .include([](auto& builder) { KvBarSeries::registerSeries(builder); })
    .style("labelVerticalAlign", StyleType::Text, "top");

bool KvColumnSeries::historic() const {
  return dataProvider().as<SeriesCollection>();
}

void KvColumnSeries::setHorizontalAxis(Axis* axis) {
  ColumnSeries::setHorizontalAxis(axis);
  // playsEffects() depends on the type of this axis, so an earlier answer may no longer hold.
  invalidateEffects();
}

// The columns of a history are too many to move one by one.
bool KvColumnSeries::playsEffects() const {
  return dynamic_cast<CategoryAxis*>(horizontalAxis());
}

void KvColumnSeries::dataChanged() {
  WithValueLabels::dataChanged();
  if (auto* columns = dynamic_cast<KvColumnChart*>(chart())) columns->invalidateDataInterval();
}

void KvColumnSeries::offsetChanged() {
  if (auto* columns = dynamic_cast<KvColumnChart*>(chart())) columns->updateSeries();
}

void KvBarSeries::setVerticalAxis(Axis* axis) {
  BarSeries::setVerticalAxis(axis);
  invalidateEffects();
}

double KvBarSeries::labelAlignment() const {
  // A missing style counts as "top", while a word other than "top" and "bottom" centres the label
  // at 0.5.
  const QString side = text("labelVerticalAlign"_n, QStringLiteral("top"));
  if (side == u"top") return 0;
  return side == u"bottom" ? 1 : 0.5;
}

}  // namespace sarvik
