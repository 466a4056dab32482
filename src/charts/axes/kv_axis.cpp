/*
 * Ties axes to their holders and to the names of their types. The `parent` that `passAxis` keeps
 * is the way from an axis to its chart: `isInCartesianChart` and `showsTableData` both start from
 * it, so an axis without one counts as being in no chart. One table of names and classes serves
 * both reading and changing a type; a change is handed to the chart's binder, which replaces the
 * axis.
 */
#include "charts/axes/kv_axis.h"

#include "charts/axes/kv_category_axis.h"
#include "charts/axes/kv_date_time_axis.h"
#include "charts/axes/kv_number_axes.h"
#include "charts/binders/cartesian_chart_binder.h"
#include "core/class_info.h"
#include "dashboard/walks/parent_search.h"
#include "runtime/objects/list_items.h"
#include "sheets/values/table_feed.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"
#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

KV_INTERFACE(IKvAxis, "com.tolvane.sarvik.components.chartHelpers");

static std::array<std::pair<const char*, const ClassInfo*>, 4> axisTypes() {
  return {{{"linear", &KvLinearAxis::staticClass()},
           {"logarithmic", &KvLogAxis::staticClass()},
           {"category", &KvCategoryAxis::staticClass()},
           {"datetime", &KvDateTimeAxis::staticClass()}}};
}

void passAxis(Object& holder, Axis* old, Axis* axis) {
  // An old axis that another holder has taken over keeps its new parent. Clearing comes before
  // setting, so that an axis passed as both old and new ends up with this holder.
  if (auto* left = dynamic_cast<IKvAxis*>(old); left && left->parent() == &holder) left->setParent(nullptr);
  if (auto* taken = dynamic_cast<IKvAxis*>(axis)) taken->setParent(&holder);
}

QString axisTypeOf(const Axis& axis) {
  for (const auto& [name, type] : axisTypes())
    if (axis.isA(*type)) return QLatin1String(name);
  return {};
}

void changeAxisType(Axis& axis, const QString& wanted) {
  for (const auto& [name, type] : axisTypes())
    if (wanted == QLatin1String(name) && !axis.isA(*type))
      return CartesianChartBinder::replaceAxis(axis, *type);
}

bool isInCartesianChart(const IKvAxis& axis) {
  return dynamic_cast<CartesianChart*>(findParentOfType<ChartBase>(axis.parent()));
}

bool showsTableData(const Axis& axis) {
  // The cast to a reference throws for an axis that is no IKvAxis; a holder that is no renderer
  // only gives false.
  const auto* renderer = dynamic_cast<AxisRenderer*>(dynamic_cast<const IKvAxis&>(axis).parent());
  const auto* chart = renderer ? dynamic_cast<CartesianChart*>(renderer->chart()) : nullptr;
  if (!chart) return false;
  return std::ranges::any_of(chart->allSeries(), [&](const Ref<Series>& each) {
    const auto* series = dynamic_cast<CartesianSeries*>(each.get());
    if (!series || (renderer->vertical() ? series->verticalAxis() : series->horizontalAxis()) != &axis)
      return false;
    // The first row stands for the whole data of the series.
    const Value first = itemAt(series->data(), 0);
    return first.isObject() && TableFeed::of(*first.object());
  });
}

}  // namespace sarvik
