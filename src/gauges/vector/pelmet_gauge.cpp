/*
 * Turns a value into a needle angle, and a pointer position back into a value. Setters store and
 * invalidate; commitProperties builds the four parts when a skin style changed, and updateDisplay
 * then places label and parts, limits the value and sends the needle off through a tween. Two
 * numbers are kept: sourceValue_ as written, for the label and for storage, and value_, which
 * layout brings into the range. Pointer events lead to tapped, which reports the value and, with
 * live dragging, sets it.
 */
#include "gauges/vector/pelmet_gauge.h"

#include <QtMath>
#include "canvas/widgets/widget_chooser_helper.h"
#include "core/known_words.h"
#include "core/list_of.h"
#include "core/numbers.h"
#include "core/stored_as.h"
#include "dashboard/documents/live_source.h"
#include "gauges/parts/gauge_features.h"
#include "gauges/parts/gauge_label_renderer.h"
#include "gauges/vector/gauge_event.h"
#include "gauges/vector/gauge_skin.h"
#include "inspector/processor/property_rules.h"
#include "runtime/objects/list_items.h"
#include "toolkit/effects/tween.h"
#include "toolkit/filters/drop_shadow_filter.h"
#include "toolkit/stage.h"

namespace sarvik {

namespace {

// What the three lists of the alert bands are while nothing says otherwise.
Value usualAlertStyle(Name name) {
  if (name == "alertValues"_n) return make<List>(std::vector<Value>{50, 70, 100});
  if (name == "alertColors"_n) return make<List>(std::vector<Value>{0x00FF00u, 0xFF0000u});
  return name == "alertAlphas"_n ? Value(make<List>(std::vector<Value>{1, 1})) : Value();
}

void startAsPlacedVectorGauge(Component& widget) {
  const std::pair<Name, Value> styles[] = {{"backgroundColor", "#222222"},
                                           {"bezelColor", "#999999"},
                                           {"startAngle", 20},
                                           {"endAngle", 340},
                                           {"measureMarksColor", "#FFFFFF"},
                                           {"measureMarksAlpha", 1},
                                           {"indicatorColor", "#AA0000"},
                                           {"indicatorCrownColor", "#000000"},
                                           {"labelYOffsetRatio", "0.75"},
                                           {"showLabel", true}};
  for (const auto& [name, value] : styles) widget.setStyle(name, value);
  for (const Name list : {"alertValues"_n, "alertColors"_n, "alertAlphas"_n})
    widget.setStyle(list, usualAlertStyle(list));
}

// Turns "50,70,100" into a list of three whole numbers. The count is not compared with the colours
// here; the skin does that when it draws.
const auto alertValuesCommit = commitRule<PelmetGauge>(
    CommitStep::AlertValues, {"alertValues"}, [](PelmetGauge& gauge, const Edit& edit) {
      if (edit.value.isNone()) return gauge.setStyle("alertValues"_n, nullptr);
      const auto values = make<List>();
      for (const QString& piece : edit.value.toText().split(u',')) values->add(toInt32(parseInt(piece)));
      gauge.setStyle("alertValues"_n, values);
    });
const auto alertValuesRead =
    readRule<PelmetGauge>(ReadStep::AlertValues, {"alertValues"}, [](PelmetGauge& gauge, const Edit&) {
      return Value(listOf(itemsOf(gauge.getStyle("alertValues"_n).object()))->toText() + QStringLiteral(""));
    });

// In the order of Part. Each name is both the style that may supply a class and the name by which
// GaugeSkin picks its drawing.
constexpr const char* partNames[] = {"faceSkin", "indicatorSkin", "indicatorCrownSkin", "highlightSkin"};

}  // namespace

// `value` is stored through sourceValue(), so a value beyond the range is saved as written and not
// as layout limited it.
KV_REGISTER(PelmetGauge, Component, "com.lumbrae.controls")
    .element("lumbrae", "PelmetGauge")
    .feature(knownWords("valueScale", PelmetGauge::SCALE_LINEAR, PelmetGauge::SCALE_LOG))
    .include(takesOneNumber)
    .feature(InitialStyles{startAsPlacedVectorGauge})
    .member("labelFormatter")
    .bindingOnly()
    .member("labelFunction")
    .bindingOnly()
    .property("value", &PelmetGauge::value, &PelmetGauge::setValue)
    .changes("valueChanged")
    .with(StoredAs{[](const Object& gauge) { return static_cast<const PelmetGauge&>(gauge).sourceValue(); }})
    .property("diameter", &PelmetGauge::width, &PelmetGauge::setDiameter)
    .bindingOnly()
    .method("calculateAngleFromValue", &PelmetGauge::calculateAngleFromValue)
    .event("valueChanged")
    .event("gaugeClick")
    .inheritedStyle("color", StyleType::Color, 0xEFEFEFu)
    .style("backgroundColor", StyleType::Color, 0x222222u)
    .style("bezelColor", StyleType::Color, 0x999999u)
    .style("startAngle", StyleType::Number, 20)
    .style("endAngle", StyleType::Number, 340)
    .style("measureMarksColor", StyleType::Color, 0xFFFFFFu)
    .style("measureMarksAlpha", StyleType::Number, 1)
    .style("indicatorColor", StyleType::Color, 0xAA0000u)
    .style("indicatorCrownColor", StyleType::Color, 0u)
    .style("labelYOffsetRatio", StyleType::Number, 0.8)
    .style("alertValues", StyleType::List)
    .style("alertColors", StyleType::List)
    .style("alertAlphas", StyleType::List)
    .style("showLabel", StyleType::Boolean, true)
    .style("labelXOffset", StyleType::Number)
    .style("useBounceEffect", StyleType::Boolean)
    .style("labelStyleName", StyleType::Text)
    .style("faceSkin", StyleType::Class)
    .style("indicatorSkin", StyleType::Class)
    .style("indicatorCrownSkin", StyleType::Class)
    .style("highlightSkin", StyleType::Class);

PelmetGauge::PelmetGauge() {
  labelFunction_ = gaugeLabelFunction();
  label_->setTruncateToFit(false);
  setMouseChildren(false);
  addEventListener("click"_n, {this, &PelmetGauge::tapped});
  addEventListener("mouseDown"_n, {this, &PelmetGauge::pressed});
  addEventListener("mouseMove"_n, {this, &PelmetGauge::moved});
}

// An undefined alert style falls back to the usual lists; a null one is passed on as it is.
Value PelmetGauge::getStyle(Name name) const {
  const Value style = Component::getStyle(name);
  return style.isUndefined() ? usualAlertStyle(name) : style;
}

// Does not clamp: value_ may lie outside the range until the next updateDisplay.
void PelmetGauge::setValue(double value) {
  const double old = std::exchange(value_, value);
  sourceValue_ = value;
  invalidateDisplay();
  announce("value"_n, old, value);
}

// Brings back what a narrower range cut off: 150 written at a maximum of 100 is laid out as 100,
// and raising the maximum to 200 restores 150. The face is drawn again because its bands depend on
// the range.
void PelmetGauge::rangeChanged() {
  if (!same(value_, sourceValue_)) setValue(sourceValue_);
  invalidateDisplay();
  if (parts_[Face]) parts_[Face]->invalidateDisplay();
}

// Calls the base setters by name, since this class's setWidth and setHeight lead back here and
// would recurse without end.
void PelmetGauge::setDiameter(double diameter) {
  Component::setWidth(diameter);
  Component::setHeight(diameter);
}

// --- values and angles ---

static double angleOr(double angle, double otherwise) {
  constexpr double farthest = 3600;
  // Both 0 and NaN count as not given, so a startAngle style of 0 yields 45; other angles are kept
  // within ten turns either way.
  return angle == 0 || std::isnan(angle) ? otherwise : std::clamp(angle, -farthest, farthest);
}

double PelmetGauge::startAngle() const {
  return angleOr(number("startAngle"_n), 45);
}

double PelmetGauge::endAngle() const {
  return angleOr(number("endAngle"_n), 315);
}

// Widens the range to whole powers of ten: 5 to 300 gives 0 and 3, a scale from 1 to 1000. A
// minimum of 0 or less counts as 1.
std::pair<double, double> PelmetGauge::decades() const {
  return {std::floor(std::log(minimum_ > 0 ? minimum_ : 1) / std::log(10)),
          std::ceil(std::log(maximum_) / std::log(10))};
}

// On a linear scale of 0 to 100 with angles 20 to 340, 70 gives 20 + 320 * 0.7 = 244. On a
// logarithmic one over decades 0 to 3, 100 lies at two thirds, about 233. The result can pass the
// ends of the scale, so drawBands and updateDisplay clamp it. An empty range gives the start
// angle.
double PelmetGauge::calculateAngleFromValue(double value) const {
  const auto [low, high] = decades();
  const double fraction = valueScale_ == SCALE_LOG ? (std::log10(std::max(value, 1.0)) - low) / (high - low)
                                                   : (value - minimum_) / (maximum_ - minimum_);
  const double angle = startAngle() + (endAngle() - startAngle()) * fraction;
  return std::isfinite(angle) ? angle : startAngle();
}

// The inverse, for a share of the sweep: 0.5 over decades 0 to 3 gives 10 to the power of 1.5,
// about 31.6.
double PelmetGauge::valueAt(double fraction) const {
  if (valueScale_ != SCALE_LOG) return fraction * (maximum_ - minimum_) + minimum_;
  const auto [low, high] = decades();
  return std::pow(10, fraction * (high - low) + low);
}

// --- passes ---

void PelmetGauge::styleChanged(Name name) {
  Component::styleChanged(name);
  if (!name || name.text().endsWith(u"Skin")) {
    partsAreStale_ = true;
    invalidateProperties();
  }
  if (!name || name == "labelStyleName"_n) {
    const Value styleName = getStyle("labelStyleName"_n);
    label_->setStyleName(styleName.isText() ? styleName : Value());
  }
}

void PelmetGauge::commitProperties() {
  Component::commitProperties();
  // The flag is cleared before the parts are made, so a skin change that arrives meanwhile is kept
  // for the next pass.
  if (std::exchange(partsAreStale_, false)) makeParts();
}

void PelmetGauge::makeParts() {
  for (size_t i = 0; i < parts_.size(); ++i) {
    if (parts_[i]) removeChrome(parts_[i]);
    const ClassInfo* type = getStyle(partNames[i]).classInfo();
    const Ref<Object> made = type && type->isA(Skin::staticClass()) ? type->create() : nullptr;
    parts_[i] = made ? Ref(static_cast<Component*>(made.get())) : Ref<Component>(make<GaugeSkin>());
    parts_[i]->setName(QLatin1String(partNames[i]));
    parts_[i]->setStyleName(this);
    // Added just before the highlight, so the label lies over needle and crown but under the
    // glass.
    if (i == Highlight) addChrome(label_);
    // The needle turns, and a cached bitmap would have to be made again at each angle.
    addChrome(parts_[i])->setCacheAsBitmap(i != Needle);
  }
  // The new needle and crown start without shadow or rotation: forgetting the side makes
  // placeParts add the shadow, and turnNeedle takes over the current angle.
  shadowedSide_ = unset;
  turnNeedle(needleAngle_);
  invalidateDisplay();
}

void PelmetGauge::measure() {
  Component::measure();
  setMeasured(50, 50, 50, 50);
}

void PelmetGauge::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  if (!parts_[Face]) return;
  const double side = std::min(size.width(), size.height());
  const QRectF dial((size.width() - side) / 2, (size.height() - side) / 2, side, side);
  placeLabel(dial);
  placeParts(dial);
  // Nested min and max, because std::clamp needs ordered bounds; here a minimum above the maximum
  // simply wins. This change of value_ is not announced.
  value_ = std::max(std::min(value_, maximum_), minimum_);
  const auto [low, high] = std::minmax({startAngle(), endAngle()});
  swingTo(awaitsLiveValue(*this) ? startAngle() : std::clamp(calculateAngleFromValue(value_), low, high));
}

