#pragma once

#include "editor/describer/lines.h"
#include "toolkit/charts/base/chart_base.h"

namespace sarvik::Describer {

// Describing a pie or its series gives each slice that has no fill one of a random colour.
void describeChart(Description& description, ChartBase& chart);
void describeSeries(Description& description, Series& series);

}  // namespace sarvik::Describer
