/*
 * Derives the unit and step of a date axis from the histories drawn in a chart.
 * doAutodetectDataInterval picks the axis and finds the shortest interval among the box series;
 * axisInterval turns that into a unit and a count, which are written to the axis.
 */
#include "charts/axes/data_interval.h"

#include "charts/axes/kv_date_time_axis.h"
#include "charts/series/kv_series.h"
#include "core/calendar.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/walks/parent_search.h"
#include "sheets/station/razorud_history_table_query.h"
#include "sheets/values/table_value_series.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"
#include "toolkit/charts/series/column_series.h"

namespace sarvik {

// The units run from longest to shortest and the first that fits wins, so their order matters. The
// count may be a fraction: 90 minutes, or 5,400,000 milliseconds, gives 1.5 hours.
AxisInterval axisInterval(double milliseconds) {
  constexpr struct {
    const char* name;
    double length;
  } units[] = {{"years", 365 * dayLength}, {"months", 30 * dayLength}, {"weeks", 7 * dayLength},
               {"days", dayLength},        {"hours", 3'600'000},       {"minutes", 60'000},
               {"seconds", 1000}};
  for (const auto& [name, length] : units)
    if (milliseconds >= length) return {QLatin1String(name), milliseconds / length};
  return {QStringLiteral("milliseconds"), milliseconds};
}

// With several date axes the last one counts; the result is null when there is none.
static KvDateTimeAxis* lastDateAxis(const List& renderers) {
  KvDateTimeAxis* last = nullptr;
  for (const Value& entry : renderers)
    if (const auto* renderer = entry.as<AxisRenderer>())
      if (auto* axis = dynamic_cast<KvDateTimeAxis*>(renderer->axis())) last = axis;
  return last;
}

// The query that fills a table with histories knows better than the series made from it.
static QString intervalKey(const SarvikValueSeries& history) {
  const auto* fromTable = dynamic_cast<const TableValueSeries*>(&history);
  const TableQueryBase* query = fromTable && fromTable->sheet() ? fromTable->sheet()->query() : nullptr;
  const auto* histories = dynamic_cast<const RazorudHistoryTableQuery*>(query);
  return histories ? histories->dataInterval() : history.interval();
}

void doAutodetectDataInterval(CartesianChart& chart, bool horizontal) {
  const Ref<KvDateTimeAxis> axis =
      lastDateAxis(horizontal ? *chart.horizontalAxisRenderers() : *chart.verticalAxisRenderers());
  if (!axis || !findParentOfType<ISarvikComponentContainer>(&chart)) return;
  // Infinity stands for no interval found. Series that are not boxes or have no positive interval
  // do not count, and if none is left the axis stays as it is. Intervals of 60 and 15 minutes give
  // 15 minutes.
  double shortest = std::numeric_limits<double>::infinity();
  for (const Ref<Series>& series : chart.allSeries()) {
    const SarvikValueSeries* history = dynamic_cast<BoxSeries*>(series.get()) ? historyOf(*series) : nullptr;
    const double minutes = history ? SarvikValueSeries::valueToInterval(intervalKey(*history)) : 0;
    if (minutes > 0) shortest = std::min(shortest, minutes);
  }
  if (std::isinf(shortest)) return;
  const AxisInterval interval = axisInterval(shortest * 60'000);
  axis->setSarvikDataUnits(interval.unit);
  axis->setSarvikDataInterval(interval.count);
}

}  // namespace sarvik
