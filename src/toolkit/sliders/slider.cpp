/*
 * Builds, measures and draws a slider: track, thumb, labels, and one shape for ticks and
 * highlight. commitProperties picks the skins for the current state, measure makes the labels and
 * finds the thickness, and updateDisplay places the parts. Positions are reckoned along and across
 * the track for both directions alike, and rectAt turns them into real rectangles at the end. A
 * drag enters through heldAt_ and lag_, from which both the thumb and the end of the highlight
 * follow.
 */
#include "toolkit/sliders/slider.h"

#include "core/class_info.h"
#include "core/list.h"
#include "toolkit/input/input_events.h"
#include "toolkit/lengths.h"
#include "toolkit/sliders/slider_skins.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(Slider, RangedControl, "")
    .element("mx", "Slider")
    .member("dataTipFormatFunction")
    .bindingOnly()
    .style("thumbSkin", StyleType::Class, SliderThumbSkin::staticClass())
    .style("trackSkin", StyleType::Class, SliderTrackSkin::staticClass())
    .style("thumbSize", StyleType::Number, 14)
    .style("trackThickness", StyleType::Number, 4)
    .style("showTrackHighlight", StyleType::Boolean, false)
    .style("themeColor", StyleType::Color)
    .style("borderColor", StyleType::Color, 0x919999)
    .style("fillColors", StyleType::List, make<List>(std::vector<Value>{0xFFFFFF, 0xE6E6E6}))
    .style("trackColors", StyleType::List, make<List>(std::vector<Value>{0xEEEEEE, 0xFFFFFF}))
    .style("tickColor", StyleType::Color, 0x6F7777)
    .style("tickLength", StyleType::Number, 3)
    .style("tickThickness", StyleType::Number, 1)
    .style("tickOffset", StyleType::Number, -6)
    .style("labelOffset", StyleType::Number, -8)
    .style("dataTipPrecision", StyleType::Number, 2)
    .style("dataTipPlacement", StyleType::Text)
    .style("dataTipOffset", StyleType::Number, 16)
    .style("slideDuration", StyleType::Number, 300)
    .style("focusThickness", StyleType::Number, 2)
    .event("thumbPress")
    .event("thumbDrag")
    .event("thumbRelease");

KV_REGISTER(HSlider, Slider, "").element("mx", "HSlider");
KV_REGISTER(VSlider, Slider, "").element("mx", "VSlider");

Slider::Slider() : marks_(make<Shape>()) {
  // Besides holding the drawing, this shape is the key under which the thumb's glide is started,
  // finished and cancelled.
  addChrome(marks_);
  // Track and thumb get no pointer events of their own; a press anywhere reaches the slider, which
  // decides by distance whether the thumb was meant.
  setMouseChildren(false);
  setTabEnabled(true);
  addEventListener("mouseDown"_n, {this, &Slider::pressed});
  addEventListener("keyDown"_n, {this, &Slider::keyPressed});
  // A drag has listeners on the stage, which would stay there if the slider left in the middle of
  // it.
  addEventListener("removedFromStage"_n, {this, &Slider::endDrag});
  addEventListener("rollOver"_n, Listener(this, [this](Event&) { setHovered(true); }));
  addEventListener("rollOut"_n, Listener(this, [this](Event&) { setHovered(false); }));
}

void Slider::styleChanged(Name name) {
  RangedControl::styleChanged(name);
  track_.hostStyleChanged(*this, name);
  thumb_.hostStyleChanged(*this, name);
  invalidateProperties();
}

void Slider::commitProperties() {
  RangedControl::commitProperties();
  track_.show(*this, getStyle("trackSkin"_n), QStringLiteral("trackSkin"));
  const QString state = !enabled()    ? QStringLiteral("thumbDisabledSkin")
                        : isDragged() ? QStringLiteral("thumbDownSkin")
                        : isHovered_  ? QStringLiteral("thumbOverSkin")
                                      : QStringLiteral("thumbUpSkin");
  // A style named after the state wins if there is one. Otherwise thumbSkin serves all states and
  // is told the state's name, by which SliderThumbSkin chooses its colours.
  thumb_.show(*this, getStyle(getStyle(state).isUndefined() ? "thumbSkin"_n : Name(state)), state);
  invalidateLayout();
}

