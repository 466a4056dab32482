/*
 * Places the samples of a series on its axes, and draws and finds them there. Changes to data or
 * styles merely mark things as stale and tell the axes and the chart through extentChanged();
 * plotted() reads the list when somebody next asks. The axes learn from extent() what they must
 * cover, and pixelOf() turns numbers into pixels, on which points, bounds, markers and the search
 * for hits rest. It needs both axes, so methods check hasAxes() before they ask for places.
 * Stacking is validated before extents or items are taken from the samples.
 */
#include "toolkit/charts/series/cartesian_series.h"

#include <QScopedValueRollback>
#include <QSet>

#include "core/class_info.h"
#include "toolkit/charts/axes/date_time_axis.h"
#include "toolkit/charts/axes/numeric_axis.h"
#include "toolkit/charts/cartesian/axis_chart.h"
#include "toolkit/charts/series/stacked_series.h"
#include "toolkit/lengths.h"
#include "toolkit/painting/painting.h"

namespace sarvik {

KV_REGISTER(CartesianSeries, Series, "mx.charts.chartClasses")
    .member("offset")
    .transient()
    .property("horizontalAxis", &CartesianSeries::horizontalAxis, &CartesianSeries::setHorizontalAxis)
    .property("verticalAxis", &CartesianSeries::verticalAxis, &CartesianSeries::setVerticalAxis)
    .property("dataTransform", &CartesianSeries::dataTransform)
    .property("stacker", &CartesianSeries::stacker)
    .silent();

CartesianSeries::CartesianSeries() : transform_(make<DataTransform>(this)) {}

// --- axes ---

void CartesianSeries::setHorizontalAxis(Axis* axis) {
  assign(horizontalAxis_, axis, "horizontalAxis"_n, [this] { resolveAxes(); });
}

void CartesianSeries::setVerticalAxis(Axis* axis) {
  assign(verticalAxis_, axis, "verticalAxis"_n, [this] { resolveAxes(); });
}

StackedSeries* CartesianSeries::stacker() const {
  return dynamic_cast<StackedSeries*>(parent());
}

void CartesianSeries::resolveAxes() {
  resolveAxis(Dimension::Horizontal, horizontalAxis_);
  resolveAxis(Dimension::Vertical, verticalAxis_);
}

void CartesianSeries::resolveAxis(Dimension dimension, Axis* axis) {
  // The series' own axis goes first, then that of its stacker, then the default of the chart. If
  // there is none, the transform gets null and hasAxes() is false.
  if (!axis && stacker()) axis = stacker()->dataTransform()->getAxis(dimension);
  if (auto* holder = dynamic_cast<AxisChart*>(chart()); !axis && holder)
    axis = &holder->defaultAxis(dimension);
  transform_->setAxis(dimension, axis);
}

void CartesianSeries::join(ObservableList* inheritedData) {
  // The axes must stand in the transform before the data comes in, as fields() takes them from
  // there.
  resolveAxes();
  Series::join(inheritedData);
}

void CartesianSeries::parentChanged(Component* parent) {
  Series::parentChanged(parent);
  extentChanged();
}

void CartesianSeries::styleChanged(Name name) {
  Series::styleChanged(name);
  // Of the named styles these two count as touching the extents; a call without a name does too.
  if (!name || name == "radius"_n || name == "maxRadius"_n) extentChanged();
}

bool CartesianSeries::hasAxes() const {
  return transform_->getAxis(Dimension::Horizontal) && transform_->getAxis(Dimension::Vertical);
}

Dimension CartesianSeries::keyDimension() const {
  // Bars lie on their side, with the keys along the vertical axis and the values along the
  // horizontal one.
  return stacks() == Stacks::AsBars ? Dimension::Vertical : Dimension::Horizontal;
}

Dimension CartesianSeries::valueDimension() const {
  return stacks() == Stacks::AsBars ? Dimension::Horizontal : Dimension::Vertical;
}

void CartesianSeries::setSlot(Slot slot) {
  slotWidth_ = slot.width;
  setOffset(slot.offset);
}

// --- data ---

void CartesianSeries::setDraft(ObservableList* numbers) {
  draft_ = numbers;
  invalidateData();
}

void CartesianSeries::invalidateData() {
  // Nothing is read here: after several changes in a row, the next plotted() reads the list once,
  // from its start.
  isRead_ = false;
  extentChanged();
}

bool CartesianSeries::itemAppended(int index) {
  // Below itemsRead() the item stands among those already read, where reading on from the end
  // would miss it, so the answer is false. Otherwise `isRead_` stays set and plotted() reads just
  // the new tail.
  if (index < plotted_.itemsRead()) return false;
  extentChanged();
  return true;
}

// Without a key field the items stand at their indexes, which have all changed.
bool CartesianSeries::firstItemRemoved() {
  if (!isRead_ || fields().key.isEmpty() || !plotted_.dropFirst()) return false;
  extentChanged();
  return true;
}

void CartesianSeries::extentChanged() {
  for (Dimension dimension : {Dimension::Horizontal, Dimension::Vertical, Dimension::Radius})
    if (Axis* axis = transform_->getAxis(dimension)) axis->invalidateLabels();
  if (auto* holder = dynamic_cast<AxisChart*>(chart())) holder->invalidateStacking();
}

DataFields CartesianSeries::fields() const {
  DataFields fields{.keyAxis = transform_->getAxis(keyDimension()),
                    .valueAxis = transform_->getAxis(valueDimension())};
  // With a draft the field names stay empty, and the axes alone are given.
  if (draft_) return fields;
  const bool isBar = stacks() == Stacks::AsBars;
  fields.key = isBar ? yField_ : xField_;
  fields.value = isBar ? xField_ : yField_;
  fields.minimum = minField_;
  fields.areOfPeriods =
      (isBar || stacks() == Stacks::AsColumns) && dynamic_cast<DateTimeAxis*>(fields.keyAxis.get());
  return fields;
}

// Parse functions may ask for the samples while they are read: they get none.
PlottedData& CartesianSeries::plotted() {
  const Ref<ObservableList> list = shownData();
  // Samples are current as long as the list has not outgrown them: with 100 read and a length of
  // 103, the last three are still to come.
  if (isReading_ || (isRead_ && (!list || plotted_.itemsRead() >= list->length()))) return plotted_;
  const QScopedValueRollback reading(isReading_, true);
  PlottedData samples = std::exchange(plotted_, {});
  // The samples were moved out first, so a nested call finds `plotted_` empty. `isRead_` is set
  // before reading, not after, so that an invalidateData() from within a parse function is not
  // lost. A null list gets here only if nothing was read, and then the first condition spares it
  // the dereference.
  if (!std::exchange(isRead_, true) || !samples.readAppended(*list, fields())) samples.read(list, fields());
  plotted_ = std::move(samples);
  return plotted_;
}

DataExtent CartesianSeries::extent(Dimension dimension) {
  // Stacking goes first, since the tops and bottoms below depend on it.
  if (auto* holder = dynamic_cast<AxisChart*>(chart())) holder->validateStacking();
  const PlottedData& data = plotted();
  if (dimension == keyDimension()) {
    DataExtent extent = data.keyExtent();
    extent.needsSlots = stacks() == Stacks::AsColumns || stacks() == Stacks::AsBars;
    return extent;
  }
  const auto extentOf = [](const NumberColumn& numbers) -> DataExtent {
    const NumberColumn::Extremes extremes = numbers.extremes();
    return {.minimum = extremes.lowest, .maximum = extremes.highest};
  };
  if (dimension == Dimension::Radius) return extentOf(data.radii());
  DataExtent extent = extentOf(data.tops());
  if (!data.isStacked()) extent.add(extentOf(data.bottoms()));
  // Unstacked columns with a minimum field float: one from 40 to 60 does not call for zero on the
  // axis.
  extent.needsZero = stacks() != Stacks::Never && (minField_.isEmpty() || data.isStacked());
  return extent;
}

// --- places ---

double CartesianSeries::pixelOf(Dimension dimension, double number) const {
  constexpr double far = 1e7;
  // Positions run from 0 to 1, and upwards in the vertical, while pixels run down: 0.25 in a
  // height of 200 is pixel 150. The axis must be set.
  const double position = transform_->getAxis(dimension)->positionOf(number);
  return limitedLength(dimension == Dimension::Horizontal ? position * width() : (1 - position) * height(),
                       far);
}

double CartesianSeries::numberAt(Dimension dimension, double pixel) const {
  // The inverse of pixelOf(): pixel 150 of 200 gives 0.25 again. An empty size would divide by
  // zero, which between() rules out beforehand.
  return transform_->getAxis(dimension)->numberAt(dimension == Dimension::Horizontal ? pixel / width()
                                                                                     : 1 - pixel / height());
}

QPointF CartesianSeries::localToData(QPointF point) const {
  if (!hasAxes()) return {unset, unset};
  return {numberAt(Dimension::Horizontal, point.x()), numberAt(Dimension::Vertical, point.y())};
}

QPointF CartesianSeries::dataToLocal(QPointF numbers) const {
  if (!hasAxes()) return {unset, unset};
  return {pixelOf(Dimension::Horizontal, numbers.x()), pixelOf(Dimension::Vertical, numbers.y())};
}

IndexRange CartesianSeries::between(double from, double to) {
  const PlottedData& data = plotted();
  if (!hasAxes() || ownSize().isEmpty()) return {};
  return data.between(numberAt(keyDimension(), from), numberAt(keyDimension(), to));
}

std::vector<IndexRange> CartesianSeries::stretches(IndexRange range, double pixels) {
  const KeyColumn& keys = plotted().keys();
  const Dimension dimension = keyDimension();
  const double step = dimension == Dimension::Horizontal ? pixels : -pixels;
  std::vector<IndexRange> result;
  // With room for all samples at this width, each is a stretch of its own.
  if (double(range.size()) * pixels <= (dimension == Dimension::Horizontal ? width() : height())) {
    for (size_t i = range.begin; i < range.end; ++i) result.push_back({i, i + 1});
    return result;
  }
  size_t reach = 1;  // the next one is mostly as long as the last
  for (size_t begin = range.begin; begin < range.end; begin = result.back().end) {
    // The number at the next cell border, with cells counted from pixel 0: at a width of 2, a key
    // at pixel 7.3 reaches up to 8. On a vertical axis the negative step looks upwards, and the
    // same key reaches to 6.
    const double limit = numberAt(dimension, (std::floor(pixelOf(dimension, keys[begin]) / step) + 1) * step);
    size_t from = begin + 1, to = std::min(begin + reach + 2, range.end);
    // Narrows the search around the expected end. From 100 with a `reach` of 10, a key 107 below
    // the limit leaves 108 to 112 to search; if the key at 112 is below it too, the window opens
    // to the end of the range. `from` stays past `begin`, so a stretch is never empty and the loop
    // moves on.
    if (const size_t guess = std::min(begin + reach, to) - 1; guess > from + 2 && keys[guess - 2] < limit)
      from = guess - 1;
    if (to < range.end && keys[to] < limit) to = range.end;
    const size_t end = keys.firstFrom(limit, {from, to});
    result.push_back({begin, end});
    reach = end - begin;
  }
  return result;
}

std::vector<size_t> CartesianSeries::outstandingPositions(size_t most) {
  const PlottedData& data = plotted();
  if (!hasAxes()) return {};
  const bool isBounded = dynamic_cast<NumericAxis*>(&keyAxis());
  // The margin keeps samples that lie right on an end of the axis from being lost to rounding.
  const IndexRange range = isBounded ? data.between(keyAxis().numberAt(-1e-9), keyAxis().numberAt(1 + 1e-9))
                                     : IndexRange{0, data.size()};
  // Each group gives up to two positions, hence the factor: 1000 samples with `most` at 720 go in
  // groups of 3, which makes 334 groups and at most 668 positions.
  const size_t stride = range.size() <= most ? 1 : 2 * range.size() / most + 1;
  std::vector<size_t> positions;
  for (size_t begin = range.begin; begin < range.end; begin += stride) {
    const size_t end = std::min(begin + stride, range.end);
    NumberColumn::Extremes wanted = data.tops().extremes({begin, end});
    for (size_t i = begin; i < end; ++i) {
      const double value = data.tops()[i];
      // A NaN value equals neither extreme and is left out, even in a group of one. An extreme is
      // unset once found, so repeated values are taken once, and the positions stay in ascending
      // order.
      if (value != wanted.lowest && value != wanted.highest) continue;
      positions.push_back(i);
      if (value == wanted.lowest) wanted.lowest = unset;
      if (value == wanted.highest) wanted.highest = unset;
    }
  }
  return positions;
}

double CartesianSeries::pixelSize() const {
  constexpr double mostColumns = 8000;
  const QTransform transform = toStage();
  const double density = std::hypot(transform.m11(), transform.m12()) * Painting::instance().pixelRatio();
  // One screen pixel in local units, but at most 1 unless the series is very large: a density of 2
  // gives 0.5, and a width of 16000 gives at least 2.
  return std::max(density > 1 ? 1 / density : 1, std::max(width(), height()) / mostColumns);
}

double CartesianSeries::bottomAt(size_t position) {
  const NumberColumn& bottoms = plotted().bottoms();
  // A bottom that the axis cannot place gives way to the base number.
  const bool hasOne = position < bottoms.size() && std::isfinite(valueAxis().positionOf(bottoms[position]));
  return hasOne ? bottoms[position] : valueAxis().baseNumber();
}

QPointF CartesianSeries::pointAt(size_t position) {
  return dataToLocal({plotted().keys()[position], plotted().tops()[position]});
}

double CartesianSeries::markerRadius() const {
  return std::clamp(lengthOrZero(number("radius"_n)), 0.0, 1000.0);
}

QRectF CartesianSeries::boundsAt(size_t position) {
  const double radius = markerRadius();
  return {pointAt(position) - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius)};
}

