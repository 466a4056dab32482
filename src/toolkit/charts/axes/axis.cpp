/*
 * Holds what axes have in common: the mapping between numbers and positions, the extent of the
 * series on the axis, and the moment when bounds are found again. Changes only mark the axis stale
 * and ask its charts to redraw; the next fit() then calls update(), where a subclass reads
 * dataExtent() and ends with setSpan(). Series are reached through weakly held transforms, charts
 * through weak references too.
 */
#include "toolkit/charts/axes/axis.h"

#include "core/class_info.h"
#include "core/list_of.h"
#include "core/record.h"
#include "toolkit/charts/base/chart_base.h"
#include "toolkit/charts/series/cartesian_series.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(Axis, Object, "mx.charts.chartClasses")
    .member("labelFunction")
    .bindingOnly()
    .method("formatForScreen", &Axis::formatForScreen)
    .method("getLabels", &Axis::describeLabels)
    .method("getLabelEstimate", &Axis::describeLabelEstimate)
    .method("update", &Axis::update)
    .method("dataChanged", &Axis::dataChanged);

void DataExtent::add(const DataExtent& other) {
  minimum = std::min(minimum, other.minimum);
  maximum = std::max(maximum, other.maximum);
  // A finer line beside columns does not make them thin.
  if (needsSlots == other.needsSlots)
    spacing = std::min(spacing, other.spacing);
  else if (other.needsSlots)
    spacing = other.spacing;
  // The flags are merged last, since the choice of spacing above compares needsSlots as it was
  // before.
  margin = std::max(margin, other.margin);
  needsZero |= other.needsZero;
  needsSlots |= other.needsSlots;
}

// The inverse of positionOf(). On a logarithmic axis start_ and span_ are exponents: from 1 to
// 1000 they are 0 and 3, so position 1/3 gives 10.
double Axis::numberAt(double position) const {
  const double number = start_ + position * span_;
  return isLogarithmic_ ? std::pow(10, number) : number;
}

void Axis::setSpan(double from, double to, bool logarithmic) {
  // Must come first, because scaled() reads this flag for both bounds.
  isLogarithmic_ = logarithmic;
  start_ = scaled(from);
  span_ = scaled(to) - start_;
}

AxisLabelSet Axis::getLabelEstimate() {
  return getLabels(room_.length);
}

Ref<Object> Axis::describeLabels(double length) {
  constexpr double longest = 10'000;
  // The comparison is false for NaN as well, so a length that is no number becomes 1.
  const AxisLabelSet set = getLabels(length > 1 ? std::min(length, longest) : 1);
  const auto labels = make<List>();
  for (const AxisLabel& label : set.labels)
    labels->add(Record::of({{"position"_n, label.position}, {"text"_n, label.text}}));
  return Record::of(
      {{"labels"_n, labels}, {"ticks"_n, listOf(set.ticks)}, {"minorTicks"_n, listOf(set.minorTicks)}});
}

std::vector<Ref<DataTransform>> Axis::transforms() const {
  std::vector<Ref<DataTransform>> living;
  for (const WeakRef<DataTransform>& transform : transforms_)
    if (transform && transform->element()) living.emplace_back(transform.get());
  return living;
}

void Axis::dataChanged() {
  invalidateLabels();
  for (const Ref<DataTransform>& transform : transforms())
    if (const Ref<CartesianSeries> series = transform->element()) series->invalidateData();
}

void Axis::invalidateLabels() {
  isStale_ = true;
  for (const WeakRef<ChartBase>& chart : charts_)
    if (chart) chart->invalidateDisplay();
}

void Axis::fit(ChartBase& chart, const AxisRoom& room) {
  // Charts that are gone or off the stage lose their place, so the next one may move to the front
  // and decide the room from its next fit() on.
  std::erase_if(charts_, [&](ChartBase* other) { return other != &chart && (!other || !other->stage()); });
  if (std::ranges::none_of(charts_, [&](ChartBase* other) { return other == &chart; }))
    charts_.emplace_back(&chart);
  if (charts_.front().get() == &chart && std::exchange(room_, room) != room) isStale_ = true;
  // Cleared before update() runs, so an invalidation from within it stays pending for the next
  // fit().
  if (!std::exchange(isStale_, false)) return;

  // Keeps the axis alive while update() runs, which may call a label function.
  const Ref<Axis> self = this;
  const std::pair before(start_, span_);
  update();
  if (before == std::pair(start_, span_)) return;
  for (const WeakRef<ChartBase>& other : charts_)
    if (other && other.get() != &chart) other->invalidateDisplay();
}

DataExtent Axis::dataExtent() const {
  DataExtent extent;
  for (const Ref<DataTransform>& transform : transforms()) {
    const Ref<CartesianSeries> series = transform->element();
    if (!series || !series->visible() || !series->chart()) continue;
    // A series counts once for each dimension in which it uses this axis; without a visible series
    // on a chart the extent stays empty.
    for (Dimension dimension : {Dimension::Horizontal, Dimension::Vertical, Dimension::Radius})
      if (transform->getAxis(dimension) == this) extent.add(series->extent(dimension));
  }
  return extent;
}

QString Axis::labelText(const Value& value, const Value& previous, const QString& standard,
                        const Value& category) {
  const Ref<Function> function = labelFunction_;
  return function ? fromValue<QString>(function->invoke({value, previous, this, category})) : standard;
}

// Labels must come in ascending order of position. With a font size of 12 and labels 40 wide at 0
// and 0.5 of 100 pixels, the first ends at 20 and the second begins at 30: that is enough for the
// gap of 8 at air 0, but not for the 17 at air 0.3.
bool Axis::labelsFit(const std::vector<AxisLabel>& labels, double length, double air) const {
  const double gap = room_.isVertical ? 2 + air * 2 * room_.format.size : 8 + air * 2.5 * room_.format.size;
  double end = -std::numeric_limits<double>::infinity();
  for (const AxisLabel& label : labels) {
    const QSizeF size = measureText(label.text, room_.format);
    const double half = (room_.isVertical ? size.height() : std::max(size.width(), size.height())) / 2;
    if (label.position * length - half < end + gap) return false;
    end = label.position * length + half;
  }
  return true;
}

}  // namespace sarvik