QString PelmetGauge::labelText() {
  // The formatter comes before the function, and plain number text is last. Each gets the value as
  // written, so the label can show 150 while the needle stands at 100.
  if (const Ref<Object> formatter = labelFormatter_; formatter && formatter->hasMember("format"_n))
    return fromValue<QString>(formatter->call("format"_n, {sourceValue_}));
  if (const Ref<Function> function = labelFunction_)
    return fromValue<QString>(function->invoke({this, sourceValue_}));
  return numberToText(sourceValue_);
}

void PelmetGauge::placeLabel(const QRectF& dial) {
  hearLiveValueOf(*this, {this, &Component::invalidateDisplay});
  label_->setText(labelText());
  // A percentage of the radius, hence 200: a dial 300 wide at 8 percent gives 12.
  const double fontSize = dial.width() * percentLabelFontSize_ / 200;
  if (!std::isnan(fontSize) && fontSize != label_->number("fontSize"_n))
    label_->setStyle("fontSize"_n, fontSize);
  label_->setActualSize(label_->preferredWidth() + 1, label_->preferredHeight());
  label_->move(dial.center().x() - label_->preferredWidth() / 2 + number("labelXOffset"_n),
               dial.top() + dial.height() * number("labelYOffsetRatio"_n, 0.8));
  label_->setVisible(flag("showLabel"_n, true));
}

