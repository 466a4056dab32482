/*
 * Settles which axis a series gets on a chart that shows just its own two. A fitting axis is
 * shared, an unfitting one is replaced while no other series relies on it, and else the base class
 * decides. Removing a series leaves the chart's axis in place for the next one.
 */
#include "charts/binders/kinds/two_axes_chart_binder.h"

#include "charts/binders/bound_series.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "toolkit/charts/axes/linear_axis.h"
#include "toolkit/charts/axes/log_axis.h"
#include "toolkit/charts/radar/radar_chart.h"

namespace sarvik {

KV_REGISTER(TwoAxesChartBinder, CartesianChartBinder, "com.tolvane.sarvik.components.chartHelpers");

// Where a linear axis is wanted, a logarithmic one will do too, so a chart switched to a
// logarithmic scale keeps its axis.
static bool servesAs(const Axis* axis, const ClassInfo& wanted) {
  return axis &&
         (axis->isA(wanted) || (wanted.isA(LinearAxis::staticClass()) &&
                                (axis->isA(LinearAxis::staticClass()) || axis->isA(LogAxis::staticClass()))));
}

Ref<Axis> TwoAxesChartBinder::checkCreateAxis(CartesianSeries& series, Dimension dimension,
                                              const AxisWish& wish) {
  Ref<Axis> axis = dimension == Dimension::Vertical ? chart()->verticalAxis() : chart()->horizontalAxis();
  // Free means that the other series all hold an axis of their own in this dimension, or that
  // there are none. One that holds none relies on the chart's axis, which then must not be
  // replaced.
  const bool isFree = std::ranges::none_of(cartesianSeriesOf(*chart()), [&](const auto& other) {
    return other != &series && !heldAxis(*other, dimension);
  });
  if (servesAs(axis, wish.type)) {
    if (isFree && axis->title().isEmpty()) axis->setTitle(titleFor(wish.id));
    return axis;
  }
  if (!isFree) return CartesianChartBinder::checkCreateAxis(series, dimension, wish);
  axis = createAxis(wish);
  assignAxis(dimension, *axis);
  return axis;
}

void TwoAxesChartBinder::assignAxis(Dimension dimension, Axis& axis) {
  // On a radar the vertical dimension is the radial axis.
  auto* radar = dynamic_cast<RadarChart*>(chart());
  if (dimension == Dimension::Horizontal)
    chart()->setHorizontalAxis(&axis);
  else if (radar)
    radar->setRadialAxis(&axis);
  else
    chart()->setVerticalAxis(&axis);
}

void TwoAxesChartBinder::checkRemoveAxis(CartesianSeries& series, Dimension dimension) {
  KVMLBindingUtils::unbindProperty(&series, axisProperty(dimension));
  pruneCategories(shownAxis(*chart(), series, dimension));
}

}  // namespace sarvik