// --- items ---

Value CartesianSeries::valueAt(Dimension dimension, size_t position, const Value& item) {
  const DataFields names = fields();
  const PlottedData& data = plotted();
  if (dimension == keyDimension())
    return names.key.isEmpty() ? keyAxis().valueOfNumber(data.keys()[position])
                               : FieldReader(names.key)(item);
  // A stacked item carries its top here, and ownValueOf() goes back to the field for the tip: with
  // a top of 15 for a value of 5, the tip says 5.
  return data.isStacked() ? Value(data.tops()[position]) : FieldReader(names.value)(item);
}

Ref<ChartItem> CartesianSeries::itemAt(int position) {
  if (auto* holder = dynamic_cast<AxisChart*>(chart())) holder->validateStacking();
  // Callers pass -1 for "nothing found" and get null.
  if (position < 0 || position >= itemCount() || !hasAxes() || !shownData()) return nullptr;
  const int index = plotted().indexAt(position);
  if (index >= shownData()->length()) return nullptr;
  auto item = make<ChartItem>();
  item->setElement(this);
  item->setIndex(index);
  item->setItem(shownData()->getItemAt(index));
  const QPointF point = pointAt(position);
  item->setX(point.x());
  item->setY(point.y());
  item->setMin(pixelOf(valueDimension(), bottomAt(position)));
  item->setBounds(boundsAt(position));
  item->setXValue(valueAt(Dimension::Horizontal, position, item->item()));
  item->setYValue(valueAt(Dimension::Vertical, position, item->item()));
  if (const QString radius = fields().radius; !radius.isEmpty())
    item->setZValue(FieldReader(radius)(item->item()));
  return item;
}

