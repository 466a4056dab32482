/*
 * Keeps one number and hands it on to the parts of the gauge. Setters only mark the properties as
 * stale; the commit then writes range and intervals into the scale and the limits into the track,
 * lets the base class commit, and last gives the value to the value renderer and the label. A drag
 * runs the other way, from the renderer's "change" through setValue to the gauge's own "change".
 * The constructor makes only the label: a value renderer has to be set before the first commit,
 * which uses it unchecked.
 */
#include "toolkit/gauges/numeric_gauge.h"

#include "core/class_info.h"
#include "core/listening.h"
#include "core/numbers.h"
#include "core/stored_as.h"

namespace sarvik {

KV_REGISTER(NumericGauge, Gauge, "")
    .abstract()
    .property("trackMinimum", &NumericGauge::trackMinimum, &NumericGauge::setTrackMinimum)
    .with(StoredAs{
        [](const Object& gauge) { return static_cast<const NumericGauge&>(gauge).writtenTrackMinimum(); }})
    .property("value", &NumericGauge::value, &NumericGauge::setValue)
    .property("valueRenderer", &NumericGauge::valueRenderer)
    .property("valueRenderers", &NumericGauge::valueRenderers)
    .property("scaleRenderers", &NumericGauge::scaleRenderers)
    .event("change")
    .style("showValueIndicator", StyleType::Boolean, true)
    .style("animationDuration", StyleType::Number, 500)
    .inheritedStyle("skinColor", StyleType::Color);

namespace {

// 1, 2 or 5 times a power of ten, for four to ten steps.
double roundStep(double range) {
  // A range of 240 has the power 10: steps of 10 and 20 are too many, and 50 is taken. For 700
  // even 50 gives 14 steps, so it falls through to 100. A range of 0 ends with a step of 0, for
  // which the scale has no ticks.
  const double power = std::pow(10, std::floor(std::log10(range / 10)));
  for (const double factor : {1, 2, 5})
    if (wholeCount(range / (power * factor)) <= 10) return power * factor;
  return power * 10;
}

}  // namespace

NumericGauge::NumericGauge() {
  setValueLabel(make<LabelElement>());
}

void NumericGauge::setValue(double value) {
  invalidateProperties();
  assign(value_, value, "value"_n);
}

void NumericGauge::setTrackMinimum(double value) {
  assign(trackMinimum_, value, "trackMinimum"_n, [this] { invalidateProperties(); });
}

void NumericGauge::setValueRenderer(const Ref<ValueRenderer>& renderer) {
  moveListeners(valueRenderer_, renderer, {{"change"_n, {this, &NumericGauge::takeDraggedValue}}});
  valueRenderer_ = renderer;
  invalidateElements();
}

void NumericGauge::takeDraggedValue() {
  // Listeners to the change may let go of the gauge.
  const Ref<Object> self(this);
  setValue(valueRenderer_->value().toNumber());
  dispatch("change"_n);
}

Ref<List> NumericGauge::valueRenderers() const {
  // A new list for each call: adding to it does not change the gauge.
  return make<List>(std::vector<Value>{valueRenderer_});
}

Ref<List> NumericGauge::scaleRenderers() const {
  return make<List>(std::vector<Value>{scaleRenderer()});
}

Gauge::Elements NumericGauge::valueElements() const {
  if (!pointsAtValue_) return {};
  return {valueRenderer_};
}

void NumericGauge::styleChanged(Name name) {
  Gauge::styleChanged(name);
  // Styles may change before there is a value renderer.
  if (valueRenderer_) valueRenderer_->setDefaultStyle("animationDuration"_n, getStyle("animationDuration"_n));
}

void NumericGauge::commitScale(GaugeScale& scale) const {
  scale.setMinimum(minimum_);
  scale.setMaximum(maximum_);
  // With NaN for both intervals, a range of 240 gets major ticks every 50 and minor ones every 25.
  const double major = std::isnan(majorTickInterval_) ? roundStep(maximum_ - minimum_) : majorTickInterval_;
  scale.setMajorTickInterval(major);
  scale.setMinorTickInterval(std::isnan(minorTickInterval_) ? major / 2 : minorTickInterval_);
}

void NumericGauge::commitProperties() {
  if (const Ref<GaugeScale> scale = this->scale()) commitScale(*scale);
  if (const Ref<TrackRenderer> track = this->track(); track && showsTrack()) {
    track->setMinimum(trackMinimum_);
    track->setMaximum(trackMaximum_);
  }
  const bool hasValue = !std::isnan(value_), isRead = hasValue && !awaitsReading();
  // An editable renderer stays among the elements even without a value, or the user would have
  // nothing to drag.
  const bool pointsAtValue = isRead || valueRenderer_->editable();
  // The list of elements is built anew at a commit, so this has to be marked before the base class
  // commits.
  if (std::exchange(pointsAtValue_, pointsAtValue) != pointsAtValue) invalidateElements();
  Gauge::commitProperties();
  // During a drag the renderer is the source of the value and must not be overwritten. A value
  // that still awaits its reading is withheld from the renderer, yet the label below shows it.
  if (!valueRenderer_->isDragged()) valueRenderer_->setValue(isRead ? Value(value_) : Value());
  valueLabel()->setText(hasValue ? numberToText(value_) : QStringLiteral(""));
}

}  // namespace sarvik
