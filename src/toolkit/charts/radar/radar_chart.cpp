/*
 * Lays out a radar: angular labels around it, radial labels along the spoke at twelve o'clock,
 * spokes and rings between. layOut() works in a fixed order, since findSpokes() sets the number of
 * categories and the spokes, showAngularLabels() derives the radius from their labels, and
 * showRadialLabels() needs that radius for the rings. RadarGridLines then draws from the stored
 * spokes and rings through pointAt(), which maps a turn and a position to a point.
 */
#include "toolkit/charts/radar/radar_chart.h"

#include "core/class_info.h"
#include "toolkit/charts/cartesian/grid_lines.h"
#include "toolkit/charts/series/cartesian_series.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(AngularAxis, CategoryAxis, "varnix.charts.radar").element("varnix", "AngularAxis");
KV_REGISTER(AngularAxisRenderer, AxisRenderer, "varnix.charts.radar")
    .element("varnix", "AngularAxisRenderer");

KV_REGISTER(RadarGridLines, ChartElement, "varnix.charts.radar")
    .element("varnix", "RadarGridLines")
    .style("angularStroke", StyleType::Object)
    .style("radialStroke", StyleType::Object);

KV_REGISTER(RadarChart, AxisChart, "varnix.charts.radar")
    .element("varnix", "RadarChart")
    .property("angularAxis", &RadarChart::angularAxis, &RadarChart::setAngularAxis)
    .property("radialAxis", &RadarChart::radialAxis, &RadarChart::setRadialAxis)
    .property("angularAxisRenderers", &RadarChart::angularAxisRenderers, &RadarChart::setAngularAxisRenderers)
    .everyWrite()
    .property("radialAxisRenderers", &RadarChart::radialAxisRenderers, &RadarChart::setRadialAxisRenderers)
    .everyWrite();

void RadarGridLines::draw() {
  const auto* radar = dynamic_cast<RadarChart*>(chart());
  if (!radar) return;
  const QRectF area(QPointF(), ownSize());
  if (const Ref<IStroke> line = gridStroke(*this, "angularStroke"_n)) {
    line->apply(drawing(), area);
    for (const double turn : radar->spokes())
      drawing().polyline({radar->pointAt(turn, 0), radar->pointAt(turn, 1)});
  }
  const Ref<IStroke> line = gridStroke(*this, "radialStroke"_n);
  if (!line) return;
  line->apply(drawing(), area);
  const QPointF center = radar->pointAt(0, 0);
  for (const double position : radar->rings()) {
    std::vector<QPointF> corners;
    for (const double turn : radar->spokes()) corners.push_back(radar->pointAt(turn, position));
    // With 3 to 12 spokes a ring is a polygon with its corners on them; otherwise it is a circle,
    // whose radius is measured straight up from the centre.
    if (corners.size() < 3 || corners.size() > 12) {
      drawing().circle(center.x(), center.y(), center.y() - radar->pointAt(0, position).y());
      continue;
    }
    corners.push_back(corners.front());
    drawing().polyline(corners);
  }
}

RadarChart::RadarChart() {
  clipSeries(false);
  setBackgroundElements(make<List>(std::vector<Value>{make<RadarGridLines>()}));
}

Name RadarChart::axisProperty(Dimension dimension) const {
  return dimension == Dimension::Horizontal ? "angularAxis"_n : "radialAxis"_n;
}

void RadarChart::setAngularAxisRenderers(const Ref<List>& renderers) {
  setRenderers(sides_[0], renderers, "angularAxisRenderers"_n);
}

void RadarChart::setRadialAxisRenderers(const Ref<List>& renderers) {
  setRenderers(sides_[1], renderers, "radialAxisRenderers"_n);
}

