/*
 * Draws a needle along the positive x axis as a five-cornered outline. Setters run
 * absoluteChanged() or percentChanged(), which settle which measure of a pair counts and
 * invalidate the shape; drawShape() then prefers the absolute number.
 */
#include "gauges/needles/needle_renderer.h"

#include "core/class_info.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(NeedleRenderer, CircularValueRenderer, "com.tolvane.sarvik.components.gauges.multiple.renderers")
    .style("fill", StyleType::Object, 0xFF0000u);

// `percent` refers to the member itself, so clearing it runs no setter and no second handler. An
// absolute measure set to NaN leaves the percentage alone.
void NeedleRenderer::absoluteChanged(double absolute, double& percent) {
  if (!std::isnan(absolute)) percent = unset;
  invalidateShape();
}

// Only the pair that was just written can hold two numbers.
void NeedleRenderer::percentChanged() {
  if (!std::isnan(percentThickness_)) thickness_ = unset;
  if (!std::isnan(percentPointThickness_)) pointThickness_ = unset;
  if (!std::isnan(percentBaseRadius_)) baseRadius_ = unset;
  if (!std::isnan(percentPointRadius_)) pointRadius_ = unset;
  invalidateShape();
}

void NeedleRenderer::drawShape(Drawing& drawing, double radius) {
  const auto measureOf = [](double absolute, double percent, double whole) {
    return lengthOrZero(std::isnan(absolute) ? percent * whole / 100 : absolute);
  };
  const double thickness = measureOf(thickness_, percentThickness_, radius);
  // Needs the thickness from the line above. With the defaults and a radius of 100, both
  // thicknesses are 5, the base is 0 and the point begins at 95.
  const double pointThickness = measureOf(pointThickness_, percentPointThickness_, thickness);
  const double base = measureOf(baseRadius_, percentBaseRadius_, radius);
  const double point = measureOf(pointRadius_, percentPointRadius_, radius);
  QPainterPath outline;
  outline.addPolygon(QPolygonF({{base, -thickness / 2},
                                {point, -pointThickness / 2},
                                {radius, 0},
                                {point, pointThickness / 2},
                                {base, thickness / 2}}));
  drawOutline(drawing, outline, {0, -thickness / 2, radius, thickness});
}

}  // namespace sarvik
