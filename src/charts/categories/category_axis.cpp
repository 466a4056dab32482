/*
 * Finds the category axis along which a chart's points or rows stand. It looks through the axis
 * renderers first, horizontal before vertical and angular before radial, and then at the two axes
 * that the chart holds itself. An axis over "name" is no more than a fallback.
 */
#include "charts/categories/category_axis.h"

#include "toolkit/charts/cartesian/cartesian_chart.h"
#include "toolkit/charts/radar/radar_chart.h"
#include "toolkit/charts/space/cartesian_chart_3d.h"

namespace sarvik {

bool isCategoryAxisIsValueAxis(const CategoryAxis& axis) {
  return axis.categoryField() == u"name";
}

static std::vector<Value> axisRenderersOf(const ChartBase& chart) {
  const auto both = [](const List& first, const List& second) {
    std::vector<Value> renderers = first.items();
    renderers.insert(renderers.end(), second.begin(), second.end());
    return renderers;
  };
  if (const auto* flat = dynamic_cast<const CartesianChart*>(&chart))
    return both(*flat->horizontalAxisRenderers(), *flat->verticalAxisRenderers());
  if (const auto* radar = dynamic_cast<const RadarChart*>(&chart))
    return both(*radar->angularAxisRenderers(), *radar->radialAxisRenderers());
  if (const auto* deep = dynamic_cast<const CartesianChart3D*>(&chart))
    return {deep->horizontalAxisRenderer(), deep->verticalAxisRenderer()};
  // Charts of other kinds yield no renderers here, so the search goes straight on to its later
  // steps.
  return {};
}

CategoryAxis* findCategoryAxisNoneValue(const ChartBase& chart) {
  CategoryAxis* last = nullptr;
  for (const Value& entry : axisRenderersOf(chart)) {
    const auto* renderer = entry.as<AxisRenderer>();
    auto* axis = renderer ? dynamic_cast<CategoryAxis*>(renderer->axis()) : nullptr;
    if (!axis) continue;
    if (!isCategoryAxisIsValueAxis(*axis)) return axis;
    // Kept while the search goes on: if "name" comes first and "categoryID" second, the second is
    // returned.
    last = axis;
  }
  // Catches an axis that no renderer shows. One over "name" is passed over here and does not
  // become the fallback.
  if (const auto* holder = dynamic_cast<const AxisChart*>(&chart))
    for (Axis* own : {holder->horizontalAxis(), holder->verticalAxis()})
      if (auto* axis = dynamic_cast<CategoryAxis*>(own); axis && !isCategoryAxisIsValueAxis(*axis))
        return axis;
  return last;
}

}  // namespace sarvik
