/*
 * Decides by the class of the chart what a cartesian chart accepts and how it is shown. The
 * answers cover the acceptable data definitions, the kinds of axis offered for x and y, and the
 * series class that createSeries instantiates when a value is bound. In seriesClassFor the order
 * of the tests matters, as the first that fits wins. The category axes that the series show are
 * sorted here too, by name and then, if rows are given, by those.
 */
#include "charts/binders/cartesian_chart_binder.h"

#include "charts/binders/bound_series.h"
#include "charts/series/kv_box_series.h"
#include "charts/series/kv_bubble_series.h"
#include "charts/series/kv_path_series.h"
#include "charts/widgets/kv_column_chart.h"
#include "live/definitions/enum_data_definition.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/definitions/string_data_definition.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

KV_REGISTER(CartesianChartBinder, ChartBinderBase, "com.tolvane.sarvik.components.chartHelpers");

bool CartesianChartBinder::isAcceptableDataDefinition(const SarvikDataDefinition* definition,
                                                      uint32_t count) {
  // A bubble chart takes any definition, even a null one. The count matters only to the base
  // class.
  return dynamic_cast<BubbleChart*>(chart()) ||
         ChartBinderBase::isAcceptableDataDefinition(definition, count) ||
         dynamic_cast<const SarvikNumericDataDefinition*>(definition) ||
         dynamic_cast<const SarvikEnumDataDefinition*>(definition) ||
         dynamic_cast<const SarvikStringDataDefinition*>(definition);
}

QString CartesianChartBinder::determineDataDefinitionType() {
  const Ref<ObservableList> providers = sarvikDataProviders();
  // The class is compared exactly, so a subclass of KvColumnChart gets the empty answer, as does a
  // chart without providers. Otherwise the first provider alone decides.
  if (!chart() || &chart()->classInfo() != &KvColumnChart::staticClass() || itemCount(providers) == 0)
    return {};
  return providers->getItemAt(0).as<SarvikValueCollection>() ? QStringLiteral("realTime")
                                                             : QStringLiteral("historic");
}

Ref<List> CartesianChartBinder::availableChartXAxis() const {
  const AxisChart* shown = chart();
  if (dynamic_cast<const ColumnChart*>(shown)) return axisKinds({CATEGORY_AXIS_NAME, DATETIME_AXIS_NAME});
  // Bars lie flat: their numbers run along x and their categories along y, the reverse of columns.
  if (dynamic_cast<const BarChart*>(shown)) return axisKinds({LINEAR_AXIS_NAME});
  if (dynamic_cast<const LineChart*>(shown) || dynamic_cast<const AreaChart*>(shown))
    return axisKinds({DATETIME_AXIS_NAME, LINEAR_AXIS_NAME, CATEGORY_AXIS_NAME});
  if (dynamic_cast<const BubbleChart*>(shown))
    return axisKinds({LINEAR_AXIS_NAME, DATETIME_AXIS_NAME, CATEGORY_AXIS_NAME});
  // Without a chart each cast yields null, so the base class answers then too.
  return ChartBinderBase::availableChartXAxis();
}

Ref<List> CartesianChartBinder::availableChartYAxis() const {
  const AxisChart* shown = chart();
  if (dynamic_cast<const ColumnChart*>(shown)) return axisKinds({LINEAR_AXIS_NAME});
  if (dynamic_cast<const BarChart*>(shown)) return axisKinds({CATEGORY_AXIS_NAME});
  if (dynamic_cast<const LineChart*>(shown) || dynamic_cast<const AreaChart*>(shown) ||
      dynamic_cast<const BubbleChart*>(shown))
    return axisKinds({LINEAR_AXIS_NAME, CATEGORY_AXIS_NAME});
  return ChartBinderBase::availableChartYAxis();
}

const ClassInfo& CartesianChartBinder::seriesClassFor(Shown shown) const {
  const AxisChart* kind = chart();
  const bool isHistory = shown == Shown::History || shown == Shown::DeclaredHistory;
  const bool isDeclared = shown == Shown::DeclaredHistory || shown == Shown::DeclaredValues;
  if (dynamic_cast<const BubbleChart*>(kind) && isDeclared) return KvBubbleSeries::staticClass();
  // Undeclared live values are left out here: in an area chart they fall through to the last line
  // and become columns.
  if (dynamic_cast<const AreaChart*>(kind) && shown != Shown::Values) return KvAreaSeries::staticClass();
  if (isHistory) {
    // A KvDynamicChart shows its histories as lines even if it is a ColumnChart.
    const bool asColumns =
        dynamic_cast<const ColumnChart*>(kind) && !dynamic_cast<const KvDynamicChart*>(kind);
    return asColumns ? KvColumnSeries::staticClass() : KvLineSeries::staticClass();
  }
  if (dynamic_cast<const LineChart*>(kind) && isDeclared) return KvLineSeries::staticClass();
  return dynamic_cast<const BarChart*>(kind) ? KvBarSeries::staticClass() : KvColumnSeries::staticClass();
}

void CartesianChartBinder::doSortCategories(Object& categoryAxis) {
  if (auto* axis = dynamic_cast<KvCategoryAxis*>(&categoryAxis)) CategoryLists::sortByName(*axis);
}

void CartesianChartBinder::doUpdateCategoriesOrder(const Ref<List>& rows) {
  if (!chart()) return;
  // Walks a copy of the entries, so that the loop does not depend on the chart's list while axes
  // are being sorted.
  for (const Value& entry : std::vector(chart()->series()->items())) {
    const auto* series = entry.as<CartesianSeries>();
    if (!series) continue;
    for (Dimension dimension : {Dimension::Horizontal, Dimension::Vertical}) {
      auto* axis = dynamic_cast<KvCategoryAxis*>(shownAxis(*chart(), *series, dimension));
      if (!axis) continue;
      // Sorting by name gives the base order, which the rows then refine. An axis shared by
      // several series is sorted anew for each, so with rows the provider of the last series has
      // the final say.
      CategoryLists::sortByName(*axis);
      if (rows) CategoryLists::sortByRows(*axis, *rows, series->dataProvider().as<ObservableList>());
    }
  }
}

}  // namespace sarvik
