/*
 * Measures the labels of a pie series and places them inside the wedges, around the rim or in
 * columns at the end of callout lines. labelRoom() uses the text sizes alone, so the chart can ask
 * for it before the radius is known. drawLabels() relies on the wedges that placeWedges() left in
 * the items. wedgeLabels() hands the labels over from the largest share down, so larger wedges get
 * their place first when room is short.
 */
#include "toolkit/charts/pie/pie_chart.h"
#include "toolkit/charts/renderers/series_colors.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

namespace {
constexpr double calloutLength = 18, labelGap = 4;
}

QString PieSeries::labelOf(const PieSeriesItem& item) const {
  // The local reference keeps the function alive through the call, even if the call replaces
  // labelFunction.
  if (const Ref<Function> function = labelFunction_)
    return fromValue<QString>(function->invoke({item.item(), field_, item.index(), item.percentValue()}))
        .trimmed();
  const QString name = nameOf(item);
  return (name.isEmpty() ? name : name + u' ') + item.value().toText();
}

std::vector<PieSeries::WedgeLabel> PieSeries::wedgeLabels() {
  constexpr size_t most = 60;
  const QString where = text("labelPosition"_n);
  if (where.isEmpty() || where == u"none") return {};
  // Sorted as a copy, since the order of items_ gives the order of the wedges and of their fills.
  // Equal shares stay in the order of the data.
  std::vector<Ref<PieSeriesItem>> items = getRenderData();
  std::ranges::stable_sort(items, std::greater(), &PieSeriesItem::percentValue);
  const TextFormat format = TextFormat::of(*this);
  std::vector<WedgeLabel> labels;
  for (const Ref<PieSeriesItem>& item : items) {
    // The shares fall from here on, so the first of 0 ends the list, and the limit drops the
    // smallest wedges.
    if (item->percentValue() <= 0 || labels.size() == most) break;
    const QString text = labelOf(*item);
    const QSizeF size = measureText(text, format);
    labels.push_back({item->wedge, colorOf(item->fill(), 0), text, {std::ceil(size.width()), size.height()}});
  }
  return labels;
}

QSizeF PieSeries::labelRoom() {
  const QString where = text("labelPosition"_n);
  QSizeF largest(0, 0);
  if (where != u"inside")
    for (const WedgeLabel& label : wedgeLabels()) largest = largest.expandedTo(label.size);
  if (largest.isEmpty()) return {0, 0};
  if (where == u"outside") return largest + QSizeF(2 * labelGap, 2 * labelGap);
  // A label 50 wide needs 73 pixels beside the pie: the line, the gap, the text and 1 spare. Its
  // height does not count, as the labels are stacked in a column; the 9 pixels above leave space
  // for the bend in the line.
  return {largest.width() + calloutLength + labelGap + 1, calloutLength / 2};
}

void PieSeries::drawLabels(double inset) {
  const QString where = text("labelPosition"_n);
  TextFormat format = TextFormat::of(*this);
  format.align = where == u"callout" ? TextAlign::Left : TextAlign::Center;
  std::vector<WedgeLabel> all = wedgeLabels();
  labels_.begin(format);
  std::array<std::vector<WedgeLabel>, 2> callouts;
  for (WedgeLabel& label : all) {
    Wedge& wedge = label.wedge;
    wedge.outerRadius = std::max(wedge.outerRadius - inset, wedge.innerRadius);
    // "outside" ends here. "callout" skips the attempt inside, "insideWithCallout" falls back on a
    // callout when that attempt fails, and "inside" drops the label.
    if (where == u"outside") {
      drawOutside(label);
    } else if (where == u"callout" || (!drawInside(label) && where != u"inside")) {
      const bool isRight = project(wedge.pointAt(wedge.middleAngle(), 1)).x() >= wedge.origin.x();
      callouts[isRight].push_back(label);
    }
  }
  // drawInside() may have left the color of its last label behind.
  labels_.setColor(format.color);
  drawCallouts(std::move(callouts[0]), false);
  drawCallouts(std::move(callouts[1]), true);
  labels_.end();
}

// Farther out where the wedge is too narrow, farther in where the label is too high for the rim.
bool PieSeries::drawInside(const WedgeLabel& label) {
  const Wedge& wedge = label.wedge;
  // In a ring from 50 to 100 the middle of the label is tried at radius 75, 85, 90, 75 and 70; in
  // a full pie of radius 100, at 60, 70, 80, 50 and 40.
  for (const double share : {wedge.innerRadius > 0 ? 0.5 : 0.6, 0.7, 0.8, 0.5, 0.4}) {
    QRectF place(QPointF(), label.size);
    place.moveCenter(
        wedge.pointAt(wedge.middleAngle(), std::lerp(wedge.innerRadius, wedge.outerRadius, share)));
    // The corners may reach over the edge by 1 pixel at the sides and 2 above and below. They are
    // tested before project(), because the wedge itself is not projected.
    const QPolygonF corners(place.adjusted(1, 2, -1, -2));
    if (!std::ranges::all_of(corners, [&](QPointF corner) { return wedge.contains(corner); })) continue;
    place.moveCenter(project(place.center()));
    labels_.setColor(styles().given("color"_n) ? color("color"_n) : textColorOn(label.color));
    return labels_.addIfClear(label.text, place);
  }
  return false;
}

