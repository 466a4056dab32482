/*
 * Answers questions about a series, such as whose history it draws, whether its chart lists it and
 * which type it has, and changes that type. It also links series to renderers built from markup,
 * where ISeriesRenderers passes its calls on to CartesianChartBinder with itself as the series.
 */
#include "charts/series/kv_series.h"

#include "canvas/repeaters/item_renderer_class_factory.h"
#include "charts/binders/cartesian_chart_binder.h"
#include "charts/series/kv_box_series.h"
#include "charts/series/kv_path_series.h"
#include "charts/widgets/kv_column_chart.h"
#include "dashboard/contracts/irepeater_child_renderer.h"
#include "dashboard/walks/parent_search.h"
#include "inspector/processor/property_rules.h"
#include "live/values/value_collection.h"
#include "live/values/value_series.h"

namespace sarvik {

// Goes from the series to its samples and on to their parent, and gives null if either is of
// another kind.
SarvikValueSeries* historyOf(const Series& series) {
  const auto* samples = series.dataProvider().as<SeriesCollection>();
  return samples ? dynamic_cast<SarvikValueSeries*>(samples->parent().get()) : nullptr;
}

bool isListedByItsChart(const Series& series) {
  const ChartBase* chart = series.chart();
  if (!chart) return false;
  // Asks each listed series whether it contains this one, so a series nested within a listed one
  // counts too.
  return std::ranges::any_of(*chart->series(), [&](const Value& entry) {
    const auto* listed = entry.as<Series>();
    return listed && listed->contains(&series);
  });
}

// --- types ---

static std::array<std::pair<const char*, const ClassInfo*>, 3> seriesTypes() {
  // Both the lookup of a name and the change of type read this table, so a type added here is
  // known to both; the size of the array must grow with it.
  return {{{"lineSeries", &KvLineSeries::staticClass()},
           {"areaSeries", &KvAreaSeries::staticClass()},
           {"columnSeries", &KvColumnSeries::staticClass()}}};
}

// Series outside the table, such as bars, get a null string.
QString seriesTypeOf(const Series& series) {
  for (const auto& [name, type] : seriesTypes())
    if (series.isA(*type)) return QLatin1String(name);
  return {};
}

bool canChangeSeriesType(const Series& series) {
  const Value& data = series.dataProvider();
  return findParentOfType<KvColumnChart>(series.parent()) &&
         (data.as<SeriesCollection>() || data.as<SarvikValueCollection>());
}

void changeSeriesType(Series& series, const QString& wanted) {
  // An unknown name, or the type that the series has already, changes nothing.
  for (const auto& [name, type] : seriesTypes())
    if (wanted == QLatin1String(name) && !series.isA(*type))
      return CartesianChartBinder::replaceSeries(series, *type);
}

// --- renderers of markup ---

Ref<IFactory> markupRenderers(Series& series, const Value& markup) {
  // Without markup there is no factory, and installMarkers() then leaves the series without a
  // marker renderer.
  if (markup.isNone()) return nullptr;
  return make<SarvikItemRendererClassFactory>(&series, markup.toText());
}

Ref<Object> ISeriesRenderers::getInitialItemRenderer() {
  // The cast needs an object that is also a Series, and throws std::bad_cast for another.
  return CartesianChartBinder::generateDefaultItemRenderer(dynamic_cast<Series&>(*this));
}

Ref<List> ISeriesRenderers::childRenderers() const {
  return CartesianChartBinder::getItemChildRenderers(dynamic_cast<const Series&>(*this));
}

void ISeriesRenderers::updateProperties(IRepeaterChildRenderer& renderer, int row) {
  CartesianChartBinder::updateItemRendererProperties(renderer, dynamic_cast<Series&>(*this), row);
}

void ISeriesRenderers::fillRenderer(const Value& renderer, int row) {
  // Renderers that are not repeater children are passed over.
  if (auto* group = dynamic_cast<IRepeaterChildRenderer*>(renderer.object())) updateProperties(*group, row);
}

static const auto shownFills =
    readRule<Series>(ReadStep::SeriesFill, {"areaFill", "fill"}, [](const Series& series, const Edit& edit) {
      // The series' own presets win; those of the chart count only when the series has none.
      Value presets = series.getStyle("predefinedFill"_n);
      if (presets.isNone() && series.chart()) presets = series.chart()->getStyle("predefinedFill"_n);
      return fillValue(series.getStyle(edit.property), presets);
    });

}  // namespace sarvik
