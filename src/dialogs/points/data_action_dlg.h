#pragma once

#include "dialogs/points/parameter_input_box.h"
#include "live/definitions/data_action.h"
#include "live/values/value.h"
#include "toolkit/design/dialog.h"

namespace sarvik {

// Asks for the argument of a point's action and invokes it. It closes when the host has confirmed that;
// otherwise it says so and keeps what was entered.
class SarvikDataActionDlg : public Dialog {
 public:
  SarvikDataActionDlg();

  // Set before it is shown.
  Ref<SarvikDataAction> action;
  Ref<SarvikValue> sarvikValue;  // of the point; it is polled after each answer
  std::function<void(const Value& parameter)> preInvokeCallBack;
  ISarvikAPI::TextReply postInvokeCallBack;

  void show(bool modal = true) override;
  void invokeAction();

  ParameterInputBox& parameter() const { return *parameter_; }
  ComboBox& duration() const { return *duration_; }
  Button& invokeButton() const { return *invokeButton_; }
  Button& cancelButton() const { return *cancelButton_; }
  QString message() const { return message_->text(); }  // of what went wrong

 protected:
  void fill();
  void settleWidth();

 private:
  void askForPresentValue(SarvikDataDefinition& point);
  void answered(const QString& result);
  void setWaiting(bool waiting);
  void tell(const QString& message);

  Ref<ParameterInputBox> parameter_ = make<ParameterInputBox>();
  Ref<ComboBox> duration_;
  Ref<Container> parameterField_, durationField_;
  Ref<Text> question_, message_;
  Ref<Button> invokeButton_, cancelButton_;
  PendingCall patience_;  // runs while the host is waited for
  int round_ = 0;         // answers of earlier ones are not the present one's
};

// The same beside a row of a menu.
class SarvikDataActionSubMenu : public SarvikDataActionDlg {
 public:
  void showBeside(const QRectF& row);  // on the stage
};

}  // namespace sarvik
