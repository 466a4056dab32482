/*
 * Lays out a chart with axis renderers around its data region. layOut settles which renderers each
 * side shows, fits the axes to a guessed size, shrinks the region until it agrees with the space
 * that the renderers ask for, and then places and renders them. Both directions share this code
 * through sides_, where 0 is horizontal and 1 vertical. The shown renderers of a side and their
 * depths run in parallel and are rebuilt by each layout, so the setters just store what is
 * assigned and invalidate the display.
 */
#include "toolkit/charts/cartesian/cartesian_chart.h"

#include "core/class_info.h"
#include "core/stored_unless.h"
#include "toolkit/charts/cartesian/grid_lines.h"

namespace sarvik {

KV_REGISTER(CartesianChart, AxisChart, "mx.charts.chartClasses")
    .element("mx", "CartesianChart")
    .property("horizontalAxis", &CartesianChart::horizontalAxis, &CartesianChart::setHorizontalAxis)
    .property("verticalAxis", &CartesianChart::verticalAxis, &CartesianChart::setVerticalAxis)
    .property("horizontalAxisRenderers", &CartesianChart::horizontalAxisRenderers,
              &CartesianChart::setHorizontalAxisRenderers)
    .everyWrite()
    .property("verticalAxisRenderers", &CartesianChart::verticalAxisRenderers,
              &CartesianChart::setVerticalAxisRenderers)
    .everyWrite()
    .property("horizontalAxisRenderer", &CartesianChart::horizontalAxisRenderer,
              &CartesianChart::setHorizontalAxisRenderer)
    .with(storedUnless<CartesianChart>([](const CartesianChart& chart) {
      return chart.horizontalAxisRenderer() && chart.horizontalAxisRenderer()->classInfo().elements().empty();
    }))
    .property("verticalAxisRenderer", &CartesianChart::verticalAxisRenderer,
              &CartesianChart::setVerticalAxisRenderer)
    .with(storedUnless<CartesianChart>([](const CartesianChart& chart) {
      return chart.verticalAxisRenderer() && chart.verticalAxisRenderer()->classInfo().elements().empty();
    }));

KV_REGISTER(ColumnChart, CartesianChart, "mx.charts").element("mx", "ColumnChart");
KV_REGISTER(BarChart, CartesianChart, "mx.charts").element("mx", "BarChart");
KV_REGISTER(LineChart, CartesianChart, "mx.charts").element("mx", "LineChart");
KV_REGISTER(AreaChart, CartesianChart, "mx.charts").element("mx", "AreaChart");
KV_REGISTER(PlotChart, CartesianChart, "mx.charts").element("mx", "PlotChart");
KV_REGISTER(BubbleChart, CartesianChart, "mx.charts");

// Runs before the constructors of the derived charts, whose setGridDirection needs GridLines as
// the first background element.
CartesianChart::CartesianChart() {
  setBackgroundElements(make<List>(std::vector<Value>{make<GridLines>()}));
}

BarChart::BarChart() {
  setGridDirection("vertical");
}

AreaChart::AreaChart() {
  setType(StackType::Overlaid);
}

PlotChart::PlotChart() {
  setGridDirection("both");
}

BubbleChart::BubbleChart() {
  setGridDirection("both");
}

void CartesianChart::setGridDirection(const char* direction) {
  (*backgroundElements())[0].as<GridLines>()->setStyle("direction"_n, direction);
}

void CartesianChart::setHorizontalAxisRenderers(const Ref<List>& renderers) {
  setRenderers(sides_[0], renderers, "horizontalAxisRenderers"_n);
}

void CartesianChart::setVerticalAxisRenderers(const Ref<List>& renderers) {
  setRenderers(sides_[1], renderers, "verticalAxisRenderers"_n);
}

// Null counts as an empty list. There is no test for the same list, so one that was changed in
// place is read anew when assigned again. shown is emptied because it may hold renderers that have
// gone; the next layout fills it and attaches the main axis.
void CartesianChart::setRenderers(Side& side, const Ref<List>& renderers, Name property) {
  const Ref<List> old = std::exchange(side.list, renderers ? renderers : make<List>());
  side.listed = replaceParts(*this, side.listed, side.list);
  side.shown.clear();
  for (size_t i = 0; i < side.listed.size(); ++i) side.listed[i]->attach(&side == &sides_[1], i % 2, nullptr);
  invalidateDisplay();
  announce(property, old, side.list);
}

void CartesianChart::setHorizontalAxisRenderer(AxisRenderer* renderer) {
  setBuiltIn(sides_[0], renderer, "horizontalAxisRenderer"_n);
}

void CartesianChart::setVerticalAxisRenderer(AxisRenderer* renderer) {
  setBuiltIn(sides_[1], renderer, "verticalAxisRenderer"_n);
}

// A renderer that the chart cannot hold is ignored. The new one joins the chrome in
// chooseRenderers, not here.
void CartesianChart::setBuiltIn(Side& side, AxisRenderer* renderer, Name property) {
  if (side.builtIn == renderer || (renderer && !canHold(*renderer))) return;
  const Ref<AxisRenderer> old = std::exchange(side.builtIn, renderer);
  removeChrome(old);
  invalidateDisplay();
  announce(property, old, side.builtIn);
}

void CartesianChart::chooseRenderers(Dimension dimension) {
  Side& side = sides_[size_t(dimension)];
  // A built-in renderer is wanted while the list is empty, unless the assigned one is left out of
  // layout. standard fills in only while none is assigned.
  const bool wantsBuiltIn = side.listed.empty() && (!side.builtIn || side.builtIn->includeInLayout());
  if (!wantsBuiltIn || side.builtIn) removeChrome(std::exchange(side.standard, nullptr));
  if (wantsBuiltIn && !side.builtIn && !side.standard) side.standard = make<AxisRenderer>();
  const Ref<AxisRenderer> builtIn = side.builtIn ? side.builtIn : side.standard;
  if (wantsBuiltIn && !builtIn->parent() && canHold(*builtIn)) addChrome(builtIn);
  // The same renderer may be both built-in and listed, and then it has to stay.
  if (!wantsBuiltIn && timesIn(side.listed, builtIn.get()) == 0) removeChrome(builtIn);

  const std::vector<Ref<AxisRenderer>> all = wantsBuiltIn ? std::vector{builtIn} : side.listed;
  side.shown.clear();
  for (size_t i = 0; i < all.size(); ++i) {
    // Sides go by the place in the list, hidden renderers included, so hiding one does not move
    // the others across.
    all[i]->attach(dimension == Dimension::Vertical, i % 2, &mainAxis(dimension));
    if (all[i]->parent() == this && all[i]->visible() && all[i]->includeInLayout())
      side.shown.push_back(all[i]);
  }
}

// What the renderers take around a region of that size.
Edges CartesianChart::measureRenderers(QSizeF region, QSizeF inner) {
  constexpr double between = 6, mostOfTheChart = 0.4;
  Edges taken, overhang;
  for (Side& side : sides_) {
    // A copy, so that the loop stays valid if shown changes while a renderer prepares.
    const std::vector<Ref<AxisRenderer>> shown = side.shown;
    std::vector<double> depths;
    for (const Ref<AxisRenderer>& renderer : shown) {
      const bool vertical = renderer->vertical(), far = renderer->isOnFarSide();
      // One renderer may take 0.4 of the chart, two 0.35 each: of a width of 400 that is 140
      // apiece.
      const double share = std::min(mostOfTheChart, 0.7 / double(shown.size()));
      depths.push_back(renderer->prepare(vertical ? region.height() : region.width(),
                                         (vertical ? inner.width() : inner.height()) * share));
      double& edge = vertical ? (far ? taken.right : taken.left) : (far ? taken.top : taken.bottom);
      edge += depths.back() + (edge > 0 ? between : 0);
      // Labels at the ends of an axis stick out into the space of the other direction. That space
      // is shared, so the larger amount counts, not the sum: 38 taken by a scale on the left and
      // 11 of overhang make 38.
      double& start = vertical ? overhang.bottom : overhang.left;
      double& end = vertical ? overhang.top : overhang.right;
      start = std::max(start, renderer->overhang(0));
      end = std::max(end, renderer->overhang(1));
    }
    side.depths = std::move(depths);
  }
  return {std::max(taken.left, overhang.left), std::max(taken.top, overhang.top),
          std::max(taken.right, overhang.right), std::max(taken.bottom, overhang.bottom)};
}

void CartesianChart::placeRenderers(const QRectF& region) {
  constexpr double between = 6;
  for (const Side& side : std::array(sides_)) {
    std::array<double, 2> used{};
    for (size_t i = 0; i < std::min(side.shown.size(), side.depths.size()); ++i) {
      AxisRenderer& renderer = *side.shown[i];
      const bool far = renderer.isOnFarSide();
      const double depth = side.depths[i], from = used[far];
      // Bands are stacked outwards on each side. With depths of 38 and 30 on the left, the second
      // reaches from 74 to 44 before the region. measureRenderers adds up the same 74, so
      // `between` must be equal in both.
      used[far] += depth + between;
      const QRectF band =
          renderer.vertical()
              ? QRectF(far ? region.right() + from : region.left() - from - depth, region.top(), depth,
                       region.height())
              : QRectF(region.left(), far ? region.top() - from - depth : region.bottom() + from,
                       region.width(), depth);
      renderer.place(band, {QPointF(), ownSize()});
      renderer.render(ownSize());
    }
  }
}

// The labels depend on the lengths of the axes, and those on the labels: the region shrinks until they agree.
QRectF CartesianChart::layOut(const QRectF& inner) {
  chooseRenderers(Dimension::Horizontal);
  chooseRenderers(Dimension::Vertical);
  std::vector<Ref<AxisRenderer>> all = sides_[0].shown;
  all.insert(all.end(), sides_[1].shown.begin(), sides_[1].shown.end());
  // Allows 50 for each vertical renderer and 30 for the horizontal ones: 400 by 300 with one scale
  // gives 350 by 270. The axes are fitted once, to this size, and not again as the region shrinks.
  const QSizeF guess = (inner.size() - QSizeF(50 * double(sides_[1].shown.size()), 30)).expandedTo({1, 1});
  fitAxes(all, guess);

  const auto within = [&](const Edges& edges) {
    // Rounded inwards to whole units: a left edge at 47.2 becomes 48.
    const QPointF corner(std::ceil(inner.left() + edges.left), std::ceil(inner.top() + edges.top));
    return QRectF(corner, QSizeF(std::floor(inner.right() - edges.right - corner.x()),
                                 std::floor(inner.bottom() - edges.bottom - corner.y()))
                              .expandedTo({1, 1}));
  };
  const auto fitted = [&] {
    QRectF region = within(measureRenderers(guess, inner.size()));
    for (int round = 0; round < 3; ++round) {
      // Cut with the present region, the new one can only shrink, so the rounds cannot swing
      // between two sizes.
      const QRectF smaller = within(measureRenderers(region.size(), inner.size())) & region;
      if (smaller == region || smaller.isEmpty()) break;
      region = smaller;
    }
    return region;
  };
  QRectF region = fitted();
  // Where the scales would leave next to no room for the data, the outer ones give way.
  std::vector<Ref<AxisRenderer>>& scales = sides_[1].shown;
  // The last in the list goes first, and one stays however narrow the region is. Rendered with an
  // empty band, the dropped one draws nothing.
  while (scales.size() > 1 && region.width() < inner.width() / 4) {
    const Ref<AxisRenderer> outer = scales.back();
    scales.pop_back();
    outer->place({}, {});
    outer->render(ownSize());
    region = fitted();
  }
  placeRenderers(region);
  return region;
}

// Reads the ticks that the last prepare left after thinning, so a layout must have run. If the
// first renderer that shows the grid has no ticks, the next is not asked.
std::vector<double> CartesianChart::gridPositions(Dimension dimension) {
  for (const Ref<AxisRenderer>& renderer : sides_[size_t(dimension)].shown)
    if (renderer->showsGrid()) return renderer->labelSet().ticks;
  return {};
}

}  // namespace sarvik