void PieSeries::drawOutside(const WedgeLabel& label) {
  const Wedge& wedge = label.wedge;
  const QPointF anchor = projectRim(wedge.pointAt(wedge.middleAngle(), wedge.outerRadius + labelGap));
  const QPointF way = anchor - project(wedge.origin);
  // Moves the label outwards until its near side meets the anchor. With a way of (100, -50) and a
  // label of 40 by 10, reach is 100 and the middle shifts by (20, -2.5). The 1.0 prevents a
  // division by zero at the centre.
  const double reach = std::max({std::abs(way.x()), std::abs(way.y()), 1.0});
  QRectF place(QPointF(), label.size);
  place.moveCenter(anchor + QPointF(way.x() * place.width(), way.y() * place.height()) / (2 * reach));

  // One that would be cut above or below moves along the rim.
  const QPointF origin = project(wedge.origin);
  // The inner max keeps the upper bound at 0 or more when the label is higher than the series, as
  // std::clamp needs ordered bounds.
  place.moveTop(std::clamp(place.top(), 0.0, std::max(height() - place.height(), 0.0)));
  // `rise` is the height between the centre and the near edge of the label, 0 if the label spans
  // the centre. With a radius of 100 and a rise of 60, the circle is 80 wide to each side there,
  // so the label stays at least 80 from the centre.
  const double rise = std::max({place.top() - origin.y(), origin.y() - place.bottom(), 0.0});
  if (rise < wedge.outerRadius) {
    const double aside = std::sqrt(wedge.outerRadius * wedge.outerRadius - rise * rise);
    if (way.x() >= 0)
      place.moveLeft(std::max(place.left(), origin.x() + aside));
    else
      place.moveRight(std::min(place.right(), origin.x() - aside));
  }
  labels_.addIfClear(label.text, place & QRectF(0, place.top(), width(), place.height()));
}

// In a column beside the pie, each as near to its wedge as the others let it be. The smallest wedges go
// without when the column is full.
void PieSeries::drawCallouts(std::vector<WedgeLabel> labels, bool onTheRight) {
  double room = height();
  // Needs the labels from the largest wedge on, so it comes before the sort by height. The last
  // label needs no gap below it: three labels of 12 fill a height of 44 exactly, leaving room at
  // -4, and are kept. Once one is dropped, the smaller ones after it are too.
  std::erase_if(
      labels, [&](const WedgeLabel& label) { return (room -= label.size.height() + labelGap) < -labelGap; });
  const auto* pie = dynamic_cast<PieChart*>(chart());
  const double radius = pie ? pie->fullRadius() : 0;
  const auto elbowOf = [&](const WedgeLabel& label) {
    // The bend lies 8 pixels outside the whole pie, so lines from inner rings clear the outer ones
    // as well.
    return projectRim(label.wedge.pointAt(label.wedge.middleAngle(), radius + calloutLength / 2 - 1));
  };
  std::ranges::sort(labels, {}, [&](const WedgeLabel& label) { return elbowOf(label).y(); });

  // The first pass pushes overlapping labels down, the second pushes them up from the bottom edge.
  // With a height of 100, labels of 12 and wanted tops of 80 and 85, the first gives 80 and 96,
  // the second 72 and 88. The top stays within the series because the labels kept above fit
  // together.
  std::vector<double> tops;
  double limit = 0;
  for (const WedgeLabel& label : labels) {
    tops.push_back(std::max(elbowOf(label).y() - label.size.height() / 2, limit));
    limit = tops.back() + label.size.height() + labelGap;
  }
  limit = height();
  for (size_t i = labels.size(); i-- > 0; limit = tops[i] - labelGap)
    tops[i] = std::min(tops[i], limit - labels[i].size.height());

  const Ref<IStroke> given = stroke("calloutStroke"_n);
  const double side = onTheRight ? 1 : -1, edge = width() / 2 + side * (radius + calloutLength);
  for (size_t i = 0; i < labels.size(); ++i) {
    const WedgeLabel& label = labels[i];
    // Text is cut to what lies between the column and the edge of the series: 28 pixels for a
    // width of 300 and a radius of 100. Under 10 pixels the label goes, and its line with it.
    const QSizeF size(std::min(label.size.width(), width() / 2 - radius - calloutLength - labelGap),
                      label.size.height());
    if (size.width() < 10) continue;
    if (given)
      given->apply(drawing(), {QPointF(), ownSize()});
    else
      drawing().lineStyle(1, label.color);
    drawing().polyline({projectRim(label.wedge.pointAt(label.wedge.middleAngle(), label.wedge.outerRadius)),
                        elbowOf(label),
                        {edge, tops[i] + size.height() / 2}});
    labels_.add(label.text,
                {QPointF(onTheRight ? edge + labelGap : edge - labelGap - size.width(), tops[i]), size});
  }
}

}  // namespace sarvik