std::vector<Ref<HitData>> CartesianSeries::findDataPoints(double x, double y, double sensitivity) {
  if (!interactive()) return {};
  const double reach = markerRadius() + sensitivity;
  const IndexRange range = between(std::max(x - reach, -1.0), std::min(x + reach, width() + 1));
  const PlottedData& data = plotted();
  if (range.size() == 0 || x + reach < 0 || x - reach > width()) return {};
  // Pixels run down while numbers usually run up, so the two ends are put in order first.
  const auto [lowest, highest] =
      std::minmax({numberAt(Dimension::Vertical, std::max(y - reach, -1.0)),
                   numberAt(Dimension::Vertical, std::min(y + reach, height() + 1))});
  const bool hasOwnSizes = data.radii().size() > 0;
  double nearest = reach;
  int found = -1;
  for (size_t i = range.begin; i < range.end; ++i) {
    if (!(data.tops()[i] >= lowest && data.tops()[i] <= highest)) continue;
    const QPointF way = dataToLocal({data.keys()[i], data.tops()[i]}) - QPointF(x, y);
    const double distance = std::sqrt(QPointF::dotProduct(way, way));
    // Equal distances pass, so of two samples on one spot the later wins. Where samples have radii
    // of their own, `reach` alone is too generous, and the point must also lie within the sample's
    // own bounds.
    if (distance > nearest || (hasOwnSizes && !(distance <= boundsAt(i).width() / 2 + sensitivity))) continue;
    nearest = distance;
    found = int(i);
  }
  const Ref<ChartItem> item = itemAt(found);
  if (!item) return {};
  return {hitOn(item, nearest)};
}