void PelmetGauge::placeParts(const QRectF& dial) {
  for (const Ref<Component>& part : parts_) {
    // GaugeSkin draws around its own origin and so goes to the centre; other skins are placed by
    // their top left corner.
    const QPointF place = dynamic_cast<GaugeSkin*>(part.get()) ? dial.center() : dial.topLeft();
    part->setActualSize(dial.width(), dial.height());
    part->move(place.x(), place.y());
  }
  // The filters are made again just for a new side. The depth is 4 at a side of 300 and stays at 8
  // from 600 on.
  if (std::exchange(shadowedSide_, dial.width()) == dial.width()) return;
  const auto shadow = make<DropShadowFilter>();
  const double depth = std::min(dial.width() / 75, 8.0);
  shadow->setDistance(depth);
  shadow->setBlurX(depth * 1.5);
  shadow->setBlurY(depth * 1.5);
  shadow->setAlpha(0.5);
  for (const Part raised : {Needle, Crown}) parts_[raised]->setFilters({shadow});
}

// A swing that is under way ends first, unless a finger leads the needle.
void PelmetGauge::swingTo(double angle) {
  if (angle == targetAngle_) return;
  if (Tween::isTweened(this)) {
    // The new angle is not lost: when the running swing ends, onEnd invalidates the display, and
    // that layout calls swingTo with the value it then finds.
    if (!isPressed_) return;
    Tween::finish(this);
  }
  constexpr double duration = 800;
  targetAngle_ = angle;
  Tween::start(
      this, flag("useBounceEffect"_n, true) ? duration : 0,
      {{.member = "value"_n,
        .to = angle,
        .read = [this] { return needleAngle_; },
        .write = [this](double now) { turnNeedle(now); }}},
      {.easing = easing(QStringLiteral("Bounce.easeOut")), .onEnd = [this] { invalidateDisplay(); }});
}

