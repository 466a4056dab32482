#include "charts/series/kv_bubble_series.h"

#include "charts/axes/kv_axis.h"
#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(KvBubbleSeries, BubbleSeries, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvBubbleSeries")
    .include([](auto& builder) { KvBubbleSeries::registerSeries(builder); });

// The old axis keeps its parent, for other series may share it.
void KvBubbleSeries::setRadiusAxis(Axis* axis) {
  BubbleSeries::setRadiusAxis(axis);
  passAxis(*this, nullptr, axis);
}

}  // namespace sarvik