Value CartesianSeries::ownValueOf(const ChartItem& item, Dimension dimension) const {
  if (dimension == valueDimension() && plotted_.isStacked()) return FieldReader(fields().value)(item.item());
  return dimension == Dimension::Horizontal ? item.xValue()
         : dimension == Dimension::Vertical ? item.yValue()
                                            : item.zValue();
}

QString CartesianSeries::dataTipText(const HitData& hit) const {
  QString tip = displayName().isEmpty() ? QString() : "<b>" + displayName().toHtmlEscaped() + "</b><BR/>";
  if (!hit.chartItem()) return tip;
  for (Dimension dimension : {Dimension::Horizontal, Dimension::Vertical, Dimension::Radius}) {
    const Ref<Axis> axis = transform_->getAxis(dimension);
    if (!axis) continue;
    if (!axis->displayName().isEmpty()) tip += "<i>" + axis->displayName().toHtmlEscaped() + ":</i> ";
    tip += axis->formatForScreen(ownValueOf(*hit.chartItem(), dimension)).toHtmlEscaped() + u'\n';
  }
  return tip;
}

// --- drawing ---

void CartesianSeries::drawMarkers(bool withEffects) {
  constexpr size_t crowd = 2000;
  const double radius = markerRadius();
  const IndexRange range = radius > 0 ? between(-radius, width() + radius) : IndexRange();
  const QRectF view = QRectF(QPointF(), ownSize()).adjusted(-radius, -radius, radius, radius);
  const PlottedData& data = plotted();
  // A crowd shows one marker for each cell, the first that falls into it. A radius of 4 gives
  // cells of 6 pixels; with radii from the data, 40 gives 10. Cells are never below 3.
  const double cell = std::max(data.radii().size() > 0 ? radius / 4 : 1.5 * radius, 3.0);
  std::vector<size_t> positions;
  std::vector<QRectF> places;
  QSet<QPoint> taken;
  for (size_t i = range.begin; i < range.end; ++i) {
    const QPointF point = pointAt(i);
    if (std::isnan(point.y()) || !view.contains(point)) continue;
    if (range.size() > crowd) {
      const qsizetype before = taken.size();
      taken.insert((point / cell).toPoint());
      if (taken.size() == before) continue;
    }
    positions.push_back(i);
    places.push_back(boundsAt(i));
  }
  // With effects a new marker grows out of its centre, from an empty rectangle.
  const auto origin = [](const QRectF& place) { return QRectF(place.center(), place.center()); };
  drawItems(positions, std::move(places), withEffects ? std::function(origin) : nullptr);
}

