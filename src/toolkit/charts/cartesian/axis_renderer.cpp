/*
 * Draws one axis beside a data region and tells its chart how much room that takes. The chart
 * calls attach, then prepare with a length, then place with a band, and then renders. prepare
 * picks, measures and thins the labels and keeps the outcome, from which overhang and the drawing
 * methods work; sizes_ and labelSet_.labels must keep the same order and count. Positions run from
 * 0 to 1 along the axis, and pointAt turns them into coordinates.
 */
#include "toolkit/charts/cartesian/axis_renderer.h"

#include "core/class_info.h"
#include "core/stored_unless.h"
#include "toolkit/charts/axes/category_axis.h"
#include "toolkit/lengths.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(AxisRenderer, ChartElement, "mx.charts")
    .element("mx", "AxisRenderer")
    .property("axis", &AxisRenderer::axis, &AxisRenderer::setAxis)
    .with(storedUnless<AxisRenderer>([](const AxisRenderer& renderer) { return !renderer.hasOwnAxis(); }))
    .property("vertical", &AxisRenderer::vertical)
    .silent()
    .style("axisStroke", StyleType::Object)
    .style("tickStroke", StyleType::Object)
    .style("minorTickStroke", StyleType::Object)
    .style("tickPlacement", StyleType::Text, "outside")
    .style("minorTickPlacement", StyleType::Text, "outside")
    .style("tickLength", StyleType::Number, 4)
    .style("labelGap", StyleType::Number, 3)
    .style("showLabels", StyleType::Boolean, true)
    .style("showLine", StyleType::Boolean, true)
    .style("canDropLabels", StyleType::Boolean);

namespace {

constexpr double titleGap = 4;

// An unset style gives the default stroke. One that is set goes through as it is, which is why the
// callers check for null.
Ref<IStroke> axisStroke(const Component& renderer, Name style) {
  return renderer.getStyle(style).isUndefined() ? make<Stroke>(0x8494A0, 1, 0.6) : renderer.stroke(style);
}

// At the blank that is nearest to its middle.
QString inTwoLines(QString text) {
  // In "North East Asia" the middle is 7 and the blanks are at 5 and 10: the one at 5 is nearer
  // and becomes the break. On a tie the earlier one wins.
  const qsizetype middle = text.size() / 2, before = text.lastIndexOf(u' ', middle);
  const qsizetype after = text.indexOf(u' ', middle);
  const qsizetype blank = before < 0 || (after >= 0 && after - middle < middle - before) ? after : before;
  if (blank > 0 && !text.contains(u'\n')) text[blank] = u'\n';
  return text;
}

}  // namespace

void AxisRenderer::setAxis(Axis* axis) {
  assign(axis_, axis, "axis"_n, [this] { invalidateChart(); });
}

// A hidden renderer takes no room, so the chart has to be laid out again.
void AxisRenderer::setVisible(bool visible) {
  ChartElement::setVisible(visible);
  invalidateChart();
}

void AxisRenderer::styleChanged(Name name) {
  ChartElement::styleChanged(name);
  invalidateChart();
}

void AxisRenderer::attach(bool vertical, bool farSide, Axis* chartAxis) {
  vertical_ = vertical;
  farSide_ = farSide;
  chartAxis_ = chartAxis;
}

// An explicit placement beats the side given by attach. The words are not tied to a direction:
// "right" puts a horizontal axis on top.
bool AxisRenderer::isOnFarSide() const {
  if (placement_ == u"right" || placement_ == u"top") return true;
  return farSide_ && placement_ != u"left" && placement_ != u"bottom";
}

TextFormat AxisRenderer::labelFormat() const {
  TextFormat format = TextFormat::of(*this);
  format.align = vertical_ ? TextAlign::Right : TextAlign::Center;
  return format;
}

double AxisRenderer::tickLength() const {
  return std::clamp(lengthOrZero(number("tickLength"_n)), 0.0, 100.0);
}

double AxisRenderer::titleDepth() const {
  if (!axis() || axis()->title().isEmpty()) return 0;
  return measureText(axis()->title(), labelFormat()).height() + titleGap;
}

void AxisRenderer::measureLabels() {
  const TextFormat format = labelFormat();
  sizes_.clear();
  for (const AxisLabel& label : labelSet_.labels) {
    const QSizeF size = measureText(label.text, format);
    sizes_.emplace_back(std::ceil(size.width()), size.height());
  }
}

