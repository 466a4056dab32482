/*
 * Joins a text input, two step buttons and the up and down keys into one control for a bounded
 * number. Typing only marks the text as pending; Enter, loss of focus or the next step reads it.
 * Changes go through changeValue of the base class, and updateDisplay writes the number back into
 * the input.
 */
#include "toolkit/sliders/numeric_stepper.h"

#include "core/class_info.h"
#include "core/numbers.h"
#include "toolkit/input/input_events.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(NumericStepper, RangedControl, "")
    .style("borderColor", StyleType::Color)
    .style("cornerRadius", StyleType::Number);

NumericStepper::NumericStepper() : input_(make<TextInput>()) {
  input_->setRestrict(QStringLiteral("0-9.,-"));
  input_->setStyleName(this);
  input_->setStyle("textAlign"_n, "center");
  input_->addEventListener("change"_n, Listener(this, [this](Event&) { isTyped_ = true; }));
  input_->addEventListener("enter"_n, {this, &NumericStepper::takeTyped});
  input_->addEventListener("focusOut"_n, {this, &NumericStepper::takeTyped});
  addChrome(input_);
  down_ = addStepButton(QStringLiteral("\u2212"), -1);
  up_ = addStepButton(QStringLiteral("+"), 1);
  addEventListener("keyDown"_n, {this, &NumericStepper::keyPressed});
}

Ref<Button> NumericStepper::addStepButton(const QString& label, int way) {
  Button* button = addChrome(make<Button>());
  button->setLabel(label);
  button->setTabEnabled(false);
  button->setStyleName(this);
  button->setStyle("textAlign"_n, "center");
  button->setStyle("paddingLeft"_n, 0);
  button->setStyle("paddingRight"_n, 0);
  button->addEventListener("buttonDown"_n, Listener(this, [this, button, way](Event&) {
                             constexpr double firstDelay = 450;
                             hasRepeated_ = false;
                             repeat(*button, way, firstDelay);
                           }));
  button->addEventListener("click"_n, Listener(this, [this, way](Event&) {
                             // After a hold that has repeated, the click on release must not add a
                             // step; a short press steps here once.
                             if (!std::exchange(hasRepeated_, false)) step(way);
                           }));
  return button;
}

// Calls itself for as long as the button is held: the first step comes after 450, later ones after
// 80 each.
void NumericStepper::repeat(Button& button, int way, double delay) {
  nextStep_.cancel();
  nextStep_ = after(delay, this, [this, &button, way] {
    if (!button.isHeld() || !button.enabled()) return;
    constexpr double interval = 80;
    hasRepeated_ = true;
    // Scheduled before stepping, so that nothing here touches the stepper after listeners of the
    // change have run.
    repeat(button, way, interval);
    step(way);
  });
}

void NumericStepper::step(int way) {
  const Ref<NumericStepper> kept = this;
  // Pending text is read first, so that typing 7 and pressing up gives 8 with steps of 1 from 0.
  takeTyped();
  if (stepSize_ > 0) changeValue(snapped(value() + way * stepSize_, stepSize_));
}

void NumericStepper::takeTyped() {
  if (!std::exchange(isTyped_, false)) return;
  const double typed = parseFloat(input_->text().replace(u',', u'.'));
  // Forces updateDisplay to rewrite the text even if the value stays: 99 typed at a maximum of 10
  // has to turn back into 10.
  shown_ = unset;
  changeValue(std::isnan(typed) ? value() : snapped(typed, stepSize_));
}

void NumericStepper::keyPressed(KeyboardEvent& event) {
  if (event.keyCode() != KeyCode::Up && event.keyCode() != KeyCode::Down) return;
  event.preventDefault();
  step(event.keyCode() == KeyCode::Up ? 1 : -1);
}

void NumericStepper::setEnabled(bool enabled) {
  RangedControl::setEnabled(enabled);
  input_->setEnabled(enabled);
}

void NumericStepper::measure() {
  RangedControl::measure();
  const TextFormat format = TextFormat::of(*this);
  double widest = 0;
  // The last step below the maximum can be the longest text: 0 to 1 in steps of 0.25 needs room
  // for 0.75.
  for (const double number : {minimum(), maximum(), snapped(maximum() - stepSize_, stepSize_)})
    widest = std::max(widest, measureLine(numberToText(number), format).width);
  constexpr double aroundText = 16;
  const double height = std::max(22.0, input_->preferredHeight());
  const double button = explicitHeight() > 0 ? explicitHeight() : height;
  setMeasured(std::ceil(widest) + aroundText + 2 * button, height, 2 * height + aroundText, height);
}

void NumericStepper::updateDisplay(QSizeF size) {
  RangedControl::updateDisplay(size);
  constexpr double gap = 2;
  // Square buttons, but at most a third of the width each: 60 by 22 gives buttons of 20 and leaves
  // 16 for the text.
  const double side = std::floor(std::min(size.height(), size.width() / 3));
  down_->setActualSize(side, size.height());
  input_->setActualSize(std::max(0.0, size.width() - 2 * (side + gap)), size.height());
  input_->move(side + gap, 0);
  up_->setActualSize(side, size.height());
  up_->move(size.width() - side, 0);
  down_->setEnabled(enabled() && !(value() <= minimum()));
  up_->setEnabled(enabled() && !(value() >= maximum()));
  // Text is written only for a new value, so a mere layout pass does not wipe out what is being
  // typed.
  if (std::exchange(shown_, value()) != value()) input_->setText(numberToText(value()));
}

}  // namespace sarvik
