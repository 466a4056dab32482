/*
 * Registers the line chart and the area chart, which are both dragged with the same kind of proxy.
 * The line chart also opens its own class on a double click and chooses the filters of its series
 * when its creation is complete.
 */
#include "charts/widgets/kv_line_charts.h"

#include "charts/binders/cartesian_chart_binder.h"
#include "charts/renderers/drag_proxies.h"
#include "toolkit/filters/drop_shadow_filter.h"

namespace sarvik {

// The series filters are not serialized, since chooseShadow derives them from the style whenever a
// chart is created.
KV_REGISTER(KvLineChart, LineChart, "com.tolvane.sarvik.components")
    .include(chartWidget("KvLineChart",
                         {.makeBinder = binderOf<CartesianChartBinder>(), .replaceable = true}))
    .include([](auto& builder) { KvLineChart::registerWidget(builder); })
    .feature(describeMember("seriesFilters", Serializable{false}));

KV_REGISTER(KvAreaChart, AreaChart, "com.tolvane.sarvik.components")
    .include(chartWidget("KvAreaChart",
                         {.makeBinder = binderOf<CartesianChartBinder>(), .replaceable = true}))
    .include([](auto& builder) { KvAreaChart::registerWidget(builder); });

KvLineChart::KvLineChart() {
  drillDownOnDoubleClick(*this, staticClass());
  // The choice depends on a style, so it waits until the chart is complete.
  addEventListener("creationComplete"_n, {this, &KvLineChart::chooseShadow});
}

void KvLineChart::chooseShadow() {
  // Without the flag an empty list replaces whatever filters were set before.
  if (!flag("isKvSkinedStyle"_n)) return setSeriesFilters(make<List>());
  const auto shadow = make<DropShadowFilter>();
  shadow->setDistance(3);
  shadow->setAngle(90);
  shadow->setAlpha(0.39);
  shadow->setBlurX(0);
  shadow->setBlurY(0);
  shadow->setStrength(2);
  setSeriesFilters(make<List>(std::vector<Value>{shadow}));
}

Ref<Component> KvLineChart::createDragImage() {
  return ownDragImage<LineChartDragProxy>();
}

Ref<Component> KvAreaChart::createDragImage() {
  return ownDragImage<LineChartDragProxy>();
}

}  // namespace sarvik
