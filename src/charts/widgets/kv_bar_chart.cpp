/*
 * Registers the bar chart and keeps its style "direction" and that of its grid lines together. The
 * first commit pass carries the chart's direction to the grid, and a rule for edits carries a
 * change made on the grid back to the chart.
 */
#include "charts/widgets/kv_bar_chart.h"

#include "charts/binders/cartesian_chart_binder.h"
#include "charts/renderers/drag_proxies.h"
#include "inspector/processor/property_rules.h"
#include "toolkit/charts/cartesian/grid_lines.h"

namespace sarvik {

KV_REGISTER(KvBarChart, BarChart, "com.tolvane.sarvik.components")
    .include(chartWidget("KvBarChart", {.makeBinder = binderOf<CartesianChartBinder>(), .replaceable = true}))
    .include([](auto& builder) { KvBarChart::registerWidget(builder); })
    .style("direction", StyleType::Text, "vertical");

KvBarChart::KvBarChart() {
  drillDownOnDoubleClick(*this, staticClass());
}

Ref<Component> KvBarChart::createDragImage() {
  return ownDragImage<KvChartItemDragProxy>();
}

void KvBarChart::commitProperties() {
  BarChart::commitProperties();
  const QString direction = text("direction"_n);
  // The exchange comes first, so the first pass uses up the only attempt even if the style is
  // empty or there is no grid.
  if (std::exchange(hasDirectedGrid_, true) || direction.isEmpty()) return;
  for (const Value& element : *backgroundElements()) {
    auto* grid = element.as<GridLines>();
    if (!grid) continue;
    if (grid->text("direction"_n) != direction) grid->setStyle("direction"_n, direction);
    // Only the first grid lines among the background elements are directed.
    return;
  }
}

// Else the chart would turn the lines back when its document is opened again.
static const auto gridDirections =
    commitRule<GridLines>(CommitStep::GridLinesDirection, {"direction"}, [](GridLines&, const Edit& edit) {
      if (auto* bars = dynamic_cast<BarChart*>(edit.widget())) bars->setStyle("direction"_n, edit.value);
      return Then::GoOn;
    });

}  // namespace sarvik
