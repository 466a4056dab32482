/*
 * Draws columns and bars as boxes, finds the one near a point and labels them. Both kinds share
 * the code, which asks isUpright() which way the keys run. boxOf() turns a key and two values into
 * pixels; boundsAt() gives it single samples, for hits and for labels that might be crossed, while
 * draw() first merges those that share a pixel. draw() hands its boxes to drawItems() and places
 * the labels by the boxes that come back.
 */
#include "toolkit/charts/series/column_series.h"

#include "core/class_info.h"
#include "toolkit/charts/renderers/series_colors.h"
#include "toolkit/lengths.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(BoxSeries, CartesianSeries, "mx.charts.series")
    .member("labelFunction")
    .bindingOnly()
    .style("labelPosition", StyleType::Text, "none");
KV_REGISTER(ColumnSeries, BoxSeries, "mx.charts.series").element("mx", "ColumnSeries");
KV_REGISTER(BarSeries, BoxSeries, "mx.charts.series").element("mx", "BarSeries");

QString itemLabel(const Function* labelFunction, CartesianSeries& series, int position) {
  // The reference keeps the function alive during the call, even if that gives the series another
  // one. Without a function the text comes from values(), not from tops(), where the box ends.
  const Ref<const Function> function = labelFunction;
  const Ref<ChartItem> item = series.itemAt(position);
  if (!item) return {};
  if (function) return fromValue<QString>(function->invoke({item, &series}));
  const Ref<Axis> axis = series.dataTransform()->getAxis(series.valueDimension());
  return axis->formatForScreen(axis->valueOfNumber(series.plotted().values()[position]));
}

const ClassInfo* BoxSeries::standardItemRenderer() const {
  return &BoxItemRenderer::staticClass();
}

// Of a whole category or data interval; it runs upwards for bars. Where the gaps between boxes would be
// a pixel here and none there, the boxes take up all of it.
double BoxSeries::slotPixels() const {
  // boxOf() multiplies the result by slotWidth(). With the default share the division cancels out,
  // so a category of 2 pixels gets a box of 2 pixels; from 3 pixels on the gaps stay.
  constexpr double narrowest = 3;
  const double pixels = lengthOrZero(keyAxis().slotWidth() * (isUpright() ? width() : -height()), 1e6);
  return std::abs(pixels) < narrowest ? pixels / Slot().width : pixels;
}

// Cut a little outside of the view, so that a gradient spans what is seen.
QRectF BoxSeries::boxOf(double key, double from, double to) const {
  const double middle = pixelOf(keyDimension(), key) + lengthOrZero(offset(), 1000) * slotPixels();
  double breadth = slotWidth() * std::abs(slotPixels());
  if (breadth > 6) breadth -= 1;  // a seam between neighbours
  const double reach = (isUpright() ? height() : width()) + 4;
  // Either end may come first in pixels, so they are sorted to keep the length from turning
  // negative. In a plot 200 high, ends at -500 and 150 become -4 and 150.
  const auto [start, end] = std::minmax({std::clamp(pixelOf(valueDimension(), from), -4.0, reach),
                                         std::clamp(pixelOf(valueDimension(), to), -4.0, reach)});
  return isUpright() ? QRectF(middle - breadth / 2, start, breadth, end - start)
                     : QRectF(start, middle - breadth / 2, end - start, breadth);
}

QRectF BoxSeries::boundsAt(size_t position) {
  const double bottom = bottomAt(position), top = plotted().tops()[position];
  return boxOf(plotted().keys()[position], bottom, std::isfinite(valueAxis().positionOf(top)) ? top : bottom);
}

QPointF BoxSeries::pointAt(size_t position) {
  const QPointF middle = boundsAt(position).center();
  const double end = pixelOf(valueDimension(), plotted().tops()[position]);
  return isUpright() ? QPointF(middle.x(), end) : QPointF(end, middle.y());
}

// Samples are looked up by the pixel of their key, but a box reaches half its breadth to both
// sides of its shifted middle. With a shift of 10 and a half breadth of 5, pixels 100 to 120 ask
// for keys from 85 to 115.
IndexRange BoxSeries::boxesBetween(double from, double to) {
  if (!hasAxes()) return {};
  const double shift = lengthOrZero(offset(), 1000) * slotPixels();
  const double half = slotWidth() * std::abs(slotPixels()) / 2;
  return between(from - shift - half, to - shift + half);
}

// The distance is 0 inside a box, else it runs to the nearest edge or corner: 3 beside and 4 above
// make 5. Of equally near boxes the later sample wins.
std::vector<Ref<HitData>> BoxSeries::findDataPoints(double x, double y, double sensitivity) {
  if (!interactive()) return {};
  const double along = isUpright() ? x : y;
  const IndexRange range = boxesBetween(std::max(along - sensitivity, 0.0),
                                        std::min(along + sensitivity, isUpright() ? width() : height()));
  double nearest = sensitivity;
  int found = -1;
  for (size_t i = range.begin; i < range.end; ++i) {
    if (std::isnan(plotted().tops()[i])) continue;
    const QRectF box = boundsAt(i);
    const double distance = std::hypot(std::max({box.left() - x, x - box.right(), 0.0}),
                                       std::max({box.top() - y, y - box.bottom(), 0.0}));
    if (distance > nearest) continue;
    nearest = distance;
    found = int(i);
  }
  const Ref<ChartItem> item = itemAt(found);
  if (!item) return {};
  return {hitOn(item, nearest)};
}

