#pragma once

#include "toolkit/controls/containers/title_window.h"

namespace sarvik {

// Asks how a hosted widget is to be loaded again.
class ReloadActionDlg : public TitleWindow {
  KV_OBJECT(ReloadActionDlg)

 public:
  const QString& result() const { return result_; }  // "0", "1" or "2"; null until Apply is pressed
  // Shows it. After Apply, `chosen` gets the number of the choice, unless the receiver is gone.
  void ask(Object* receiver, std::function<void(int choice)> chosen);

 private:
  void addChoice(const QString& name, const QString& label, const QString& toolTip);
  void apply();
  void close() { dispatch("close"_n); }

  QString result_;
};

}  // namespace sarvik
