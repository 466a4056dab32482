/*
 * Zooms the axes of a Cartesian chart to the span between two points and can undo it. narrow
 * converts the points to data of the series, sets the bounds of their axes and reloads histories
 * for the period now shown. What stood before the first change is kept in bounds_ and periods_,
 * until reset puts it back or forget drops it. All living zooms share one list, through which they
 * find periods that another of them has changed.
 */
#include "charts/zoom/axis_zoom.h"

#include "charts/axes/kv_date_time_axis.h"
#include "charts/series/kv_series.h"
#include "dashboard/documents/passing_changes.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "runtime/dates/date_converter.h"
#include "runtime/objects/list_items.h"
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
    // Climbs from the series through its stackers until one has an axis in this dimension. Series
    // for which none is found are left out.
    for (const CartesianSeries* holder = series; holder && !axis; holder = holder->stacker())
      axis = dimension == Dimension::Horizontal ? holder->horizontalAxis() : holder->verticalAxis();
    if (axis) found.push_back({series, axis});
  }
  return found;
}

// A date axis counts only outside column and bar charts, so a column chart over dates can be
// zoomed along its linear axis but not along its dates.
bool isZoomable(const CartesianChart& chart, const Axis& axis) {
  if (axis.isA(LinearAxis::staticClass())) return true;
  return axis.isA(DateTimeAxis::staticClass()) && !chart.isA(ColumnChart::staticClass()) &&
         !chart.isA(BarChart::staticClass());
}

// A comparing KvDateTimeAxis does not count, so narrow sets its bounds without reloading
// histories.
bool showsRealDates(const Axis& axis) {
  const auto* folding = dynamic_cast<const KvDateTimeAxis*>(&axis);
  return axis.isA(DateTimeAxis::staticClass()) && !(folding && folding->isComparing());
}

// When what stands there on the axis happened. A history may show the clock of its server.
Date instantAt(const SarvikValueSeries& history, double place) {
  const Ref<ObservableList> samples = history.useServerTime() ? history.series() : nullptr;
  const SarvikTimeValuePair* nearest = nullptr;
  for (int i = 0; i < itemCount(samples); ++i) {
    const auto* sample = samples->getItemAt(i).as<SarvikTimeValuePair>();
    // Picks the last sample at or before the place, or the first one if the place lies before them
    // all. This relies on samples in ascending order of time.
    if (sample && (!nearest || sample->timestamp().time <= place)) nearest = sample;
  }
  if (!nearest) return {place};
  // The distance from the sample is carried over to the local clock: place 5000, with a sample at
  // server time 4000 and local time 1000, gives 2000.
  return {place - nearest->serverTimeStamp().time + nearest->localTimeStamp().time};
}

std::vector<AxisZoom*>& allZooms() {
  // Allocated once and never destroyed, so a zoom that dies while the program ends can still take
  // itself out.
  static auto& zooms = *new std::vector<AxisZoom*>;
  return zooms;
}

}  // namespace

// The owner is held by reference and must outlive the zoom; notes of passing changes are made and
// dropped under it.
AxisZoom::AxisZoom(Object& owner) : owner_(owner) {
  allZooms().push_back(this);
}

AxisZoom::~AxisZoom() {
  std::erase(allZooms(), this);
}

bool AxisZoom::isPossible(const CartesianChart& chart, Dimension dimension) {
  if (const auto* switches = dynamic_cast<const IZoomSwitches*>(&chart))
    if (!(dimension == Dimension::Horizontal ? switches->enableHorizontalZoom()
                                             : switches->enableVerticalZoom()))
      return false;
  const std::vector<SeriesOnAxis> all = seriesOnAxes(chart, dimension);
  // all_of holds for an empty list, so a chart without series on axes has to be ruled out
  // separately. A single axis that is not zoomable rules out the whole dimension.
  return !all.empty() &&
         std::ranges::all_of(all, [&](const SeriesOnAxis& each) { return isZoomable(chart, *each.axis); });
}

void AxisZoom::narrow(const CartesianChart& chart, Dimension dimension, QPointF from, QPointF to) {
  const bool isHorizontal = dimension == Dimension::Horizontal;
  std::vector<Ref<NumericAxis>> narrowed;
  for (const auto& [series, any] : seriesOnAxes(chart, dimension)) {
    if (!isZoomable(chart, *any)) continue;
    // The cast relies on isZoomable, which lets only linear and date axes through.
    const Ref<NumericAxis> axis = static_cast<NumericAxis*>(any.get());
    // A shared axis is set once per call. After its bounds have changed, the same two points would
    // convert to other data.
    if (std::ranges::count(narrowed, axis) == 0) {
      const QPointF first = series->localToData(series->globalToLocal(chart.localToGlobal(from)));
      const QPointF second = series->localToData(series->globalToLocal(chart.localToGlobal(to)));
      const double one = isHorizontal ? first.x() : first.y(), other = isHorizontal ? second.x() : second.y();
      // A series that gives no finite span, or an empty one, is skipped along with its history.
      // The axis is not marked as narrowed, so a later series on it may still succeed.
      if (!std::isfinite(one - other) || one == other) continue;
      setBounds(*axis, std::min(one, other), std::max(one, other));
      narrowed.push_back(axis);
    }
    // Done for each history on a shared axis, and after the bounds are set, because reload reads
    // the period from the axis.
    if (SarvikValueSeries* history = historyOf(*series); history && isHorizontal && showsRealDates(*axis))
      reload(*history, *axis);
  }
}

