#pragma once

#include "toolkit/controls/containers/title_window.h"

namespace sarvik {

class RadioButton;

// A modal window that lets the user choose one of a few actions; the first is selected.
class ActionDialog : public TitleWindow {
  KV_OBJECT(ActionDialog)

 public:
  const QString& result() const { return result_; }  // the value of the choice; null until Apply is pressed
  // Shows it. After Apply, `chosen` gets the result, unless the receiver is gone.
  void ask(Object* receiver, std::function<void(const QString& result)> chosen);

 protected:
  virtual void addChoices() {}
  RadioButton& addChoice(const QString& value, const QString& label);

 private:
  void apply();
  void close() { dispatch("close"_n); }

  QString result_;
};

}  // namespace sarvik
