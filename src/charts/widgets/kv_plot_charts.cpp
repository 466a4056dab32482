/*
 * Registers the bubble chart and the general Cartesian chart, which share one kind of binder.
 */
#include "charts/widgets/kv_plot_charts.h"

#include "charts/binders/cartesian_chart_binder.h"

namespace sarvik {

KV_REGISTER(KvBubbleChart, BubbleChart, "com.tolvane.sarvik.components")
    .include(chartWidget("KvBubbleChart", {.makeBinder = binderOf<CartesianChartBinder>()}))
    .include([](auto& builder) { KvBubbleChart::registerWidget(builder); });

// It is built without the zooming layer, so it declares its top padding itself.
KV_REGISTER(KvCartesianChart, CartesianChart, "com.tolvane.sarvik.components")
    .include(chartWidget("KvCartesianChart", {.makeBinder = binderOf<CartesianChartBinder>()}))
    .style("paddingTop", StyleType::Number, 5);

}  // namespace sarvik
