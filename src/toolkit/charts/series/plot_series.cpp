/*
 * Draws samples as separate markers, for bubbles with a radius taken from a third axis. Both
 * series leave the drawing to drawMarkers() and shape it by what they override. A bubble's size
 * passes from radiusField through the radius axis of the data transform to boundsAt(), so
 * resolveAxes() has to settle that axis along with the other two.
 */
#include "toolkit/charts/series/plot_series.h"

#include "core/class_info.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(PlotSeries, CartesianSeries, "mx.charts.series")
    .element("mx", "PlotSeries")
    .style("radius", StyleType::Number, 4);

KV_REGISTER(BubbleSeries, CartesianSeries, "mx.charts.series")
    .property("radiusAxis", &BubbleSeries::radiusAxis, &BubbleSeries::setRadiusAxis)
    .style("maxRadius", StyleType::Number, 50);

DataExtent PlotSeries::extent(Dimension dimension) {
  DataExtent extent = CartesianSeries::extent(dimension);
  // Leaves room for a whole marker at the edge, with one pixel to spare.
  extent.margin = markerRadius() + 1;
  return extent;
}

void PlotSeries::draw() {
  drawMarkers(true);
}

const ClassInfo* PlotSeries::standardItemRenderer() const {
  return &CircleItemRenderer::staticClass();
}

void BubbleSeries::setRadiusAxis(Axis* axis) {
  assign(radiusAxis_, axis, "radiusAxis"_n, [this] { resolveAxes(); });
}

void BubbleSeries::resolveAxes() {
  CartesianSeries::resolveAxes();
  resolveAxis(Dimension::Radius, radiusAxis_);
}

DataFields BubbleSeries::fields() const {
  DataFields fields = CartesianSeries::fields();
  fields.radius = radiusField_;
  fields.radiusAxis = dataTransform()->getAxis(Dimension::Radius);
  return fields;
}

DataExtent BubbleSeries::extent(Dimension dimension) {
  DataExtent extent = CartesianSeries::extent(dimension);
  // Without zero in its range, the radius axis could place the smallest value at 0 and shrink it
  // to a dot.
  extent.needsZero = dimension == Dimension::Radius;
  extent.margin = extent.needsZero ? 0 : markerRadius();
  return extent;
}

double BubbleSeries::markerRadius() const {
  return std::clamp(lengthOrZero(number("maxRadius"_n)), 0.0, 1000.0);
}

// One without a size is a dot.
QRectF BubbleSeries::boundsAt(size_t position) {
  constexpr double least = 2;
  const Axis* axis = dataTransform()->getAxis(Dimension::Radius);
  const NumberColumn& radii = plotted().radii();
  // With a maxRadius of 50, a position of 0.5 gives a radius of 25 and so a square of 50. Without
  // an axis or a radius the share is 0 and the least radius applies.
  const double share =
      axis && position < radii.size() ? lengthOrZero(axis->positionOf(radii[position]), 1) : 0;
  const double radius = std::max(share * markerRadius(), least);
  return {pointAt(position) - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius)};
}

// In the colour of its position, bubbles let those behind them be seen.
Value BubbleSeries::getStyle(Name name) const {
  const Value value = CartesianSeries::getStyle(name);
  // A fill that ChartElement already finds, or one that is no SolidColor, is returned as it is;
  // only a plain default colour turns translucent.
  if (name != "fill"_n || !ChartElement::getStyle(name).isUndefined() || !value.as<SolidColor>())
    return value;
  return make<SolidColor>(value.as<SolidColor>()->color(), 0.65);
}

void BubbleSeries::draw() {
  drawMarkers(true);
}

const ClassInfo* BubbleSeries::standardItemRenderer() const {
  return &CircleItemRenderer::staticClass();
}

}  // namespace sarvik
