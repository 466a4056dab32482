/*
 * Regroups a chart's list of series so that those that stack alike become members of one set, and
 * undoes that again. stackSeries gathers them and gives the set the axes of its first member;
 * dissolveLeadingSet puts the members back where the set stood and releases its axes. Both work on
 * a copy of the list and then hand the chart a new one.
 */
#include "charts/queries/automatic_stacking.h"

#include "charts/binders/bound_series.h"
#include "charts/series/kv_sets.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"

namespace sarvik {

namespace {

using Stacks = CartesianSeries::Stacks;

Stacks stackKindOf(const Value& entry) {
  const auto* series = entry.as<CartesianSeries>();
  return series ? series->stacks() : Stacks::Never;
}

Ref<StackedSeries> createGroupSet(Stacks kind) {
  Ref<StackedSeries> set;
  if (kind == Stacks::AsColumns) set = make<KvColumnSet>();
  if (kind == Stacks::AsBars) set = make<KvBarSet>();
  if (kind == Stacks::AsAreas) set = make<KvAreaSet>();
  if (set) set->setType(StackType::Stacked);
  return set;
}

}  // namespace

// A radar or a chart in space has no sets; it stacks its series itself.
void stackSeries(ChartBase& chart, Ref<StackedSeries> earlier) {
  std::vector<Value> rest = chart.series()->items();
  auto* withAxes = dynamic_cast<AxisChart*>(&chart);
  if (rest.empty() || !withAxes) return;
  if (!chart.isA(CartesianChart::staticClass())) return withAxes->setType(StackType::Stacked);

  Ref<StackedSeries> set = std::move(earlier);
  if (const auto first = std::ranges::find_if(rest, &Value::as<StackedSeries>); first != rest.end()) {
    set = first->as<StackedSeries>();
    rest.erase(first);
  }
  // A last series that does not stack yields no set, and the chart stays as it is. With line,
  // column A, column B, the last one asks for columns and the chart ends as set(A, B), line.
  if (!set) set = createGroupSet(stackKindOf(rest.back()));
  if (!set) return;

  const auto members = make<List>(set->series()->items());
  const auto others = make<List>(Arguments{set});
  for (const Value& entry : rest) (stackKindOf(entry) == set->stacks() ? members : others)->add(entry);
  if (members->size() == 0) return;
  chart.setSeries(others);
  set->setSeries(members);
  if (const auto* first = (*members)[0].as<CartesianSeries>())
    for (Dimension dimension : {Dimension::Horizontal, Dimension::Vertical})
      if (Axis* axis = heldAxis(*first, dimension)) shareAxis(*set, dimension, *axis);
  set->invalidateStacking();
}

void dissolveLeadingSet(ChartBase& chart) {
  const std::vector<Value> top = chart.series()->items();
  const Ref<StackedSeries> set = top.empty() ? nullptr : top.front().as<StackedSeries>();
  if (!set) return;
  std::vector<Value> freed = set->series()->items();
  // The set is emptied before the chart takes its members over: set(A, B), line becomes A, B,
  // line.
  set->setSeries(make<List>());
  unbindAxes(*set);
  freed.insert(freed.end(), top.begin() + 1, top.end());
  chart.setSeries(make<List>(std::move(freed)));
}

}  // namespace sarvik
