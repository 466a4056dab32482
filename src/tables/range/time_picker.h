#pragma once

#include "toolkit/controls/text/text_input.h"

namespace sarvik {

// A local date and time to type: "2026-03-04 10:00:00", also without seconds or without time. It sends
// "change" when a new one was entered; what is none gives way to the last.
class TimePicker : public Component {
  KV_OBJECT(TimePicker)
  KV_MEMBER_THEN(Date, selectedDate, setSelectedDate, showDate, unset)

 public:
  TimePicker();

  TextInput& textInput() const { return *input_; }
  void setEnabled(bool enabled) override;

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  void showDate();
  void takeTyped();

  Ref<TextInput> input_ = make<TextInput>();
};

}  // namespace sarvik
