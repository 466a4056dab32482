#pragma once

#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/sliders/ranged_control.h"

namespace sarvik {

// A number to type, between a button that lowers it and one that raises it. A button that is held repeats.
class NumericStepper : public RangedControl {
  KV_OBJECT(NumericStepper)
  KV_MEMBER(double, stepSize, setStepSize, 1)

 public:
  NumericStepper();

  TextInput& textInput() const { return *input_; }
  Button& upButton() const { return *up_; }
  void setEnabled(bool enabled) override;
  void setFocus() override { input_->setFocus(); }
  double baselinePosition() const override { return input_->baselinePosition(); }

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  Ref<Button> addStepButton(const QString& label, int way);
  void step(int way);
  void repeat(Button& button, int way, double delay);
  void takeTyped();
  void keyPressed(KeyboardEvent& event);

  Ref<TextInput> input_;
  Ref<Button> down_, up_;
  double shown_ = unset;
  bool isTyped_ = false;
  bool hasRepeated_ = false;
  PendingCall nextStep_;
};

}  // namespace sarvik
