#pragma once

#include "toolkit/charts/base/hit_data.h"

// The data tips of live values and samples, as markup in which names and values are literal; "" for other
// items. A tip that the user assigned to a value may name members of the value, of its table row and of the
// chart item.
namespace sarvik {

QString formatSeriesDataTip(ChartItem& chartItem);
QString formatColumnDataTip(ChartItem& chartItem);
QString formatRadarDataTip(ChartItem& chartItem);
QString formatPieDataTip(ChartItem& chartItem);

// A chart's `dataTipFunction`. Items that are neither values nor samples keep the tip of their series, and so
// do lines and areas unless a tip was assigned.
using DataTipFormat = QString (*)(ChartItem&);
Ref<Function> dataTipsBy(DataTipFormat format);

}  // namespace sarvik
