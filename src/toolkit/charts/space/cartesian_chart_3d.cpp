/*
 * Lays out and paints a chart with two axes as a box in space. The layout looks at the box twice:
 * first with guessed margins, to learn how long the axes appear and which labels fit, then with
 * margins measured from those labels. Walls and labels are drawn with that second view, and the
 * series later add their faces to the same scene, which paints them in order. Both steps must
 * agree on which series share the front row, as the number of rows sets the depth of the box.
 */
#include "toolkit/charts/space/cartesian_chart_3d.h"

#include "core/class_info.h"
#include "toolkit/charts/space/series_3d.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(AxisRenderer3D, AxisRenderer, "varnix.charts3d").element("varnix", "AxisRenderer3D");

KV_REGISTER(CartesianChart3D, AxisChart, "varnix.charts3d")
    .include([](auto& builder) { CartesianChart3D::registerView(builder); })
    .property("horizontalAxis", &CartesianChart3D::horizontalAxis, &CartesianChart3D::setHorizontalAxis)
    .property("verticalAxis", &CartesianChart3D::verticalAxis, &CartesianChart3D::setVerticalAxis)
    .property("horizontalAxisRenderer", &CartesianChart3D::horizontalAxisRenderer,
              &CartesianChart3D::setHorizontalAxisRenderer)
    .property("verticalAxisRenderer", &CartesianChart3D::verticalAxisRenderer,
              &CartesianChart3D::setVerticalAxisRenderer);

KV_REGISTER(ColumnChart3D, CartesianChart3D, "varnix.charts3d").element("varnix", "ColumnChart3D");
KV_REGISTER(BarChart3D, CartesianChart3D, "varnix.charts3d").element("varnix", "BarChart3D");
KV_REGISTER(LineChart3D, CartesianChart3D, "varnix.charts3d").element("varnix", "LineChart3D");
KV_REGISTER(AreaChart3D, CartesianChart3D, "varnix.charts3d").element("varnix", "AreaChart3D");

namespace {
constexpr double wallGap = 6;
constexpr QVector3D rightwards(1, 0, 0), upwards(0, 1, 0);
}  // namespace

CartesianChart3D::CartesianChart3D() {
  // A null renderer is replaced by a default one, so neither place is ever empty after this.
  setHorizontalAxisRenderer(nullptr);
  setVerticalAxisRenderer(nullptr);
}

void CartesianChart3D::setHorizontalAxisRenderer(AxisRenderer* renderer) {
  setRenderer(Dimension::Horizontal, renderer, "horizontalAxisRenderer"_n);
}

void CartesianChart3D::setVerticalAxisRenderer(AxisRenderer* renderer) {
  setRenderer(Dimension::Vertical, renderer, "verticalAxisRenderer"_n);
}

void CartesianChart3D::setRenderer(Dimension dimension, AxisRenderer* given, Name property) {
  // A renderer that is already in either place is refused, as one renderer cannot serve two axes;
  // assigning the current one again thus changes nothing.
  if (given && (!canHold(*given) || timesIn(renderers_, given) > 0)) return;
  const Ref<AxisRenderer> renderer = given ? Ref(given) : Ref<AxisRenderer>(make<AxisRenderer3D>());
  const Ref<AxisRenderer> old = std::exchange(renderers_[size_t(dimension)], renderer);
  removeChrome(old);
  // There is no axis to attach to yet; layOut() attaches again with the main axis of that
  // direction.
  renderer->attach(dimension == Dimension::Vertical, false, nullptr);
  addChrome(renderer);
  invalidateDisplay();
  announce(property, old, renderer);
}

// What stands side by side or is stacked shares the front row; all else gets a row of its own.
bool CartesianChart3D::standsInFront(const Series& series) const {
  using Stacks = CartesianSeries::Stacks;
  auto* placed = dynamic_cast<const CartesianSeries*>(&series);
  if (!placed || placed->stacks() == Stacks::Never || type() == StackType::Overlaid) return false;
  // Clustered areas would hide each other in one row, so each gets its own; stacked ones share the
  // front.
  return placed->stacks() != Stacks::AsAreas || type() != StackType::Clustered;
}

QSizeF CartesianChart3D::labelSize(Dimension dimension) const {
  const TextFormat format = renderers_[size_t(dimension)]->labelFormat();
  // Width and height are maximised apart, so the result may fit no single label but has room for
  // each.
  QSizeF largest(0, 0);
  for (const AxisLabel& label : labelSets_[size_t(dimension)].labels)
    largest = largest.expandedTo(measureText(label.text, format));
  return largest;
}

