#pragma once

#include "toolkit/choices/drop_down.h"
#include "toolkit/container.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/dates/month_view.h"

namespace sarvik {

// A local day to type ("2026-03-04") or to pick from a calendar. It sends "change" when the user has entered
// a new one. A text that is none stays, in red, to be corrected; the date is then the last one.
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
  bool isUnreadable() const { return isUnreadable_; }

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
  void setUnreadable(bool unreadable);

  Ref<TextInput> input_ = make<TextInput>();
  Ref<Button> button_ = make<Button>();
  DropDown dropDown_{*this, [this] { close(); }};
  bool isUnreadable_ = false;
};

// For the button that confirms a form: what is being typed counts. False when a date field of the form cannot
// be read, which then has the focus.
bool takeTypedDates(Component& form);

}  // namespace sarvik