void BoxSeries::draw() {
  const PlottedData& data = plotted();
  if (!hasAxes()) return;
  std::vector<size_t> positions;
  std::vector<QRectF> boxes;
  // Those that share a pixel make one box.
  for (const IndexRange& stretch :
       stretches(boxesBetween(0, isUpright() ? width() : height()), pixelSize())) {
    // Extremes keep peaks visible in a crowd: tops of 3, 8 and -2 over bottoms of 0 give one box
    // from -2 to 8, at the key of the first sample.
    const NumberColumn::Extremes tops = data.tops().extremes(stretch);
    if (tops.isEmpty() && filterData()) continue;
    double low = bottomAt(stretch.begin), high = low;
    if (stretch.size() > 1 && data.bottoms().size() > 0) {
      low = std::min(low, data.bottoms().extremes(stretch).lowest);
      high = std::max(high, data.bottoms().extremes(stretch).highest);
    }
    // A bottom that the axis cannot place gives way to the base number, so that the box has a
    // finite start.
    if (!std::isfinite(valueAxis().positionOf(low))) low = valueAxis().baseNumber();
    positions.push_back(stretch.begin);
    boxes.push_back(
        boxOf(data.keys()[stretch.begin], std::min(low, tops.lowest), std::max(high, tops.highest)));
  }
  // In a data effect boxes grow from this line. If the base lies out of view, the nearer edge
  // serves.
  const double base =
      std::clamp(pixelOf(valueDimension(), valueAxis().baseNumber()), 0.0, isUpright() ? height() : width());
  boxes = drawItems(positions, std::move(boxes), [&](const QRectF& box) {
    return isUpright() ? QRectF(box.x(), base, box.width(), 0) : QRectF(base, box.y(), 0, box.height());
  });
  drawLabels(positions, boxes);
}

void BoxSeries::drawLabels(const std::vector<size_t>& positions, const std::vector<QRectF>& boxes) {
  constexpr size_t most = 200;
  const QString where = text("labelPosition"_n);
  const TextFormat format = TextFormat::of(*this);
  labels_.begin(format);
  // Positions and boxes are paired by index, so there are no labels while drawItems() returns
  // another number of boxes.
  if ((where == u"inside" || where == u"outside") && positions.size() == boxes.size() &&
      boxes.size() <= most) {
    labels_.avoidThoseOfEarlierSeries();
    for (size_t i = 0; i < boxes.size(); ++i) drawLabel(positions[i], boxes[i], format, where == u"inside");
  }
  labels_.end();
}

// Whether the edge of another column or bar would run through the characters.
bool BoxSeries::isCrossed(const QRectF& label) {
  // The trimmed margins may overlap a box. One that holds all the characters does no harm, as none
  // of its edges cuts them.
  const QRectF ink = label.adjusted(2, 3, -2, -3);
  for (const Ref<Series>& each : chart()->allSeries()) {
    auto* series = dynamic_cast<BoxSeries*>(each.get());
    if (!series || !series->visible() || !series->hasAxes()) continue;
    const IndexRange near = isUpright() ? series->boxesBetween(ink.left(), ink.right())
                                        : series->boxesBetween(ink.top(), ink.bottom());
    for (size_t i = near.begin; i < near.end; ++i)
      if (const QRectF box = series->boundsAt(i); box.intersects(ink) && !box.contains(ink)) return true;
  }
  return false;
}

void BoxSeries::drawLabel(size_t position, const QRectF& box, const TextFormat& format, bool inside) {
  constexpr double gap = 3;
  if (position >= plotted().size() || std::isnan(plotted().tops()[position]) || !hasAxes()) return;
  const bool rises = plotted().tops()[position] >= bottomAt(position), isStacked = plotted().isStacked();
  const QString label = itemLabel(labelFunction_, *this, int(position));
  const QSizeF size = measureText(label, format);
  const auto placed = [&](bool within) {
    QRectF place(QPointF(), size);
    place.moveCenter(box.center());
    if (const double spare = box.height() - size.height(); !isUpright() && spare > 0)
      place.moveTop(box.top() + spare * labelAlignment());
    const double length = isUpright() ? size.height() : size.width();
    // For a text 12 high this is -9 within and 9 outside: on a rising column with its top at 100
    // the middle of the label lands at 109 or 91.
    const double outwards = within ? -gap - length / 2 : gap + length / 2;
    if (isUpright())
      place.translate(0, (rises ? box.top() - outwards : box.bottom() + outwards) - place.center().y());
    else
      place.translate((rises ? box.right() + outwards : box.left() - outwards) - place.center().x(), 0);
    return place;
  };
  const QRectF view(QPointF(), ownSize());
  // The slack lets a text fill a tight box: one 12 high with its gap of 3 needs a column of 13,
  // not 15.
  const bool fitsInside = box.adjusted(-1, -2, 1, 2).contains(placed(true)) && view.contains(placed(true));
  const bool fitsOutside = !isStacked && view.contains(placed(false));
  if (!fitsInside && !fitsOutside) return;
  // The wish yields to the room: each place stands in when the other does not fit. On a stack the
  // outside is not offered, as the next box may begin there.
  inside = fitsInside && (inside || !fitsOutside);
  if (!inside && isCrossed(placed(false))) return;
  labels_.setColor(inside && !styles().given("color"_n) ? textColorOn(mainColor()) : format.color);
  labels_.addIfClear(label, placed(inside));
}

}  // namespace sarvik
