/*
 * Supplies a cartesian chart with its axes, hands the chart's data to its series, and fits the
 * axes to what is shown. A change of series or of stacking only marks the stacks as stale.
 * fitAxes() then restacks if needed before it fits an axis, because stacking changes where items
 * end and so the range to be covered.
 */
#include "toolkit/charts/cartesian/axis_chart.h"

#include "core/class_info.h"
#include "toolkit/charts/axes/category_axis.h"
#include "toolkit/charts/axes/linear_axis.h"
#include "toolkit/charts/cartesian/axis_renderer.h"
#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

KV_REGISTER(AxisChart, ChartBase, "mx.charts.chartClasses").abstract();

void AxisChart::setHorizontalAxis(Axis* axis) {
  const Ref<Axis> old = std::exchange(horizontalAxis_, axis);
  if (old == axis) return;
  // The series are updated before the change is announced, so a listener finds the chart already
  // using the new axis.
  updateSeries();
  announce(axisProperty(Dimension::Horizontal), old, axis);
}

void AxisChart::setVerticalAxis(Axis* axis) {
  const Ref<Axis> old = std::exchange(verticalAxis_, axis);
  if (old == axis) return;
  updateSeries();
  announce(axisProperty(Dimension::Vertical), old, axis);
}

Name AxisChart::axisProperty(Dimension dimension) const {
  return dimension == Dimension::Horizontal ? "horizontalAxis"_n : "verticalAxis"_n;
}

Axis& AxisChart::defaultAxis(Dimension dimension) {
  if (dimension == Dimension::Horizontal && horizontalAxis_) return *horizontalAxis_;
  if (dimension == Dimension::Vertical && verticalAxis_) return *verticalAxis_;
  // Made at first need and then kept, so that repeated calls give the same axis while none is
  // assigned.
  Ref<Axis>& standard = standardAxes_[size_t(dimension)];
  if (!standard) standard = make<LinearAxis>();
  return *standard;
}

Axis& AxisChart::mainAxis(Dimension dimension) {
  Axis& assigned = defaultAxis(dimension);
  Axis* first = nullptr;
  for (const Ref<Series>& series : allSeries())
    if (auto* placed = dynamic_cast<CartesianSeries*>(series.get())) {
      Axis* axis = placed->dataTransform()->getAxis(dimension);
      // An assigned axis counts as soon as one series uses it: with A assigned and series on B and
      // A, the answer is A. With series on B and C it is B, the first found. Without such series
      // it is the assigned one.
      if (axis == &assigned) return assigned;
      if (!first) first = axis;
    }
  return first ? *first : assigned;
}

void AxisChart::applySeriesSet(const std::vector<Ref<Series>>& series) {
  for (const Ref<Axis>& axis : {horizontalAxis_, verticalAxis_})
    if (auto* categories = dynamic_cast<CategoryAxis*>(axis.get())) categories->setChartData(chartData());
  for (const Ref<Series>& one : series) one->join(chartData());
  for (const Ref<Series>& one : allSeries())
    if (auto* placed = dynamic_cast<CartesianSeries*>(one.get())) placed->extentChanged();
  // Marked before the base class goes on, so that any fitting from there on stacks the new set.
  stackingIsStale_ = true;
  ChartBase::applySeriesSet(series);
}

void AxisChart::customizeSeries(Series& series, int) {
  if (auto* placed = dynamic_cast<CartesianSeries*>(&series))
    placed->setSlot(slotOf(series, shownSeries(), type_, {}));
}

void AxisChart::invalidateStacking() {
  stackingIsStale_ = true;
  invalidateDisplay();
}

void AxisChart::validateStacking() {
  // The flag is cleared before stacking, so an invalidation made meanwhile is not lost. The copy
  // keeps the list steady while stack() works on it.
  if (std::exchange(stackingIsStale_, false)) stack(std::vector(shownSeries()), type_);
}

void AxisChart::fitAxes(const std::vector<Ref<AxisRenderer>>& renderers, QSizeF lengths) {
  validateStacking();
  std::vector<Ref<Axis>> fitted;
  const auto fit = [&](const Ref<Axis>& axis, bool vertical, const TextFormat& format) {
    // An axis shared by several series is fitted once, and the first call decides its format and
    // direction. Renderers therefore come first, so that their label format wins over the chart's
    // own.
    if (!axis || timesIn(fitted, axis.get()) > 0) return;
    fitted.push_back(axis);
    axis->fit(*this, {vertical ? lengths.height() : lengths.width(), vertical, format});
  };
  for (const Ref<AxisRenderer>& renderer : renderers)
    fit(renderer->axis(), renderer->vertical(), renderer->labelFormat());
  const TextFormat format = TextFormat::of(*this);
  // Reaches axes that no renderer shows. Every dimension but the horizontal one, the radius
  // included, is fitted to the height.
  for (const Ref<Series>& series : allSeries())
    if (auto* placed = dynamic_cast<CartesianSeries*>(series.get()))
      for (Dimension dimension : {Dimension::Horizontal, Dimension::Vertical, Dimension::Radius})
        fit(placed->dataTransform()->getAxis(dimension), dimension != Dimension::Horizontal, format);
}

}  // namespace sarvik
