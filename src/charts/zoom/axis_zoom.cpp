#include "charts/zoom/axis_zoom.h"

#include "charts/axes/kv_date_time_axis.h"
#include "charts/series/kv_series.h"
#include "live/values/value_series.h"
#include "runtime/dates/date_converter.h"
#include "toolkit/charts/axes/linear_axis.h"
#include "toolkit/charts/series/stacked_series.h"

namespace sarvik {

namespace {

struct SeriesOnAxis {
  Ref<CartesianSeries> series;
  Ref<Axis> axis;  // its own or its set's
};

std::vector<SeriesOnAxis> seriesOnAxes(const CartesianChart& chart, Dimension dimension) {
  std::vector<SeriesOnAxis> found;
  for (const Ref<Series>& each : chart.allSeries()) {
    auto* series = dynamic_cast<CartesianSeries*>(each.get());
    Axis* axis = nullptr;
    for (const CartesianSeries* holder = series; holder && !axis; holder = holder->stacker())
      axis = dimension == Dimension::Horizontal ? holder->horizontalAxis() : holder->verticalAxis();
    if (axis) found.push_back({series, axis});
  }
  return found;
}

bool isZoomable(const CartesianChart& chart, const Axis& axis) {
  if (axis.isA(LinearAxis::staticClass())) return true;
  return axis.isA(DateTimeAxis::staticClass()) && !chart.isA(ColumnChart::staticClass()) &&
         !chart.isA(BarChart::staticClass());
}

bool showsRealDates(const Axis& axis) {
  const auto* folding = dynamic_cast<const KvDateTimeAxis*>(&axis);
  return axis.isA(DateTimeAxis::staticClass()) && !(folding && folding->isComparing());
}

}  // namespace

bool AxisZoom::isPossible(const CartesianChart& chart, Dimension dimension) {
  if (const auto* switches = dynamic_cast<const IZoomSwitches*>(&chart))
    if (!(dimension == Dimension::Horizontal ? switches->enableHorizontalZoom()
                                             : switches->enableVerticalZoom()))
      return false;
  const std::vector<SeriesOnAxis> all = seriesOnAxes(chart, dimension);
  return !all.empty() &&
         std::ranges::all_of(all, [&](const SeriesOnAxis& each) { return isZoomable(chart, *each.axis); });
}

void AxisZoom::narrow(const CartesianChart& chart, Dimension dimension, QPointF from, QPointF to) {
  const bool isHorizontal = dimension == Dimension::Horizontal;
  std::vector<Ref<NumericAxis>> narrowed;
  for (const auto& [series, any] : seriesOnAxes(chart, dimension)) {
    if (!isZoomable(chart, *any)) continue;
    const Ref<NumericAxis> axis = static_cast<NumericAxis*>(any.get());
    if (std::ranges::count(narrowed, axis) == 0) {
      const QPointF first = series->localToData(series->globalToLocal(chart.localToGlobal(from)));
      const QPointF second = series->localToData(series->globalToLocal(chart.localToGlobal(to)));
      const double one = isHorizontal ? first.x() : first.y(), other = isHorizontal ? second.x() : second.y();
      if (!std::isfinite(one - other) || one == other) continue;
      setBounds(*axis, std::min(one, other), std::max(one, other));
      narrowed.push_back(axis);
    }
    if (SarvikValueSeries* history = historyOf(*series); history && isHorizontal && showsRealDates(*axis))
      reload(*history, *axis);
  }
}

void AxisZoom::setBounds(NumericAxis& axis, double minimum, double maximum) {
  if (std::ranges::none_of(bounds_, [&](const Bounds& each) { return each.axis.get() == &axis; }))
    bounds_.push_back({&axis, axis.assignedMinimum(), axis.assignedMaximum(), axis.autoAdjust()});
  if (!axis.isA(DateTimeAxis::staticClass())) axis.setAutoAdjust(true);
  axis.setMinimum(minimum);
  axis.setMaximum(maximum);
}

void AxisZoom::reload(SarvikValueSeries& history, const NumericAxis& time) {
  if (std::ranges::none_of(periods_, [&](const Period& each) { return each.history.get() == &history; }))
    periods_.push_back({&history, history.dateRange()});
  history.setDateRange(SarvikDateConverter::toRazorudTime({time.minimum()}) + u';' +
                       SarvikDateConverter::toRazorudTime({time.maximum()}));
  history.reloadSeries();
}

void AxisZoom::reset() {
  for (const Bounds& before : std::exchange(bounds_, {})) {
    const Ref<NumericAxis> axis = before.axis.get();
    if (!axis) continue;
    axis->setAutoAdjust(before.autoAdjust);
    axis->setMinimum(before.minimum);
    axis->setMaximum(before.maximum);
  }
  for (const Period& before : std::exchange(periods_, {})) {
    const Ref<SarvikValueSeries> history = before.history.get();
    if (!history) continue;
    history->setDateRange(before.dateRange);
    history->reloadSeries();
  }
}

}  // namespace sarvik
