/*
 * Registers the charts in space, each with the binder and the kind of series that suit it, and
 * completes the column, bar and pie charts. The column and bar charts keep the axis of their
 * categories informed of the chart it belongs to, both for the first axis and for each later one.
 * Tips and the drill-down on a double click are attached in the constructors.
 */
#include "charts/space/kv_charts_3d.h"

#include "charts/axes/kv_axis_renderers.h"
#include "charts/binders/kinds/pie_chart_binder.h"
#include "charts/binders/kinds/two_axes_chart_binder.h"
#include "charts/tips/value_texts.h"
#include "core/function.h"
#include "toolkit/charts/space/series_3d.h"

namespace sarvik {

KV_REGISTER(KvColumnChart3D, ColumnChart3D, "com.tolvane.sarvik.components")
    .include(chartWidget("KvColumnChart3D", TwoAxesChartBinder::with<ColumnSeries3D>()));
KV_REGISTER(KvBarChart3D, BarChart3D, "com.tolvane.sarvik.components")
    .include(chartWidget("KvBarChart3D", TwoAxesChartBinder::with<BarSeries3D>()));
KV_REGISTER(KvLineChart3D, LineChart3D, "com.tolvane.sarvik.components")
    .include(chartWidget("KvLineChart3D", TwoAxesChartBinder::with<LineSeries3D>()));
KV_REGISTER(KvAreaChart3D, AreaChart3D, "com.tolvane.sarvik.components")
    .include(chartWidget("KvAreaChart3D", TwoAxesChartBinder::with<AreaSeries3D>()));
KV_REGISTER(KvPieChart3D, PieChart3D, "com.tolvane.sarvik.components")
    .include(chartWidget("KvPieChart3D", PieChartBinder::declaration()));

KvColumnChart3D::KvColumnChart3D() {
  // The base constructor has set this axis through the toolkit's own setter, which bypasses the
  // override below, so it has to be passed on here. There is no old axis yet.
  passAxis(*this, nullptr, horizontalAxis());
  showCategoryToolTips(*this);
  drillDownOnDoubleClick(*this, staticClass());
}

void KvColumnChart3D::setHorizontalAxis(Axis* axis) {
  // Read before the base replaces it. The reference also keeps the old axis alive until passAxis
  // has dealt with it.
  const Ref<Axis> old = horizontalAxis();
  ColumnChart3D::setHorizontalAxis(axis);
  passAxis(*this, old, axis);
}

KvBarChart3D::KvBarChart3D() {
  passAxis(*this, nullptr, verticalAxis());
  showCategoryToolTips(*this);
  drillDownOnDoubleClick(*this, staticClass());
}

void KvBarChart3D::setVerticalAxis(Axis* axis) {
  const Ref<Axis> old = verticalAxis();
  BarChart3D::setVerticalAxis(axis);
  passAxis(*this, old, axis);
}

void KvBarChart3D::setSeries(const Ref<List>& list) {
  BarChart3D::setSeries(list);
  const auto formattedValue = make<Function>([](const Arguments& arguments) -> Value {
    const auto* bar = arguments.empty() ? nullptr : arguments[0].as<ChartItem>();
    return bar ? columnLabelFunction(bar->item()) : QStringLiteral("");
  });
  // Runs after the base has taken the list, and over what series() then holds. Entries that are no
  // BarSeries3D keep their labels.
  for (const Value& entry : *series())
    if (auto* bars = entry.as<BarSeries3D>()) bars->setLabelFunction(formattedValue);
}

KvPieChart3D::KvPieChart3D() {
  setDataTipFunction(dataTipsBy(formatPieDataTip));
  drillDownOnDoubleClick(*this, staticClass());
}

}  // namespace sarvik
