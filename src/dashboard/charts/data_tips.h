#pragma once

#include "core/object.h"

// The data tips of charts, as markup in which names and values are literal. They are made for a chart item,
// which has the `item` that it stands for and, as `element`, its series. A tip that the user assigned to a
// live value may name members of the value, of its table row and of the chart item.
namespace sarvik {

QString formatSeriesDataTip(Object& chartItem);
QString formatColumnDataTip(Object& chartItem);
QString formatRadarDataTip(Object& chartItem);
QString formatPieDataTip(Object& slice);

// The names of series and axis, and where the point lies.
QString formatPointDataTip(const Ref<Object>& series, const Value& x, const Value& y);

}  // namespace sarvik