// --- where things are: `along` runs from the minimum's end, `across` from the side of ticks and labels ---

QRectF Slider::rectAt(double along, double length, double across, double thickness) const {
  if (!isVertical()) return {along, across, length, thickness};
  // Counted from the bottom: in a height of 100, a piece of length 20 at 10 along gets y = 70.
  return {across, ownSize().height() - along - length, thickness, length};
}

std::vector<double> Slider::ticks() const {
  constexpr int mostTicks = 1000;
  std::vector<double> ticks;
  if (tickValues_) {
    // Ticks outside the bounds are dropped, and so is NaN, which equals nothing.
    for (const Value& tick : *tickValues_)
      if (tick.toNumber() == within(tick.toNumber())) ticks.push_back(tick.toNumber());
    return ticks;
  }
  // The small addition saves the last tick from rounding: 0.3 / 0.1 comes out just below 3. An
  // interval of 0 gives infinity or NaN here, which the next line turns away.
  const double steps = (maximum() - minimum()) / tickInterval_ + 1e-6;
  // Above 1000 steps no ticks are drawn at all.
  if (!(tickInterval_ > 0) || !(steps >= 0 && steps <= mostTicks)) return ticks;
  for (int step = 0; step <= int(steps); ++step) ticks.push_back(minimum() + step * tickInterval_);
  return ticks;
}

double Slider::labelRoom() const {
  double room = 0;
  // The extent across the track, which is the height of a label in a horizontal slider and its
  // width in a vertical one.
  for (const Ref<TextField>& field : labelFields_)
    room = std::max(room, turned({field->width(), field->height()}).height());
  return room;
}

// From the middle of the track to the farthest of thumb, ticks and labels.
double Slider::roomBeforeTrack() const {
  const double thumb = turned(thumb_.preferredSize()).height() / 2;
  const double track = track_.preferredSize().height() / 2;
  double room = thumb;
  // With the default styles the ticks reach 2 + 6 + 3 = 11 from the middle of the track, more than
  // the thumb's 7.
  if (!ticks().empty()) room = std::max(room, track - number("tickOffset"_n) + number("tickLength"_n));
  // By default labels begin 2 + 8 = 10 from the middle, so labels 16 high need 26.
  if (!labelFields_.empty()) room = std::max(thumb, track - number("labelOffset"_n)) + labelRoom();
  return std::ceil(lengthOrZero(room));
}

double Slider::trackLine() const {
  const double before = roomBeforeTrack(), after = turned(thumb_.preferredSize()).height() / 2;
  // Spare room is split evenly: with 40 across, 11 before and 7 after, the line is at 11 + 11 =
  // 22.
  return before + std::floor((turned(ownSize()).height() - before - after) / 2);
}

double Slider::endMargin() const {
  // Half a thumb is kept free at both ends, so that the thumb does not stick out at the bounds.
  return turned(thumb_.preferredSize()).width() / 2;
}

double Slider::placeOf(double value) const {
  const double share = std::clamp(lengthOrZero((value - minimum()) / (maximum() - minimum())), 0.0, 1.0);
  // At a length of 160 with a thumb of 14, places run from 7 to 153, and 5 of 0 to 10 is at 80.
  return endMargin() + share * std::max(0.0, turned(ownSize()).width() - 2 * endMargin());
}

double Slider::valueAt(double place) const {
  // The reverse of placeOf. The share is not clamped here; within brings places beyond the ends
  // back to the bounds.
  const double share = (place - endMargin()) / (turned(ownSize()).width() - 2 * endMargin());
  return within(minimum() + share * (maximum() - minimum()));
}

QRectF Slider::thumbRect() const {
  const QSizeF size = turned(thumb_.preferredSize());
  // While held, the thumb stands at heldAt_, since without liveDragging value() is still the old
  // one. lag_ is what remains of a glide, and 0 at rest.
  const double middle = placeOf(isDragged() ? heldAt_ : value()) + lag_;
  return rectAt(std::round(middle - size.width() / 2), size.width(), trackLine() - size.height() / 2,
                size.height());
}

// --- passes ---

