/*
 * Turns the data of a series into items with a value, a share and a fill, and draws them as the
 * wedges of one ring. invalidateData() marks the items as out of date, and getRenderData()
 * rebuilds them on the next request from drawing, labels or legend. placeWedges() writes the final
 * geometry into the items, where hit tests and labels read it, and returns separate wedges for the
 * present step of an effect. It therefore has to run before drawLabels() and before items go to
 * renderers.
 */
#include "toolkit/charts/pie/pie_series.h"

#include <QtMath>

#include "core/class_info.h"
#include "core/numbers.h"
#include "toolkit/charts/axes/numeric_axis.h"
#include "toolkit/charts/data/plotted_data.h"
#include "toolkit/charts/pie/pie_chart.h"
#include "toolkit/charts/renderers/series_colors.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(PieSeries, Series, "mx.charts.series")
    .element("mx", "PieSeries")
    .member("labelFunction")
    .bindingOnly()
    .style("innerRadius", StyleType::Number)
    .style("fills", StyleType::List)
    .style("radialStroke", StyleType::Object)
    .style("calloutStroke", StyleType::Object)
    .style("labelPosition", StyleType::Text, "none");

// The last wedge, which touches the first, does not get the first's fill.
static Ref<IFill> wedgeFill(const std::vector<Value>& fills, int index, int count) {
  const int kinds = int(fills.empty() ? std::size(seriesColors) : fills.size());
  // With nine wedges and eight fills the last index is 8, and 8 % 8 is 0, so it takes fill 4
  // instead of fill 0. A lone wedge has index 0 and keeps the first fill.
  const int turn = index > 0 && index == count - 1 && index % kinds == 0 ? kinds / 2 : index % kinds;
  if (fills.empty()) return make<SolidColor>(seriesColor(turn));
  const Value& given = fills[turn];
  return given.as<IFill>() ? Ref(given.as<IFill>()) : Ref<IFill>(make<SolidColor>(toColorNumber(given)));
}

const ClassInfo* PieSeries::standardItemRenderer() const {
  return &WedgeItemRenderer::staticClass();
}

void PieSeries::invalidateData() {
  if (!data()) items_.clear();  // at once: they hold what they stood for, which may hold this series
  isRead_ = false;
  invalidateChart();
}

void PieSeries::styleChanged(Name name) {
  Series::styleChanged(name);
  // The items carry their fills, so a new style has to rebuild them and not merely repaint.
  invalidateData();
}

// What is no number above 0 has no share.
const std::vector<Ref<PieSeriesItem>>& PieSeries::getRenderData() {
  // The flag is set before the data are read, so a call that comes back here meanwhile gets the
  // former items instead of recursing.
  if (std::exchange(isRead_, true)) return items_;
  const std::vector<Value> data = this->data() ? this->data()->toArray() : std::vector<Value>();
  const std::vector<Value> fills = list("fills"_n);
  FieldReader read(field_);
  std::vector<Ref<PieSeriesItem>> items;
  double total = 0;
  for (const Value& entry : data) {
    auto item = make<PieSeriesItem>();
    item->setElement(this);
    item->setIndex(int(items.size()));
    item->setItem(entry);
    item->setValue(read(entry));
    item->setFill(wedgeFill(fills, item->index(), int(data.size())));
    total += std::fmax(chartNumber(item->value()), 0);
    items.push_back(std::move(item));
  }
  // Shares need the finished total, hence a second pass. Values of 30, -5 and 10 total 40 and give
  // 75, 0 and 25 percent; a total of 0 gives 0 throughout instead of a division by zero.
  for (const Ref<PieSeriesItem>& item : items)
    item->setPercentValue(total > 0 ? std::fmax(chartNumber(item->value()), 0) / total * 100 : 0);
  items_ = std::move(items);
  updateLegend();
  return items_;
}

void PieSeries::updateLegend() {
  std::vector<QString> names;
  for (const Ref<PieSeriesItem>& item : items_) names.push_back(nameOf(*item));
  // After the exchange `names` holds the former names, so the legend is told just when the names
  // or their order differ.
  if (std::exchange(legendNames_, names) != names) legendDataChanged();
}

Ref<ChartItem> PieSeries::itemAt(int position) {
  // itemCount() brings items_ up to date before it is indexed, so the order of these conditions
  // matters.
  return position >= 0 && position < itemCount() ? items_[position] : nullptr;
}

QString PieSeries::nameOf(const PieSeriesItem& item) const {
  return nameField_.isEmpty() ? QStringLiteral("") : fromValue<QString>(FieldReader(nameField_)(item.item()));
}

std::vector<Ref<LegendData>> PieSeries::legendData() {
  std::vector<Ref<LegendData>> entries;
  for (const Ref<PieSeriesItem>& item : getRenderData()) {
    auto entry = make<LegendData>();
    entry->setLabel(nameOf(*item));
    entry->setElement(this);
    entry->setFill(item->fill());
    entries.push_back(std::move(entry));
  }
  return entries;
}

