#pragma once

#include "toolkit/charts/cartesian/axis_renderer.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"

// The renderers that show the axes of a dashboard's chart. Those of one direction take its two sides in turn.
namespace sarvik {

std::vector<Ref<AxisRenderer>> axisRenderersOf(const ChartBase* chart, Dimension dimension);  // of a flat one
void createAxisRenderer(CartesianChart& chart, Axis& axis, Dimension dimension);
void removeAxisRenderer(CartesianChart& chart, const Axis* axis, Dimension dimension);
// Of two renderers, the one of a time axis goes to the top or the right.
void putTimeAxisOnFarSide(const ChartBase* chart, Dimension dimension);

}  // namespace sarvik