std::vector<QRectF> CartesianSeries::drawItems(const std::vector<size_t>& positions,
                                               std::vector<QRectF> places,
                                               const std::function<QRectF(const QRectF&)>& origin) {
  constexpr size_t mostComponents = 1000;  // more have about a pixel each, and are drawn as plain shapes
  if (origin) places = motion_.step(std::move(places), origin);
  renderers_.use(itemRendererStyle());
  if (renderers_.isEmpty()) return places;

  Ref<ShapeRenderer> shape = renderers_.shape();
  // Drafts and large numbers of items do without components. The standard renderer is made for
  // this one drawing and takes the styles of the series.
  if (!shape && (draft_ || places.size() > mostComponents))
    shape = dynamic_cast<ShapeRenderer*>(createRenderer(standardItemRenderer(), *this).get());
  std::vector<Ref<ChartItem>> items;
  if (shape) {
    const Ref<IFill> area = fill("fill"_n);
    Ref<IStroke> line = stroke("stroke"_n);
    // A fully transparent stroke counts as none, or beginShape() would still shrink the place for
    // its weight.
    if (auto* plain = dynamic_cast<Stroke*>(line.get()); plain && plain->alpha() <= 0) line = nullptr;
    for (const QRectF& place : places) shape->drawItem(drawing(), place, area, line);
  } else {
    for (size_t i = 0; i < std::min(positions.size(), places.size()); ++i)
      if (const Ref<ChartItem> item = itemAt(int(positions[i]))) {
        // During a motion the place differs from the final bounds that itemAt() has set.
        item->setBounds(places[i]);
        items.push_back(item);
      }
  }
  // After drawing with a shape the list is empty, which removes the components of an earlier
  // drawing.
  renderers_.show(items);
  return places;
}

}  // namespace sarvik