std::vector<Ref<HitData>> PieSeries::findDataPoints(double x, double y, double) {
  // Reads items_ as last placed: freshly built items have no wedge until placeWedges() runs, and
  // an angle of 0 contains no point. Wedges of a ring do not overlap, so the first hit ends the
  // search.
  if (interactive())
    for (const Ref<PieSeriesItem>& item : items_)
      if (item->wedge.contains({x, y})) return {hitOn(item, 0)};
  return {};
}

QString PieSeries::dataTipText(const HitData& hit) const {
  auto* item = dynamic_cast<const PieSeriesItem*>(hit.chartItem().get());
  if (!item) return QStringLiteral("");
  const QString name = nameOf(*item);
  // A name "Rent", a share of 12.54 and a value of 250 give "Rent: 12.5%" in bold above "(250)".
  // The three texts go into a single arg() call, so that a "%2" within a name is not filled in
  // turn. Name and value are escaped because the tip is markup.
  return QStringLiteral("<b>%1%2%</b><BR/><i>(%3)</i>")
      .arg(name.isEmpty() ? name : name.toHtmlEscaped() + ": ",
           numberToText(std::round(item->percentValue() * 10) / 10), item->value().toText().toHtmlEscaped());
}

std::vector<PieSeries::DrawnWedge> PieSeries::placeWedges() {
  const auto* pie = dynamic_cast<PieChart*>(chart());
  const double full = pie ? pie->fullRadius() : std::min(width(), height()) / 2;
  const auto radius = [&](double share) { return std::clamp(lengthOrZero(share), 0.0, 1.0) * full; };
  Wedge wedge{{width() / 2, height() / 2}, radius(number("innerRadius"_n))};
  // An outer radius below the inner one is raised to it, which leaves an empty ring and not an
  // inverted one.
  wedge.outerRadius = std::max(radius(outerRadius_), wedge.innerRadius);
  wedge.startAngle = qDegreesToRadians(std::fmod(lengthOrZero(startAngle_), 360));

  // Data effects move rectangles: here their width is the angle, and their height the length of the wedge.
  std::vector<QRectF> places;
  const std::vector<Ref<PieSeriesItem>> items = getRenderData();
  for (const Ref<PieSeriesItem>& item : items) {
    // Adds the angle of the wedge before, which is 0 for the first. With a start of 90 degrees and
    // shares of 25 and 75 percent, the wedges start at 90 and 180 degrees.
    wedge.startAngle += wedge.angle;
    wedge.angle = item->percentValue() / 100 * 2 * M_PI;
    item->wedge = wedge;
    const QPointF middle =
        project(wedge.pointAt(wedge.middleAngle(), wedge.innerRadius * 0.35 + wedge.outerRadius * 0.65));
    item->setX(middle.x());
    item->setY(middle.y());
    item->setBounds({QPointF(), ownSize()});
    places.emplace_back(0, 0, wedge.angle, 1);
  }
  places = motion_.step(std::move(places), [](const QRectF&) { return QRectF(0, 0, 0, 1); });

  std::vector<DrawnWedge> wedges;
  const std::vector<Value> fills = list("fills"_n);
  double start = qDegreesToRadians(std::fmod(lengthOrZero(startAngle_), 360));
  constexpr double sliver = 2;  // pixels
  for (size_t i = 0; i < places.size(); start += places[i++].width()) {
    // Joins neighbours while both the last drawn wedge and the next are under 2 pixels wide at the
    // full radius. At a radius of 100, wedges of 0.006 radians join in fours to 0.024; the fifth
    // begins a new one. A joined wedge keeps the fill of its first item, while the items keep
    // their own geometry.
    if (!wedges.empty() && std::max(wedges.back().wedge.angle, places[i].width()) * full < sliver) {
      wedges.back().wedge.angle += places[i].width();
      continue;
    }
    // `wedge` lends its centre and radii, which are the same for the whole ring; the angles come
    // from the effect.
    Wedge drawn = wedge;
    drawn.startAngle = start;
    drawn.angle = places[i].width();
    drawn.outerRadius = wedge.innerRadius + (wedge.outerRadius - wedge.innerRadius) * places[i].height();
    wedges.push_back({drawn, wedgeFill(fills, int(i), int(places.size()))});
  }
  return wedges;
}

void PieSeries::draw() {
  constexpr size_t mostComponents = 500;
  renderers_.use(itemRendererStyle());
  const std::vector<DrawnWedge> wedges = placeWedges();
  const Ref<WedgeItemRenderer> shape = dynamic_cast<WedgeItemRenderer*>(renderers_.shape());
  if (shape)
    for (const DrawnWedge& drawn : wedges) shape->drawWedge(drawing(), drawn.wedge, drawn.fill);
  else if (!renderers_.shape())
    renderers_.show({items_.begin(), items_.begin() + ptrdiff_t(std::min(items_.size(), mostComponents))});
  // The labels get the inset too, so that they are fitted to the wedge as it was drawn.
  drawLabels(shape ? shape->inset() : 0);
}

}  // namespace sarvik
