#include "charts/widgets/kv_plot_charts.h"

namespace sarvik {

KV_REGISTER(KvBubbleChart, BubbleChart, "com.tolvane.sarvik.components")
    .include(chartWidget("KvBubbleChart", {}))
    .include([](auto& builder) { KvBubbleChart::registerWidget(builder); });

KV_REGISTER(KvCartesianChart, CartesianChart, "com.tolvane.sarvik.components")
    .include(chartWidget("KvCartesianChart", {}))
    .style("paddingTop", StyleType::Number, 5);

}  // namespace sarvik