QRectF CartesianChart3D::layOut(const QRectF& inner) {
  const std::vector<Ref<Series>> all = allSeries();
  const auto behind =
      std::ranges::count_if(all, [this](const Ref<Series>& one) { return !standsInFront(*one); });
  // The front row counts once, however many share it: three clustered columns and two lines make 3
  // rows. An empty chart still has one, so that dividing by rows_ works.
  rows_ = std::max(int(behind) + (size_t(behind) < all.size()), 1);
  const auto aspect = float(std::clamp(inner.width() / std::max(inner.height(), 1.0), 0.5, 3.0));
  // Each row adds the same depth until the box is as deep as it is wide: at a depth of 20, three
  // rows give 0.6 of the width, and five or more the full width.
  const QVector3D size(aspect, 1, aspect * float(std::min(depth() / 100 * rows_, 1.0)));
  // Sets the view and returns how long the horizontal and vertical edges appear on the screen, in
  // pixels.
  const auto lookAt = [&](const QRectF& room) {
    scene_.look(elevationAngle(), rotationAngle(), size, room, zoom());
    const QPointF origin = scene_.project({});
    return QSizeF(QLineF(origin, scene_.project(rightwards)).length(),
                  QLineF(origin, scene_.project(upwards)).length());
  };

  // Labels depend on the length of the axes, and the margins depend on the labels. The fixed 70
  // and 35 break that circle for a first estimate.
  const QSizeF lengths = lookAt({0, 0, inner.width() - 70, inner.height() - 35}).boundedTo({1e4, 1e4});
  for (Dimension dimension : {Dimension::Horizontal, Dimension::Vertical})
    renderers_[size_t(dimension)]->attach(dimension == Dimension::Vertical, false, &mainAxis(dimension));
  fitAxes({renderers_[0], renderers_[1]}, lengths.expandedTo({1, 1}));
  // The references hold the axes for as long as they work out their labels.
  labelSets_ = {Ref(&mainAxis(Dimension::Horizontal))->getLabels(lengths.width()),
                Ref(&mainAxis(Dimension::Vertical))->getLabels(lengths.height())};

  const QSizeF below = labelSize(Dimension::Horizontal), beside = labelSize(Dimension::Vertical);
  const double widest = std::max(beside.width() + renderers_[1]->titleDepth(), below.width());
  // Long labels may take no more than a third of the width here, so that the box keeps some room.
  const double side = std::min(widest + wallGap, inner.width() / 3);
  const double other = std::min(below.width() / 2, inner.width() / 6);
  const double foot = below.height() + wallGap + renderers_[0]->titleDepth();
  // The side wall and the floor change sides with the angles, and the wide margins go along with
  // them.
  const bool isLeft = rotationAngle() >= 0, isBelow = elevationAngle() >= 0;
  // The final view. What follows projects with it, so walls and labels must not be drawn sooner.
  lookAt(QRectF(QPointF(), inner.size())
             .adjusted(isLeft ? side : other, isBelow ? beside.height() / 2 : foot, isLeft ? -other : -side,
                       isBelow ? -foot : -beside.height() / 2));
  drawWalls();
  showLabels(Dimension::Horizontal, inner);
  showLabels(Dimension::Vertical, inner);
  return inner;
}

void CartesianChart3D::drawWalls() {
  constexpr uint32_t grey = 0x8494A0;
  // These pick the side wall and the floor that lie behind the contents: x is 0 or 1 by the sign
  // of the rotation, y by that of the elevation. showLabels() uses the same rule, so labels stay
  // at the edges drawn here.
  const float side = rotationAngle() >= 0 ? 0 : 1, floor = elevationAngle() >= 0 ? 0 : 1;
  Drawing& walls = backgroundLayer().drawing();
  const auto draw = [&](std::initializer_list<QVector3D> corners) {
    std::vector<QPointF> points;
    for (const QVector3D& corner : corners) points.push_back(scene_.project(corner));
    walls.polyline(points);
  };
  walls.clear();
  walls.beginFill(grey, 0.06);
  draw({{0, 0, 1}, {1, 0, 1}, {1, 1, 1}, {0, 1, 1}});
  walls.beginFill(grey, 0.12);
  draw({{side, 0, 0}, {side, 0, 1}, {side, 1, 1}, {side, 1, 0}});
  walls.beginFill(grey, 0.18);
  draw({{0, floor, 0}, {1, floor, 0}, {1, floor, 1}, {0, floor, 1}});
  walls.endFill();
  walls.lineStyle(1, grey, 0.3);
  // Each line runs back along the side wall and then across the back wall, bending at the corner.
  for (const double tick : labelSets_[1].ticks) {
    const auto y = float(tick);
    draw({{side, y, 0}, {side, y, 1}, {1 - side, y, 1}});
  }
  constexpr size_t mostLines = 30;
  // Beyond that many ticks none of these lines is drawn, as they would run together into a grey
  // area.
  if (labelSets_[0].ticks.size() > mostLines) return;
  for (const double tick : labelSets_[0].ticks) {
    const auto x = float(tick);
    draw({{x, floor, 0}, {x, floor, 1}, {x, 1 - floor, 1}});
  }
}