// Every so many labels stand clear of each other.
size_t AxisRenderer::clearStride(double length) const {
  // Half of both sizes is how far apart two centres must be; the 6 keeps a gap between words side
  // by side.
  const bool byHeight = vertical_ || isTurned_;
  const auto touch = [&](size_t a, size_t b) {
    const QSizeF both = sizes_[a] + sizes_[b];
    return std::abs(labelSet_.labels[b].position - labelSet_.labels[a].position) * length <
           (byHeight ? both.height() / 2 : both.width() / 2 + 6);
  };
  // Each longer stride is tried from the first label again. Labels 40 wide and 30 apart need 46,
  // so stride 1 fails and stride 2, with 60 between centres, holds.
  size_t stride = 1;
  for (size_t i = 0; i + stride < sizes_.size();) {
    if (touch(i, i + stride)) {
      ++stride;
      i = 0;
    } else {
      i += stride;
    }
  }
  return stride;
}

// Tries the labels in two lines. The texts are put back either way, but on success sizes_ keeps
// the two-line sizes; drawLabels breaks the texts again by isWrapped_.
bool AxisRenderer::wrapLabels(double length) {
  const std::vector<AxisLabel> whole = labelSet_.labels;
  for (AxisLabel& label : labelSet_.labels) label.text = inTwoLines(label.text);
  measureLabels();
  const bool fits = clearStride(length) == 1;
  labelSet_.labels = whole;
  if (!fits) measureLabels();
  return fits;
}

// Crowded labels are broken or turned where they may not be dropped. None ever touches another.
void AxisRenderer::thinOut(double length) {
  if (clearStride(length) == 1) return;
  const bool isOfCategories = dynamic_cast<CategoryAxis*>(axis());
  // Vertical labels skip this and are thinned at once. isTurned_ has to be set before the next
  // clearStride, which then compares heights; turned labels that still touch are thinned too.
  if (!vertical_ && !flag("canDropLabels"_n, !isOfCategories)) {
    isWrapped_ = isOfCategories && wrapLabels(length);
    isTurned_ = !isWrapped_;
  }
  const size_t stride = clearStride(length);
  if (stride == 1) return;
  std::vector<AxisLabel> kept;
  // The ticks are rebuilt from the labels that stay, so marks and grid lines match them.
  labelSet_.ticks.clear();
  for (size_t i = 0; i < labelSet_.labels.size(); i += stride) {
    kept.push_back(labelSet_.labels[i]);
    labelSet_.ticks.push_back(kept.back().position);
  }
  labelSet_.labels = std::move(kept);
  measureLabels();
}

double AxisRenderer::prepare(double length, double most) {
  const Ref<Axis> shown = axis();
  placedLabels_.reset();
  labelSet_ = shown ? shown->getLabels(length) : AxisLabelSet();
  if (!flag("showLabels"_n)) labelSet_.labels.clear();
  // Both flags are cleared first, as clearStride would otherwise judge by the last layout.
  isTurned_ = isWrapped_ = false;
  measureLabels();
  thinOut(length);
  length_ = length;

  const QString ticks = text("tickPlacement"_n);
  labelDistance_ = (ticks == u"outside" || ticks == u"cross" ? tickLength() : 0) +
                   std::clamp(lengthOrZero(number("labelGap"_n)), 0.0, 100.0);
  labelDepth_ = 0;
  for (const QSizeF& size : sizes_)
    labelDepth_ = std::max(labelDepth_, vertical_ || isTurned_ ? size.width() : size.height());
  // Vertical or turned labels are limited to the room that the chart grants, but never to less
  // than 40. With `most` at 60, a distance of 7 and no title, the limit is 53.
  constexpr double leastForALabel = 40;
  if (vertical_ || isTurned_)
    labelDepth_ = std::min(labelDepth_, std::max(most - labelDistance_ - titleDepth(), leastForALabel));
  return std::ceil(labelDistance_ + labelDepth_ + titleDepth()) + 1;
}

// Half the label, and 1 more, minus the room between its centre and the end. A label 40 wide at
// 0.02 of 500 sticks out by 20 + 1 - 10 = 11. A quarter of the length is the most.
double AxisRenderer::overhang(int end) const {
  if (sizes_.empty()) return 0;
  const size_t index = end == 0 ? 0 : sizes_.size() - 1;
  const double position = labelSet_.labels[index].position;
  const double half = (vertical_ || isTurned_ ? sizes_[index].height() : sizes_[index].width()) / 2;
  return std::clamp(half + 1 - (end == 0 ? position : 1 - position) * length_, 0.0, length_ / 4);
}

