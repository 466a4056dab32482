/*
 * Stores a number as written, hands it out clamped, and sends events only when the clamped number
 * changes. Writes by code enter at setValue, those of the user at changeValue, which adds "change"
 * after "valueCommit".
 */
#include "toolkit/sliders/ranged_control.h"

#include "core/class_info.h"
#include "core/numbers.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(RangedControl, Component, "")
    .abstract()
    .property("value", &RangedControl::value, &RangedControl::setValue)
    .everyWrite()
    .event("change")
    .event("valueCommit");

void RangedControl::setValue(double value) {
  wanted_ = value;
  valueMayDiffer();
}

void RangedControl::valueMayDiffer() {
  const Ref<RangedControl> kept = this;
  invalidateLayout();
  // Updated before listeners run, so that a write from within one compares with the newest value.
  const double old = std::exchange(announced_, value());
  if (same(old, announced_)) return;
  announce("value"_n, old, value());
  dispatch("valueCommit"_n);
}

void RangedControl::changeValue(double value) {
  const Ref<RangedControl> kept = this;
  const bool differs = !same(within(value), this->value());
  setValue(within(value));
  if (differs) dispatch("change"_n);
}

double RangedControl::within(double value) const {
  if (value > maximum_) value = maximum_;
  // Checked last, so the minimum wins if the bounds are crossed.
  if (value < minimum_ || std::isnan(value)) value = minimum_;
  return std::isnan(value) ? 0 : value;
}

double RangedControl::snapped(double value, double step) const {
  // The maximum can be reached even off the steps: from 0 to 10 by 3, 10 stays 10 while 9.9
  // becomes 9.
  if (!(step > 0) || !std::isfinite(value / step) || value >= maximum_) return within(value);
  const double start = std::isfinite(minimum_) ? minimum_ : 0;
  constexpr int digits = 12;  // three steps of 0.1 are 0.3
  const double steps = textToNumber(toPrecision(std::round((value - start) / step) * step, digits));
  return within(textToNumber(toPrecision(start + steps, digits)));
}

void RangedControl::drawFocus(bool shown) {
  Component::drawFocus(shown && !Stage::instance().isFocusedByPointer());
}

}  // namespace sarvik