void PelmetGauge::turnNeedle(double angle) {
  needleAngle_ = angle;
  parts_[Needle]->setRotation(angle);
}

// --- pointer ---

void PelmetGauge::pressed(PointerEvent& event) {
  if (!liveDragging_ || !stage()) return;
  isPressed_ = true;
  // Listens on the stage, so a release outside the gauge ends the drag too.
  stage()->addEventListener("mouseUp"_n, {this, &PelmetGauge::released}, true);
  tapped(event);
}

void PelmetGauge::moved(PointerEvent& event) {
  if (isPressed_ && liveDragging_) tapped(event);
}

void PelmetGauge::released() {
  isPressed_ = false;
  // Uses the shared stage, because the gauge itself may have left it during the drag. The
  // arguments must match the registration, or the listener would stay.
  Stage::instance().removeEventListener("mouseUp"_n, {this, &PelmetGauge::released}, true);
}

void PelmetGauge::tapped(PointerEvent& event) {
  event.stopImmediatePropagation();
  const QPointF way = globalToLocal(event.stagePoint) - QRectF(QPointF(), ownSize()).center();
  // Clockwise from six o'clock: straight left is 90, up is 180, right is 270, and the exact centre
  // counts as 0. With angles 20 to 340 on a scale of 0 to 100, a tap at 90 then gives 70 / 320,
  // about 21.9.
  const double angle =
      way.isNull() ? 0 : std::fmod(qRadiansToDegrees(std::atan2(-way.x(), way.y())) + 360, 360);
  if (angle < startAngle() || angle > endAngle()) return;
  const double span = endAngle() - startAngle();
  const double value = valueAt(span > 0 ? (angle - startAngle()) / span : 0);
  // Keeps the gauge alive in case a listener of "gaugeClick" lets go of it, as its members are
  // used afterwards.
  const Ref<PelmetGauge> self = this;
  dispatchEvent(*make<GaugeEvent>(value_, value, event.stagePoint));
  if (liveDragging_) setValue(value);
}

}  // namespace sarvik
