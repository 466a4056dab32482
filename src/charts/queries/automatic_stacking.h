#pragma once

#include "toolkit/charts/base/chart_base.h"
#include "toolkit/charts/series/stacked_series.h"

namespace sarvik {

// Puts all series of one kind into one set at the front: the chart's first set, else `earlier`, else a new
// one of the kind of its last series. Lines stack never.
void stackSeries(ChartBase& chart, Ref<StackedSeries> earlier);
void dissolveLeadingSet(ChartBase& chart);

}  // namespace sarvik
