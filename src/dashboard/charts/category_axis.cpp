/*
 * Looks through the places where a chart may keep its axes and picks one category axis.
 * candidates() lists the places in order of preference, and the search then takes either an axis
 * itself or the axis that a renderer shows.
 */
#include "dashboard/charts/category_axis.h"

#include "dashboard/charts/chart_classes.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"

namespace sarvik {

bool isCategoryAxisIsValueAxis(const Object& categoryAxis) {
  return categoryAxis.get("categoryField"_n).toText() == u"name";
}

// Renderers, and axes where the chart has them besides: flat charts, radar charts, charts in space.
static std::vector<Value> candidates(const Object& chart) {
  for (const auto& lists : {std::pair{"horizontalAxisRenderers"_n, "verticalAxisRenderers"_n},
                            std::pair{"angularAxisRenderers"_n, "radialAxisRenderers"_n}}) {
    // The first pair that the chart has decides, even if its lists are empty; the single members
    // below are then not looked at.
    if (!chart.hasMember(lists.first)) continue;
    std::vector<Value> renderers;
    for (Name name : {lists.first, lists.second})
      for (const Value& renderer : itemsOf(memberOf(&chart, name))) renderers.push_back(renderer);
    return renderers;
  }
  return {chart.get("horizontalAxisRenderer"_n), chart.get("verticalAxisRenderer"_n),
          chart.get("horizontalAxis"_n), chart.get("verticalAxis"_n)};
}

Ref<Object> findCategoryAxisNoneValue(const Object& chart) {
  Ref<Object> last;
  for (const Value& candidate : candidates(chart)) {
    if (!candidate.isObject()) continue;
    const bool isAxis = charts::categoryAxis.in(candidate);
    const Ref<Object> axis =
        isAxis ? candidate.object() : charts::categoryAxis.in(candidate.object()->get("axis"_n));
    if (!axis) continue;
    // An axis with values of its own ends the search at once, wherever it was found.
    if (!isCategoryAxisIsValueAxis(*axis)) return axis;
    // Axes found directly are not kept as a fallback, so without renderers the result may be null.
    if (!isAxis) last = axis;
  }
  return last;
}

}  // namespace sarvik