void Slider::makeLabels() {
  constexpr size_t mostLabels = 200;
  const size_t count = labels_ ? std::min(labels_->size(), mostLabels) : 0;
  // Fields are reused between passes; only the surplus is removed, and the loop below adds what is
  // lacking.
  for (; labelFields_.size() > count; labelFields_.pop_back()) removeChrome(labelFields_.back());
  while (labelFields_.size() < count) labelFields_.emplace_back(addChrome(make<TextField>(), Layer::Behind));
  for (size_t index = 0; index < count; ++index) {
    labelFields_[index]->setFormat(TextFormat::of(*this));
    labelFields_[index]->setAutoSize(QStringLiteral("left"));
    labelFields_[index]->setText((*labels_)[index].toText());
  }
}

void Slider::measure() {
  RangedControl::measure();
  // Has to come first, because roomBeforeTrack reads the sizes of the label fields.
  makeLabels();
  constexpr double length = 160, leastLength = 40;
  const double thickness = roomBeforeTrack() + std::ceil(turned(thumb_.preferredSize()).height() / 2);
  const QSizeF size = turned({length, thickness}), least = turned({leastLength, thickness});
  setMeasured(size.width(), size.height(), least.width(), least.height());
}

void Slider::updateDisplay(QSizeF size) {
  RangedControl::updateDisplay(size);
  // The track reaches past the thumb's outermost middle by half its thickness, so that its round
  // ends centre there. With a thumb of 14 and a track of 4 it starts at 7 - 2 = 5 and is 150 long
  // in 160.
  const double thickness = track_.preferredSize().height(), overhang = std::min(endMargin(), thickness / 2);
  const double length = std::max(0.0, turned(size).width() - 2 * (endMargin() - overhang));
  track_.place(rectAt(endMargin() - overhang, length, trackLine() - thickness / 2, thickness));
  thumb_.place(thumbRect());
  drawMarks();
  placeLabels();
}

void Slider::drawMarks() {
  Drawing& drawing = marks_->drawing();
  drawing.clear();
  const double thickness = track_.preferredSize().height(), edge = trackLine() - thickness / 2;
  const double tickWidth = number("tickThickness"_n), tickLength = number("tickLength"_n);
  const double tickEdge = edge + number("tickOffset"_n) - tickLength;
  for (const double tick : ticks())
    drawing.fillRect(rectAt(std::round(placeOf(tick) - tickWidth / 2), tickWidth, tickEdge, tickLength),
                     color("tickColor"_n), enabled() ? 1 : 0.4);
  if (!flag("showTrackHighlight"_n)) return;
  // The highlight starts where the track does and ends at the thumb's middle, following it through
  // a glide.
  const double start = endMargin() - std::min(endMargin(), thickness / 2);
  const double end = placeOf(isDragged() ? heldAt_ : value()) + lag_;
  drawing.beginFill(color(enabled() ? "themeColor"_n : "disabledColor"_n));
  drawing.roundRect(rectAt(start, std::max(0.0, end - start), edge, thickness), thickness / 2);
  drawing.endFill();
}

// Those at the ends stay inside the control.
void Slider::placeLabels() {
  // The edge of the labels that faces the track. Labels of different heights line up on it.
  const double length = turned(ownSize()).width(), end = trackLine() - roomBeforeTrack() + labelRoom();
  const int last = int(labelFields_.size()) - 1;
  for (int index = 0; index <= last; ++index) {
    TextField& field = *labelFields_[index];
    const QSizeF size = turned({field.width(), field.height()});
    // A single label goes to the middle. Three in a length of 160 with a margin of 7 are centred
    // at 7, 80 and 153.
    const double middle = endMargin() + (last > 0 ? double(index) / last : 0.5) * (length - 2 * endMargin());
    // The outer maximum wins for a label longer than the control, which then starts at 0.
    const double along = std::max(0.0, std::min(middle - size.width() / 2, length - size.width()));
    const QRectF rect = rectAt(along, size.width(), end - size.height(), size.height());
    field.setX(std::round(rect.x()));
    field.setY(std::round(rect.y()));
    field.setColor(color(enabled() ? "color"_n : "disabledColor"_n));
  }
}

}  // namespace sarvik
