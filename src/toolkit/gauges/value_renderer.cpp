/*
 * Keeps the value that a gauge element shows, glides to a new one and lets the pointer drag it.
 * During a glide shownFraction() mixes the start with the target by progress_, which the tween
 * from setValue() moves from 0 to 1. A press runs seize(), pointer moves run dragToPointer(), and
 * release() ends the drag. Dragging goes through setValue() too, but without a glide.
 */
#include "toolkit/gauges/value_renderer.h"

#include "core/class_info.h"
#include "toolkit/effects/tween.h"
#include "toolkit/input/follow_pointer.h"
#include "toolkit/stage.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(ValueRenderer, GaugeElement, "")
    .abstract()
    .property("value", &ValueRenderer::value, &ValueRenderer::setValue)
    .bindingOnly()
    .property("toolTip", &ValueRenderer::toolTip, &ValueRenderer::setToolTip)
    .transient()
    .event("change")
    .style("animationDuration", StyleType::Number, 500)
    .style("fill", StyleType::Object)
    .style("stroke", StyleType::Object);

ValueRenderer::ValueRenderer() {
  addEventListener("mouseDown"_n, {this, &ValueRenderer::seize});
}

double ValueRenderer::shownFraction() const {
  const GaugeScale* scale = this->scale();
  if (!scale) return 0;
  const double target = value_.isNone() ? 0 : scale->fractionOf(value_.toNumber());
  return isMoving() ? std::lerp(startFraction_, target, progress_) : target;
}

void ValueRenderer::setValue(const Value& value) {
  if (same(value_, value)) return;
  const bool glides = !isDragged_ && isOnView(*this) && !value_.isNone() && !value.isNone();
  // Taken before the value changes. In the middle of a glide this is the place shown now, such as
  // 0.5 halfway from 0.2 to 0.8, so the next glide starts there without a jump.
  const double from = shownFraction();
  assign(value_, value.isObject() ? Value(value.toNumber()) : value, "value"_n, [&] {
    if (isMoving()) Tween::cancel(this);
    // Makes shownFraction() give the new target, which the comparison below needs: a value that
    // lands on the same place starts no tween.
    progress_ = 1;
    invalidateDisplay();
    if (!glides || from == shownFraction()) return;
    constexpr double longest = 60'000;
    startFraction_ = from;
    progress_ = 0;
    const auto advance = [this](double progress) {
      progress_ = progress;
      invalidateDisplay();
    };
    Tween::start(this, std::min(number("animationDuration"_n), longest),
                 {{.member = "value"_n, .to = 1, .read = [] { return 0.0; }, .write = advance}},
                 {.easing = easing(QStringLiteral("Quintic.easeInOut"))});
  });
}

// --- dragging ---

void ValueRenderer::seize(Event& press) {
  if (!editable_) return;
  press.preventDefault();  // the finger scrolls nothing
  isDragged_ = true;
  told_ = value_;
  // The stage hears of a release outside of the element too. release() has to remove these
  // listeners with the same arguments.
  for (Name type : {"mouseUp"_n, "pointerCancel"_n})
    Stage::instance().addEventListener(type, {this, &ValueRenderer::release}, type == "mouseUp"_n);
  followPointer(*this, [this](QPointF) { dragToPointer(); });
  if (isSeizedAnywhere()) dragToPointer();
}

void ValueRenderer::dragToPointer() {
  // Keeps the element alive while listeners run, which may drop the last other reference to it.
  const Ref<Object> self(this);
  const GaugeScale* scale = this->scale();
  if (!isDragged_ || !scale) return;
  const double value = scale->valueAt(fractionAt(globalToLocal(Stage::instance().pointer())));
  if (!std::isfinite(value)) return;
  setValue(editMode_ == u"discrete" ? scale->snapped(value) : value);
  if (liveDragging_) tellOfDrag();
}

void ValueRenderer::release() {
  for (Name type : {"mouseUp"_n, "pointerCancel"_n})
    Stage::instance().removeEventListener(type, {this, &ValueRenderer::release}, type == "mouseUp"_n);
  // Cleared before the event, so that a value set by a "change" listener can glide.
  isDragged_ = false;
  tellOfDrag();
}

void ValueRenderer::tellOfDrag() {
  // told_ is renewed before the dispatch, so the same value isn't told twice in a row. Without
  // live dragging, a drag from 20 to 35 and back tells nothing, as told_ is still 20 at the
  // release.
  if (!same(std::exchange(told_, value_), value_)) dispatch("change"_n);
}

}  // namespace sarvik
