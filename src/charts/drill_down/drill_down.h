#pragma once

#include "toolkit/component.h"

namespace sarvik {

// Opens a widget with the parts of the value behind a chart's item, beside the chart or in its place.
void chartDrillDown(Component& chart, const Value& item, const ClassInfo& widget, bool inPlace);
// Opens the chart's data as a table: samples of a history, or a list of values.
void makeDataGridClick(Component& chart);

}  // namespace sarvik
