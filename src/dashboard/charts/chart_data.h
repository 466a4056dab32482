#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

class Component;

// Makes a chart's date axis step as the finest of the histories is sampled that its columns or bars show. The
// axis stays as it is when there is none, and outside of a dashboard. `minutesOf` knows the keys of
// intervals, and returns 0 for others.
void doAutodetectDataInterval(Component& chart, bool horizontal,
                              const std::function<double(const QString& key)>& minutesOf);

// For column and bar series, after their data changed: the first of a chart orders its categories by value on
// the next frame when the chart's `seriesSortType` asks for it.
void sortCategoriesAfterDataChange(Object& series);

}  // namespace sarvik
