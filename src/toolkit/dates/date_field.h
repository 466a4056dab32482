#pragma once

#include "toolkit/choices/drop_down.h"
#include "toolkit/container.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/dates/month_view.h"

namespace sarvik {

// A local day to type ("2026-03-04") or to pick from a calendar. It sends "change" when the user has entered
// a new one; a text that is none gives way to the last.
class DateField : public Component {
  KV_OBJECT(DateField)
  KV_MEMBER_THEN(Date, selectedDate, setSelectedDate, showDate, unset)  // unset: none

 public:
  DateField();

  TextInput& textInput() const { return *input_; }
  Button& calendarButton() const { return *button_; }
  void open();
  void close() { dropDown_.hide(); }
  Component* dropDown() const { return dropDown_.content(); }  // none while closed
  void setEnabled(bool enabled) override;

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

  virtual QString pattern() const { return QStringLiteral("yyyy-MM-dd"); }
  virtual void fillDropDown(Container& panel, MonthView& month);  // the month stands there already
  void enter(Date date);                                          // as the user does

 private:
  double buttonWidth() const;
  void showDate();
  void takeTyped();

  Ref<TextInput> input_ = make<TextInput>();
  Ref<Button> button_ = make<Button>();
  DropDown dropDown_{*this, [this] { close(); }};
};

}  // namespace sarvik