AxisZoom::Bounds AxisZoom::Bounds::of(NumericAxis& axis) {
  return {&axis, axis.assignedMinimum(), axis.assignedMaximum(), axis.autoAdjust()};
}

void AxisZoom::Bounds::apply() const {
  // An axis that is gone by now is passed over; the reference keeps it alive during the setters.
  const Ref<NumericAxis> held = axis.get();
  if (!held) return;
  held->setAutoAdjust(autoAdjust);
  held->setMinimum(minimum);
  held->setMaximum(maximum);
}

void AxisZoom::setBounds(NumericAxis& axis, double minimum, double maximum) {
  // Only the first step stores the bounds: after 0 to 100 is narrowed to 20 to 60 and then to 30
  // to 40, reset returns to 0 to 100.
  if (std::ranges::none_of(bounds_, [&](const Bounds& each) { return each.axis.get() == &axis; }))
    bounds_.push_back(Bounds::of(axis));
  for (const Name each : {"autoAdjust"_n, "minimum"_n, "maximum"_n}) PassingChanges::note(axis, each, owner_);
  if (!axis.isA(DateTimeAxis::staticClass())) axis.setAutoAdjust(true);
  axis.setMinimum(minimum);
  axis.setMaximum(maximum);
}

void AxisZoom::reload(SarvikValueSeries& history, const NumericAxis& time) {
  const QString range = SarvikDateConverter::toRazorudTime(instantAt(history, time.minimum())) + u';' +
                        SarvikDateConverter::toRazorudTime(instantAt(history, time.maximum()));
  auto period = std::ranges::find(periods_, &history, [](const Period& each) { return each.history.get(); });
  // The range from before zooming is stored on the first reload; later ones only renew `zoomed`.
  if (period == periods_.end()) period = periods_.insert(period, {&history, rangeBeforeZooming(history), {}});
  PassingChanges::note(history, "dateRange"_n, owner_);
  history.setDateRange(range);
  // Read back from the history, since isOvertaken and reset compare it with what the history
  // reports.
  period->zoomed = history.dateRange();
  history.reloadSeries();
}

// Another chart of the same history may be zoomed already.
QString AxisZoom::rangeBeforeZooming(const SarvikValueSeries& history) {
  // If another zoom took the history from range A to B, this one stores A. Storing B would make
  // its reset return to a zoomed period.
  for (const AxisZoom* zoom : allZooms())
    for (const Period& each : zoom->periods_)
      if (each.history.get() == &history && each.zoomed == history.dateRange()) return each.dateRange;
  return history.dateRange();
}

std::vector<Ref<SarvikValueSeries>> AxisZoom::histories() const {
  std::vector<Ref<SarvikValueSeries>> all;
  for (const Period& each : periods_)
    if (each.history) all.emplace_back(each.history.get());
  return all;
}

bool AxisZoom::isOvertaken() const {
  // A range other than the one zoomed to was set by someone else since then. Histories that are
  // gone do not count.
  return std::ranges::any_of(
      periods_, [](const Period& each) { return each.history && each.history->dateRange() != each.zoomed; });
}

void AxisZoom::resetOvertaken() {
  // Walks a copy, so that a zoom joining the list during a reset does not invalidate the
  // iteration.
  for (AxisZoom* zoom : std::vector(allZooms()))
    if (zoom->isOvertaken()) zoom->reset();
}

// A period that was chosen since then stays.
void AxisZoom::reset() {
  // The lists are emptied before anything is put back, so a call that comes in during the setters
  // finds nothing to undo twice.
  for (const Bounds& before : std::exchange(bounds_, {})) before.apply();
  for (const Period& before : std::exchange(periods_, {})) {
    const Ref<SarvikValueSeries> history = before.history.get();
    if (!history || history->dateRange() != before.zoomed) continue;
    history->setDateRange(before.dateRange);
    history->reloadSeries();
  }
  PassingChanges::forget(owner_);
}

// Leaves axes and histories as they are now, so a later reset cannot return to the state before.
void AxisZoom::forget() {
  bounds_.clear();
  periods_.clear();
  PassingChanges::forget(owner_);
}

}  // namespace sarvik
