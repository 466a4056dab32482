/*
 * Draws samples as a path, with optional markers. draw() takes the points from findRuns(), which
 * splits them at gaps, lets animate() move them during a data effect and passes them to the path
 * renderer. Sorted data is thinned on the way, in stretches one pixel wide that addPoints()
 * reduces to a few points; unsorted data goes in sample by sample. Lines and areas add their
 * renderer class and the source of their main colour, and areas may also carry minimums, the
 * points of their lower edge.
 */
#include "toolkit/charts/series/line_series.h"

#include "core/class_info.h"
#include "toolkit/charts/axes/date_time_axis.h"
#include "toolkit/charts/renderers/series_colors.h"

namespace sarvik {

// With a radius of 0, lines and areas show no markers until a style sets one.
KV_REGISTER(PathSeries, CartesianSeries, "mx.charts.series")
    .style("form", StyleType::Text, "segment")
    .style("radius", StyleType::Number, 0);

KV_REGISTER(LineSeries, PathSeries, "mx.charts.series")
    .element("mx", "LineSeries")
    .style("lineStroke", StyleType::Object)
    .style("lineSegmentRenderer", StyleType::Class);

KV_REGISTER(AreaSeries, PathSeries, "mx.charts.series")
    .element("mx", "AreaSeries")
    .style("areaFill", StyleType::Object)
    .style("areaStroke", StyleType::Object)
    .style("areaRenderer", StyleType::Class);

DataFields PathSeries::fields() const {
  DataFields fields = CartesianSeries::fields();
  fields.sorted = sortOnXField_;
  return fields;
}

// Dates are not rounded, so the first and the last marker would be cut.
DataExtent PathSeries::extent(Dimension dimension) {
  DataExtent extent = CartesianSeries::extent(dimension);
  if (dynamic_cast<DateTimeAxis*>(dataTransform()->getAxis(dimension))) extent.margin = markerRadius();
  return extent;
}

const ClassInfo* PathSeries::standardItemRenderer() const {
  return &CircleItemRenderer::staticClass();
}

Ref<Component> PathSeries::createLegendMarker() {
  return createRenderer(pathRendererStyle(), *this);
}

// The first, the lowest, the highest and the last: all that a column of pixels can show.
void PathSeries::addPoints(std::vector<QPointF>& points, const NumberColumn& numbers, IndexRange stretch) {
  // The extremes are ordered by the trend: values 5, 9, 1, 6 end higher than they began, so the
  // path runs 5, 1, 9, 6. Extremes equal to an end are left out. A missing number adds no point,
  // while one that the axis cannot place goes to the bottom edge.
  const KeyColumn& keys = plotted().keys();
  const auto add = [&](double x, double number) {
    if (std::isnan(number)) return;
    const double y = pixelOf(Dimension::Vertical, number);
    points.emplace_back(x, std::isnan(y) ? height() : y);
  };
  const double left = pixelOf(Dimension::Horizontal, keys[stretch.begin]), first = numbers[stretch.begin];
  add(left, first);
  if (stretch.size() == 1) return;
  const double right = pixelOf(Dimension::Horizontal, keys[stretch.end - 1]), last = numbers[stretch.end - 1];
  if (const auto extremes = numbers.extremes(stretch); stretch.size() > 2 && !extremes.isEmpty())
    for (const double number : first <= last ? std::array{extremes.lowest, extremes.highest}
                                             : std::array{extremes.highest, extremes.lowest})
      if (number != first && number != last) add((left + right) / 2, number);
  add(right, last);
}

// Both loops below step one sample out of the view, and with interpolation go on past missing
// values: if the view begins at 10 and 9 and 8 are missing, the path starts at 7.
std::vector<PathRun> PathSeries::findRuns() {
  const PlottedData& data = plotted();
  const NumberColumn& tops = data.tops();
  // With the samples beside the view that lines lead to.
  IndexRange range = between(0, width());
  while (range.begin > 0 && std::isnan(tops[--range.begin]) && interpolateValues_) continue;
  while (range.end < data.size() && std::isnan(tops[range.end++]) && interpolateValues_) continue;

  std::vector<IndexRange> parts;
  // Merging by pixel needs keys in order, so here single samples are taken at even steps: 10000 in
  // range give a step of 3.
  constexpr size_t mostUnsorted = 4000;
  if (data.isSorted())
    parts = stretches(range, pixelSize());
  else
    for (size_t i = range.begin; i < range.end; i += range.size() / mostUnsorted + 1)
      parts.push_back({i, i + 1});

  std::vector<PathRun> runs(1);
  // No run is added while the last one is empty, so several missing values in a row make a single
  // gap.
  const auto endRun = [&] {
    if (!interpolateValues_ && !runs.back().points.empty()) runs.emplace_back();
  };
  const bool hasMinimums = stacks() == Stacks::AsAreas && data.bottoms().size() == data.size();
  for (const IndexRange& part : parts) {
    // Only a missing value at either end of a stretch breaks the path; one in the middle shares
    // its pixel with others and shows no gap.
    if (std::isnan(tops[part.begin])) endRun();
    addPoints(runs.back().points, tops, part);
    if (hasMinimums && !runs.back().points.empty()) addPoints(runs.back().minimums, data.bottoms(), part);
    if (std::isnan(tops[part.end - 1])) endRun();
  }
  if (runs.back().points.empty()) runs.pop_back();
  return runs;
}

void PathSeries::animate(std::vector<PathRun>& runs, double baseLine) {
  if (!getStyle("showDataEffect"_n).isObject() && !getStyle("hideDataEffect"_n).isObject()) return;
  std::vector<QRectF> places;
  for (const PathRun& run : runs)
    for (const QPointF& point : run.points) places.emplace_back(point, point);
  const size_t count = places.size();
  places =
      motion_.step(std::move(places), [&](const QRectF& place) { return QRectF(place.x(), baseLine, 0, 0); });
  if (!motion_.isRunning()) return;
  // The runs no longer match the places, so a single run of the same size replaces them, without
  // minimums. The loop below takes one place for each point and would otherwise run past the end
  // or stop short.
  if (places.size() != count) {  // the old ones are going
    runs.assign(places.empty() ? 0 : 1, {std::vector<QPointF>(places.size()), {}});
  }
  auto place = places.begin();
  for (PathRun& run : runs)
    for (QPointF& point : run.points) point = (place++)->topLeft();
}

void PathSeries::draw() {
  // The renderer is made anew only when the style changes. If that yields no PathRenderer,
  // renderer_ is null and only markers can appear.
  if (const Value source = pathRendererStyle(); !same(source, rendererSource_)) {
    rendererSource_ = source;
    renderer_ = dynamic_cast<PathRenderer*>(createRenderer(source, *this).get());
  }
  if (plotted().size() == 0 || !hasAxes()) return renderers_.show({});
  const double baseLine = std::clamp(pixelOf(Dimension::Vertical, valueAxis().baseNumber()), 0.0, height());
  std::vector<PathRun> runs = findRuns();
  animate(runs, baseLine);
  if (renderer_) renderer_->drawRuns(drawing(), runs, baseLine);
  if (between(0, width()).size() <= width())  // denser markers would only blur the line
    drawMarkers(false);
  else
    renderers_.show({});
}

uint32_t LineSeries::mainColor() const {
  return colorOf(stroke("lineStroke"_n), Series::mainColor());
}

Value LineSeries::pathRendererStyle() const {
  const Value style = getStyle("lineSegmentRenderer"_n);
  return style.isUndefined() ? Value(LineRenderer::staticClass()) : style;
}

uint32_t AreaSeries::mainColor() const {
  return colorOf(fill("areaFill"_n), Series::mainColor());
}

Value AreaSeries::pathRendererStyle() const {
  const Value style = getStyle("areaRenderer"_n);
  return style.isUndefined() ? Value(AreaRenderer::staticClass()) : style;
}

}  // namespace sarvik