void RadarChart::setRenderers(Side& side, const Ref<List>& renderers, Name property) {
  // None is replaced with an empty list, which keeps the getters from returning none.
  const Ref<List> old = std::exchange(side.list, renderers ? renderers : make<List>());
  side.listed = replaceParts(*this, side.listed, side.list);
  // The built-in renderer goes as soon as the list has one of its own; rendererOf() makes another
  // if the list becomes empty again.
  if (!side.listed.empty()) removeChrome(std::exchange(side.standard, nullptr));
  // Clears the labels of the whole list, because the layout fills just the first renderer.
  for (const Ref<AxisRenderer>& renderer : side.listed) renderer->showOnly({});
  invalidateDisplay();
  announce(property, old, side.list);
}

AxisRenderer& RadarChart::rendererOf(Dimension dimension) {
  // Relies on Dimension counting the horizontal axis as 0 and the vertical one as 1, to match the
  // sides_ used by the two setters.
  Side& side = sides_[size_t(dimension)];
  if (side.listed.empty() && !side.standard) side.standard = addChrome(make<AxisRenderer>());
  AxisRenderer& renderer = side.listed.empty() ? *side.standard : *side.listed.front();
  // Attached again at each call, so the renderer follows a change of axis.
  renderer.attach(dimension == Dimension::Vertical, false, &mainAxis(dimension));
  return renderer;
}

QPointF RadarChart::pointAt(double turn, double position) const {
  // A turn of 0 points up and 0.25 to the right, as y grows downwards. The clamp holds values
  // beyond the axis on the outermost ring or at the centre.
  const double angle = turn * 2 * M_PI;
  return center_ + QPointF(std::sin(angle), -std::cos(angle)) * (radius_ * std::clamp(position, 0.0, 1.0));
}

double RadarChart::turnOf(const Axis& axis, double number) const {
  // Category 2 of 5 lies at a turn of 0.4, and the last at 0.8, so it does not fall on the first.
  return categories_ > 0 ? number / categories_ : axis.positionOf(number);
}

// Without an angular axis there is a spoke for each item.
std::vector<AxisLabel> RadarChart::findSpokes(double circumference) {
  const Ref<Axis> axis = &mainAxis(Dimension::Horizontal);
  const auto* named = dynamic_cast<CategoryAxis*>(axis.get());
  const bool isCounted = named || (!angularAxis() && axis == &defaultAxis(Dimension::Horizontal));
  // A category axis gives its own count; if that is 0, the first series with items gives it.
  // Without an angular axis the longest series counts. On other axes it stays 0, which makes
  // turnOf() use the positions of the axis.
  categories_ = named ? named->count() : 0;
  if (isCounted)
    for (const Ref<Series>& series : allSeries())
      if (categories_ == 0 || !named) categories_ = std::max(categories_, series->itemCount());

  constexpr int mostSpokes = 72;
  std::vector<AxisLabel> labels;
  // Category axes get a fixed length here, so the size of the chart does not affect which labels
  // they return.
  if (named || !isCounted) labels = axis->getLabels(named ? 2 * mostSpokes : circumference).labels;
  spokes_.clear();
  for (AxisLabel& label : labels) {
    // Goes from the axis position back to the number of the category and on to its turn, so that a
    // label lies on the same spoke as the points of its category. The label is changed in place,
    // so the returned list carries the turns too.
    if (named) label.position = turnOf(*axis, std::round(axis->numberAt(label.position)));
    spokes_.push_back(label.position);
  }
  // Reached when there are no labels. The step thins the spokes out: 100 items give a step of 2
  // and 50 spokes. Without items the loop does not run, so nothing is divided by 0.
  for (int i = 0; labels.empty() && i < categories_; i += categories_ / mostSpokes + 1)
    spokes_.push_back(double(i) / categories_);
  return labels;
}