// Along the front edges of the floor and of the side wall, away from the box.
void CartesianChart3D::showLabels(Dimension dimension, const QRectF& inner) {
  const Ref<AxisRenderer> renderer = renderers_[size_t(dimension)];
  const float side = rotationAngle() >= 0 ? 0 : 1, floor = elevationAngle() >= 0 ? 0 : 1;
  const double outwards = side == 0 ? -1 : 1, downwards = floor == 0 ? 1 : -1;
  const QPointF edge = scene_.project(rightwards) - scene_.project({});
  // The steeper the front edge looks, the further labels move aside, to clear their neighbours. An
  // edge that drops 10 over 100 gives 0.5, a shift of a quarter of the label's width; from a slope
  // of 1 in 5 on it is half the width.
  const double slant = std::min(std::abs(edge.y()) / std::max(std::abs(edge.x()), 1.0) * 5, 1.0);
  std::vector<AxisRenderer::PlacedLabel> placed;
  for (const AxisLabel& label : labelSets_[size_t(dimension)].labels) {
    QRectF place(QPointF(), measureText(label.text, renderer->labelFormat()));
    const auto at = float(label.position);
    if (dimension == Dimension::Vertical)
      place.moveCenter(scene_.project({side, at, 0}) + QPointF(outwards * (wallGap + place.width() / 2), 0));
    else
      place.moveCenter(scene_.project({at, floor, 0}) + QPointF(outwards * slant * place.width() / 2,
                                                                downwards * (wallGap + place.height() / 2)));
    // The scene projects into a room that starts at 0, 0, while labels are placed within the whole
    // chart.
    place.translate(inner.topLeft());
    // A label that sticks out above or below is left out, but one that is too wide is only cut at
    // the sides.
    if (place.top() < -1 || place.bottom() > ownSize().height() + 1) continue;
    place &= QRectF(0, place.top(), ownSize().width(), place.height());
    if (place.width() > 0) placed.push_back({label.text, place});
  }
  // Must come before the list is moved into the renderer, as it adds the title to it.
  addTitle(*renderer, placed, dimension == Dimension::Vertical ? outwards : downwards);
  renderer->showOnly(std::move(placed));
  renderer->render(ownSize());
}

// At the middle of the labels, beyond those that it would touch. `away` is the sign of that way.
void CartesianChart3D::addTitle(const AxisRenderer& renderer, std::vector<AxisRenderer::PlacedLabel>& labels,
                                double away) const {
  if (renderer.titleDepth() == 0 || labels.empty()) return;
  const bool turned = renderer.vertical();
  const QSizeF size = measureText(renderer.axis()->title(), renderer.labelFormat());
  // What the title's depth holds beyond its text is kept as distance to the labels.
  const double gap = renderer.titleDepth() - size.height();
  QRectF place(QPointF(), (turned ? size.transposed() : size).boundedTo(ownSize()));
  place.moveCenter((labels.front().place.center() + labels.back().place.center()) / 2);
  const QSizeF around = labelSize(turned ? Dimension::Vertical : Dimension::Horizontal);
  const QPointF step = turned ? QPointF(away, 0) : QPointF(0, away);
  // Starts half a label and half a title away from the middle, where a straight row would just be
  // cleared.
  place.translate(step * ((turned ? around.width() : around.height()) + size.height()) / 2);
  const double aside = turned ? gap : 2 * size.height();  // or it reads as one of a slanting row of labels
  const auto touches = [&](const AxisRenderer::PlacedLabel& label) {
    return label.place.adjusted(-aside, -gap / 2, aside, gap / 2).intersects(place);
  };
  // Labels on a slanting edge may still be in the way, so it moves on pixel by pixel, but no more
  // than 100 times.
  for (int i = 0; i < 100 && std::ranges::any_of(labels, touches); ++i) place.translate(step);
  // A title that would leave the chart by more than a pixel is not shown at all.
  if (QRectF(QPointF(), ownSize()).adjusted(-1, -1, 1, 1).contains(place))
    labels.push_back({renderer.axis()->title(), place, turned});
}

void CartesianChart3D::renderSeries() {
  const std::vector<Ref<Series>> all = allSeries();
  // Starts at 1 if the front row is taken, else at 0, which matches the count in layOut().
  int nextRow = std::ranges::any_of(all, [this](const Ref<Series>& one) { return standsInFront(*one); });
  scene_.clear();
  for (const Ref<Series>& series : all) {
    // Hidden series use up a row too, since rows_ counts them; skipping them here would move the
    // others.
    const int row = standsInFront(*series) ? 0 : nextRow++;
    if (auto* solid = dynamic_cast<Series3D*>(series.get()); solid && solid->visible() && solid->alpha() > 0)
      solid->build(scene_, (row + 0.2) / rows_, (row + 0.8) / rows_);
  }
  seriesLayer().drawing().clear();
  scene_.draw(seriesLayer().drawing());
  AxisChart::renderSeries();
}

}  // namespace sarvik