void AxisRenderer::place(const QRectF& band, const QRectF& bounds) {
  band_ = band;
  bounds_ = bounds;
}

void AxisRenderer::showOnly(std::vector<PlacedLabel> labels) {
  placedLabels_ = std::move(labels);
}

// The line lies on the edge of the band that faces the data, so negative distances reach into the
// data region.
QPointF AxisRenderer::pointAt(double position, double distance) const {
  const bool far = isOnFarSide();
  if (vertical_)
    return {far ? band_.left() + distance : band_.right() - distance,
            band_.bottom() - position * band_.height()};
  return {band_.left() + position * band_.width(), far ? band_.bottom() - distance : band_.top() + distance};
}

// With an empty band and no placed labels nothing is drawn, which lets a chart blank a renderer it
// has no room for.
void AxisRenderer::draw() {
  labels_.begin(labelFormat());
  if (placedLabels_) {
    if (flag("showLabels"_n))
      for (const PlacedLabel& label : *placedLabels_)
        labels_.addIfClear(label.text, label.place, label.turned);
  } else if (!band_.isEmpty()) {
    drawTicks(labelSet_.minorTicks, "minorTickStroke"_n, "minorTickPlacement"_n, tickLength() / 2);
    drawTicks(labelSet_.ticks, "tickStroke"_n, "tickPlacement"_n, tickLength());
    if (const Ref<IStroke> line = axisStroke(*this, "axisStroke"_n); line && flag("showLine"_n)) {
      line->apply(drawing(), band_);
      drawing().polyline({pointAt(0, 0), pointAt(1, 0)});
    }
    drawLabels();
    drawTitle();
  }
  labels_.end();
}

void AxisRenderer::drawTicks(const std::vector<double>& positions, Name stroke, Name placement,
                             double length) {
  const QString where = text(placement);
  const Ref<IStroke> line = positions.empty() || where == u"none" ? nullptr : axisStroke(*this, stroke);
  if (!line) return;
  line->apply(drawing(), band_);
  // With a length of 4, "outside" runs from 0 to 4, "inside" from -4 to 0, and "cross" from -4 to
  // 4.
  const double from = where == u"outside" ? 0 : -length, to = where == u"inside" ? 0 : length;
  for (const double position : positions)
    drawing().polyline({pointAt(position, from), pointAt(position, to)});
}

void AxisRenderer::drawLabels() {
  const bool far = isOnFarSide();
  for (size_t i = 0; i < sizes_.size(); ++i) {
    QSizeF size = sizes_[i];
    // The size is that of the level text, so the width is limited before a turned label swaps its
    // sides.
    size.setWidth(std::min(size.width(), vertical_ || isTurned_ ? labelDepth_ : bounds_.width()));
    if (isTurned_) size.transpose();
    const QPointF at = pointAt(labelSet_.labels[i].position, labelDistance_);
    QRectF place(vertical_ ? QPointF(far ? at.x() : at.x() - size.width(), at.y() - size.height() / 2)
                           : QPointF(at.x() - size.width() / 2, far ? at.y() - size.height() : at.y()),
                 size);
    if (!vertical_)
      place.moveLeft(std::max(bounds_.left(), std::min(place.left(), bounds_.right() - size.width())));
    const QString& text = labelSet_.labels[i].text;
    labels_.add(text, place, isTurned_, isWrapped_ ? inTwoLines(text) : text);
  }
}

void AxisRenderer::drawTitle() {
  if (titleDepth() == 0) return;
  const QString title = axis()->title();
  QSizeF size = measureText(title, labelFormat());
  const double room = vertical_ ? band_.height() : band_.width();
  if (room < std::min(size.width(), 3 * labelFormat().size)) return;  // only dots would be left
  size.setWidth(std::min(std::ceil(size.width()), room));
  // size itself stays untransposed, since its height is the depth of the title in both directions.
  QRectF place(QPointF(), vertical_ ? size.transposed() : size);
  place.moveCenter(pointAt(0.5, labelDistance_ + labelDepth_ + titleGap + size.height() / 2));
  labels_.add(title, place, vertical_);
}

}  // namespace sarvik
