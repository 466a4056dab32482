/*
 * Draws a series around the centre of a radar chart, as a closed line or as wedges, and finds the
 * sample at a point. Both shapes rest on placeOf(), which asks the chart for the angle of a
 * sample's key and the value axis for its distance from the centre. Drawing and searching take
 * their samples from outstandingPositions() with the same limit, so a sample thinned out of the
 * drawing is not found either. Wedges bring their own outline and distance, while the search
 * itself is shared.
 */
#include "toolkit/charts/radar/radar_series.h"

#include "core/class_info.h"
#include "toolkit/charts/radar/radar_chart.h"
#include "toolkit/charts/renderers/path_renderers.h"
#include "toolkit/charts/renderers/series_colors.h"

namespace sarvik {

KV_REGISTER(RadarSeries, CartesianSeries, "varnix.charts.radar")
    .element("varnix", "RadarSeries")
    .property("dataField", &RadarSeries::yField, &RadarSeries::setYField)
    .transient()
    .style("areaFill", StyleType::Object)
    .style("lineStroke", StyleType::Object)
    .style("radius", StyleType::Number, 3);
KV_REGISTER(RadarLineSeries, RadarSeries, "varnix.charts.radar").element("varnix", "RadarLineSeries");
KV_REGISTER(RadarColumnSeries, RadarSeries, "varnix.charts.radar").element("varnix", "RadarColumnSeries");

DataExtent RadarSeries::extent(Dimension dimension) {
  DataExtent extent = CartesianSeries::extent(dimension);
  // The base class decides on zero and slots by the way of stacking; here the dimension alone
  // decides.
  extent.needsZero = dimension == Dimension::Vertical;
  extent.needsSlots = dimension == Dimension::Horizontal;  // or the last sample lies on the first
  return extent;
}

uint32_t RadarSeries::mainColor() const {
  if (stacks() == Stacks::AsColumns) return Series::mainColor();
  return colorOf(stroke("lineStroke"_n), Series::mainColor());
}

Ref<Component> RadarSeries::createLegendMarker() {
  return createRenderer(LineRenderer::staticClass(), *this);
}

QPointF RadarSeries::placeOf(size_t position, double number, double aside) {
  const auto* radar = dynamic_cast<RadarChart*>(chart());
  if (!radar || !hasAxes()) return {unset, unset};
  // One key step as a share of the full turn, held to a third: two categories half a turn apart
  // get a breadth of 1/3, not 1/2.
  const double slot = std::min(radar->turnOf(keyAxis(), 1) - radar->turnOf(keyAxis(), 0), 1.0 / 3);
  const double breadth =
      dynamic_cast<CategoryAxis*>(&keyAxis()) || !radar->angularAxis() ? slot : keyAxis().slotWidth();
  return radar->pointAt(radar->turnOf(keyAxis(), plotted().keys()[position]) + (offset() + aside) * breadth,
                        valueAxis().positionOf(number));
}

QPointF RadarSeries::pointAt(size_t position) {
  return placeOf(position, plotted().tops()[position], 0);
}

std::vector<Ref<HitData>> RadarSeries::findDataPoints(double x, double y, double sensitivity) {
  double nearest = markerRadius() + sensitivity;
  int found = -1;
  for (const size_t position : interactive() ? outstandingPositions(mostPoints) : std::vector<size_t>()) {
    const double distance = distanceTo(position, {x, y});
    // Written so that a NaN distance fails too. `nearest` shrinks with each hit, so the closest
    // sample wins, and of equally close ones the later.
    if (!(distance <= nearest)) continue;
    nearest = distance;
    found = int(position);
  }
  const Ref<ChartItem> item = itemAt(found);
  if (!item) return {};
  return {hitOn(item, nearest)};
}

double RadarSeries::distanceTo(size_t position, QPointF point) {
  return QLineF(pointAt(position), point).length();
}

void RadarSeries::draw() {
  constexpr size_t mostMarkers = 50;
  std::vector<QPointF> corners;
  for (const size_t position : outstandingPositions(mostPoints)) corners.push_back(pointAt(position));
  // A sample without a place drops out and its neighbours are joined directly. This comes before
  // the check for emptiness, which guards front().
  std::erase_if(corners, [](QPointF corner) { return std::isnan(corner.x() + corner.y()); });
  if (corners.empty()) return;
  corners.push_back(corners.front());
  const QRectF area(QPointF(), ownSize());
  if (const Ref<IStroke> line = stroke("lineStroke"_n)) line->apply(drawing(), area);
  if (const Ref<IFill> ground = fill("areaFill"_n)) ground->begin(drawing(), area);
  drawing().polyline(corners);
  drawing().noLine();
  // The closing corner still counts here, so markers appear for up to 49 samples. It is then taken
  // off, or the first marker would be drawn twice.
  const double radius = corners.size() <= mostMarkers ? markerRadius() : 0;
  corners.pop_back();
  for (const QPointF& corner : corners) {
    drawing().beginFill(mainColor());
    if (radius > 0) drawing().circle(corner.x(), corner.y(), radius);
  }
}

Ref<Component> RadarColumnSeries::createLegendMarker() {
  return Series::createLegendMarker();
}

QPolygonF RadarColumnSeries::outlineAt(size_t position) {
  constexpr int pieces = 8;
  QPolygonF outline;
  for (int i = 0; i <= pieces; ++i) {
    // Tops are appended and bottoms prepended, which gives one ring of 18 points. With a
    // slotWidth() of 0.8, `aside` runs from -0.4 to 0.4 in steps of 0.1.
    const double aside = (double(i) / pieces - 0.5) * slotWidth();
    outline.append(placeOf(position, plotted().tops()[position], aside));
    outline.prepend(placeOf(position, bottomAt(position), aside));
  }
  return outline;
}

double RadarColumnSeries::distanceTo(size_t position, QPointF point) {
  // Inside the wedge the distance is 0; outside, it is measured to the middle of the outer edge.
  return outlineAt(position).containsPoint(point, Qt::OddEvenFill) ? 0
                                                                   : RadarSeries::distanceTo(position, point);
}

void RadarColumnSeries::draw() {
  const Ref<IFill> ground = fill("fill"_n);
  const QRectF area(QPointF(), ownSize());
  if (const Ref<IStroke> line = stroke("stroke"_n)) line->apply(drawing(), area);
  for (const size_t position : outstandingPositions(mostPoints)) {
    QPolygonF outline = outlineAt(position);
    outline.append(outline.first());
    if (ground) ground->begin(drawing(), area);
    drawing().polyline({outline.begin(), outline.end()});
    drawing().endFill();
  }
}

}  // namespace sarvik
