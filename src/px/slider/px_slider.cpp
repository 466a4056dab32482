/*
 * Wraps a toolkit slider as a widget that can be bound to a point. Setters store their values and
 * ask for a commit, and commitProperties carries them over to content_, together with the brushes
 * that the two skins read as styles. Events of the inner slider are sent on under their own names,
 * but a moved thumb is not copied back to value_.
 */
#include "px/slider/px_slider.h"

#include "core/class_info.h"
#include "dashboard/documents/live_source.h"
#include "dashboard/metadata/class_features.h"
#include "px/attributes/pelmet_setters.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/bindings/ord_value_listener.h"
#include "px/px_known_words.h"
#include "px/slider/px_slider_skins.h"

namespace sarvik {

KV_REGISTER(PxSlider, PxWidget, "com.tolvane.px.components")
    .element("px", "PxSlider")
    .feature(knownOrientations())
    .feature(PxElement{"Slider"})
    .feature(DataBinder{.defaultNumericProperty = "value", .acceptedDataType = DataType::RealTime})
    .property("value", &PxSlider::value, &PxSlider::setValue)
    .property("content", &PxSlider::content)
    .event("change")
    .event("thumbDrag")
    .event("thumbPress")
    .event("thumbRelease");

PxSlider::PxSlider() {
  content_->setStyle("thumbSkin"_n, PxSliderThumbSkin::staticClass());
  content_->setStyle("trackSkin"_n, PxSliderTrackSkin::staticClass());
  for (Name event : {"change"_n, "thumbDrag"_n, "thumbPress"_n, "thumbRelease"_n})
    content_->addEventListener(event, {this, &PxSlider::forward});
  addChrome(content_);
}

void PxSlider::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<SimplePropertySetter>({"orientation", "increment", "min", "max", "value"})
      .registerSetter<PelmetFillSetter>({"thumbBrush", "trackBrush"});
}

void PxSlider::setValue(double value) {
  isSample_ = false;
  // Raised for an equal value too, since the thumb may have been moved away from it.
  valueChanged_ = true;
  invalidateProperties();
  assign(value_, value, "value"_n);
}

void PxSlider::setEnabled(bool enabled) {
  PxWidget::setEnabled(enabled);
  invalidateProperties();
}

void PxSlider::brushChanged() {
  brushChanged_ = true;
  invalidateProperties();
}

bool PxSlider::awaitsPoint() const {
  // The initial 50 is a sample: while nothing has been written and a binding feeds "value", it
  // must not pass for a reading.
  return awaitsLiveValue(*this) || (isSample_ && isFedByPoint(ordValueListeners(), {"value"}));
}

void PxSlider::commitProperties() {
  PxWidget::commitProperties();
  // Has the commit run again when the live value is heard of, so that the thumb and the enabled
  // state follow.
  hearLiveValueOf(*this, {this, &Component::invalidateProperties});
  const bool isVertical = orientation_ == PxOrientation::ORIENTATION_VERTICAL;
  content_->setDirection(isVertical ? RuleDirection::Vertical : RuleDirection::Horizontal);
  content_->setStyle("dataTipPlacement"_n, isVertical ? "left" : "top");
  content_->setSnapInterval(increment_);
  // The range goes in before the value: with a maximum raised from 100 to 500, the slider knows of
  // 500 when 300 arrives.
  content_->setMinimum(min_);
  content_->setMaximum(max_);
  content_->setEnabled(enabled() && !awaitsPoint());
  content_->setStyle("thumbHidden"_n, awaitsPoint());
  // Not on other commits, or a change of the range or a brush would undo the user's move.
  if (std::exchange(valueChanged_, false)) content_->setValue(value_);
  // What is added below this line runs on brush changes alone.
  if (!std::exchange(brushChanged_, false)) return;
  content_->setStyle("thumbBrush"_n, PelmetFillSetter::decodeFromString(thumbBrush_, this));
  content_->setStyle("trackBrush"_n, PelmetFillSetter::decodeFromString(trackBrush_, this));
}

void PxSlider::updateDisplay(QSizeF size) {
  PxWidget::updateDisplay(size);
  place(*content_, clientRect());
}

}  // namespace sarvik