void RadarChart::showAngularLabels(const std::vector<AxisLabel>& labels, const QRectF& inner) {
  constexpr double gap = 6;
  const Ref<AxisRenderer> renderer = &rendererOf(Dimension::Horizontal);
  const TextFormat format = renderer->labelFormat();
  // The largest radius at which all labels have their room, as long as that leaves a radar.
  const double most = std::min(inner.width(), inner.height()) / 2 - 2;
  radius_ = most;
  for (const AxisLabel& label : labels) {
    const QSizeF size = measureText(label.text, format);
    const double across = std::abs(std::sin(label.position * 2 * M_PI));
    // A label at three o'clock that is 40 wide, in an area 300 wide, allows a radius of 150 - 40 -
    // 1 - 6 = 103. Labels close to the vertical are centred over their spoke, and dividing by
    // their tiny sine would say nothing useful, so just their height counts.
    if (across > 0.1) radius_ = std::min(radius_, (inner.width() / 2 - size.width() - 1) / across - gap);
    radius_ = std::min(radius_, inner.height() / 2 - size.height() - gap);
  }
  // Long labels can shrink the radar to half of its largest radius and no further; beyond that
  // they are cut at the sides.
  radius_ = std::max({radius_, most / 2, 0.0});

  std::vector<AxisRenderer::PlacedLabel> placed;
  for (const AxisLabel& label : labels) {
    const QPointF way(std::sin(label.position * 2 * M_PI), -std::cos(label.position * 2 * M_PI));
    QRectF place(QPointF(), measureText(label.text, format));
    // Shifts a label at the side by half its width, so that its near edge and not its middle faces
    // the radar.
    const double aside = std::abs(way.x()) > 0.1 ? std::copysign(0.5, way.x()) : 0;
    place.moveCenter(inner.center() + way * (radius_ + gap) +
                     QPointF(aside * place.width(), way.y() * place.height() / 2));
    placed.push_back({label.text, place & QRectF(inner.left(), place.top(), inner.width(), place.height())});
  }
  renderer->showOnly(std::move(placed));
  renderer->render(ownSize());
}

// The title of the axis follows its outermost label.
void RadarChart::showRadialLabels(const QRectF& inner) {
  const Ref<AxisRenderer> renderer = &rendererOf(Dimension::Vertical);
  const AxisLabelSet set = Ref(&mainAxis(Dimension::Vertical))->getLabels(radius_);
  rings_ = set.ticks;
  // Ticks at the centre or almost at the rim make way for a single ring at 1: ticks of 0, 0.5 and
  // 0.995 become rings at 0.5 and 1.
  std::erase_if(rings_, [](double position) { return position <= 0 || position > 0.99; });
  rings_.push_back(1);
  std::vector<AxisRenderer::PlacedLabel> placed;
  const QString title = mainAxis(Dimension::Vertical).title();
  // Runs backwards so that the outermost label comes first, while `placed` is still empty, and
  // takes the title.
  for (const AxisLabel& label : std::vector(set.labels.rbegin(), set.labels.rend())) {
    if (label.position <= 0) continue;
    const QString text = placed.empty() && !title.isEmpty() ? label.text + u' ' + title : label.text;
    // pointAt() counts from the corner of the inner area, while the renderer covers the whole
    // chart, hence the added topLeft().
    QRectF place(inner.topLeft() + pointAt(0, label.position) + QPointF(4, 0),
                 measureText(text, renderer->labelFormat()));
    place.setRight(std::min(place.right(), inner.right()));
    placed.push_back({text, place});
  }
  renderer->showOnly(std::move(placed));
  renderer->render(ownSize());
}

QRectF RadarChart::layOut(const QRectF& inner) {
  // The axes need lengths before the labels have settled the radius, so a guess stands in: an area
  // of 300 by 300 gives 130. The lower bound of 1 keeps the lengths positive in a tiny chart.
  const double guess = std::max(std::min(inner.width(), inner.height()) / 2 - 20, 1.0);
  fitAxes({&rendererOf(Dimension::Horizontal), &rendererOf(Dimension::Vertical)}, {4 * guess, 1.3 * guess});
  center_ = {inner.width() / 2, inner.height() / 2};
  showAngularLabels(findSpokes(4 * guess), inner);
  showRadialLabels(inner);
  return inner;
}

}  // namespace sarvik
