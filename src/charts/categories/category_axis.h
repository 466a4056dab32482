#pragma once

#include "toolkit/charts/axes/category_axis.h"

namespace sarvik {

// A category axis over "name" lists the states of one point; others list points or rows.
bool isCategoryAxisIsValueAxis(const CategoryAxis& axis);

// The first category axis of a chart that lists no states; without one, the last that a renderer shows.
CategoryAxis* findCategoryAxisNoneValue(const ChartBase& chart);

}  // namespace sarvik
