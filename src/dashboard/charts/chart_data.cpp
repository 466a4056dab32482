/*
 * Adjusts charts to the data they show, in two independent ways. One finds the shortest sampling
 * interval among the column and bar series and writes it to the date axis as unit and count. The
 * other reacts to new data in a series by having the chart's categories sorted later, with the
 * series' own values as the measure.
 */
#include "dashboard/charts/chart_data.h"

#include "dashboard/charts/axis_interval.h"
#include "dashboard/charts/category_axis.h"
#include "dashboard/charts/category_sort.h"
#include "dashboard/charts/chart_classes.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/walks/parent_search.h"
#include "live/values/value_series.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "toolkit/component.h"

namespace sarvik {

namespace {

Ref<Object> dateAxis(const Component& chart, bool horizontal) {
  static const NamedClass productsDateAxis("KvDateTimeAxis");
  // With several matching axes the last renderer's wins.
  Ref<Object> last;
  const Name renderers = horizontal ? "horizontalAxisRenderers"_n : "verticalAxisRenderers"_n;
  for (const Value& renderer : itemsOf(memberOf(&chart, renderers)))
    if (Ref<Object> axis = memberOf(renderer.object(), "axis"_n); productsDateAxis.has(axis)) last = axis;
  return last;
}

// The key of the interval at which a history is sampled; a query may know better than the history.
Value intervalKey(const SarvikValueSeries& history) {
  static const NamedClass historyQuery("RazorudHistoryTableQuery");
  if (charts::tableSeries.has(&history)) {
    // `sheetid` is the place of the series' sheet in the table; if that sheet has no history
    // query, the history's own interval counts.
    const Value sheet = itemAt(memberOf(&history, "table"_n), history.get("sheetid"_n).toInt());
    if (const auto query = memberOf(sheet.object(), "query"_n); historyQuery.has(query))
      return query->get("dataInterval"_n);
  }
  return history.interval();
}

}  // namespace

void doAutodetectDataInterval(Component& chart, bool horizontal,
                              const std::function<double(const QString& key)>& minutesOf) {
  static const NamedClass columns("KvColumnSeries"), bars("KvBarSeries");
  const Ref<Object> axis = dateAxis(chart, horizontal);
  if (!axis || !findParentOfType<ISarvikComponentContainer>(&chart)) return;
  // Infinity stands for no interval found, and the axis is then left untouched.
  double shortest = std::numeric_limits<double>::infinity();
  for (const Value& series : itemsOf(memberOf(&chart, "series"_n))) {
    if (!columns.in(series) && !bars.in(series)) continue;
    const auto* samples = series.object()->get("dataProvider"_n).as<SeriesCollection>();
    const auto* history = samples ? dynamic_cast<SarvikValueSeries*>(samples->parent().get()) : nullptr;
    if (!history) continue;
    const double minutes = minutesOf(intervalKey(*history).toText());
    // Unknown keys give 0, which would otherwise win as the shortest.
    if (minutes > 0) shortest = std::min(shortest, minutes);
  }
  if (std::isinf(shortest)) return;
  // From minutes to milliseconds: series at 15 and 60 minutes give 900,000, which the axis gets as
  // 15 "minutes".
  const AxisInterval interval = axisInterval(shortest * 60'000);
  axis->set("sarvikDataUnits"_n, interval.unit);
  axis->set("sarvikDataInterval"_n, interval.count);
}

void sortCategoriesAfterDataChange(Object& series) {
  const Ref<Object> chart =
      findUpwards(&series, [](Object& place) { return place.hasMember("seriesSortType"_n); });
  // Without a chart the order is empty and the next line returns, so `chart` is not null from
  // there on.
  const QString order = chart ? chart->get("seriesSortType"_n).toText() : QString();
  if (order != u"ascending" && order != u"descending") return;
  // Other series leave the categories alone; otherwise each would sort them by its own values, and
  // the last would win.
  if (itemAt(memberOf(chart, "series"_n), 0).object() != &series) return;
  // Axis and lists are looked up when the call runs, while the order is the one read now. The weak
  // reference keeps the series from being held alive by the wait.
  callLater(chart, [chart = chart.get(), series = WeakRef<Object>(&series), order] {
    const Ref<Object> axis = findCategoryAxisNoneValue(*chart);
    const Ref<Object> categories = memberOf(axis, "dataProvider"_n),
                      values = memberOf(series, "dataProvider"_n);
    // Null as well when the categories are no ObservableList; they then stay as they are.
    if (auto* list = dynamic_cast<ObservableList*>(categories.get()))
      sortCategories(*list, itemsOf(values), order == u"descending");
  });
}

}  // namespace sarvik
