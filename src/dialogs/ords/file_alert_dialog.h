#pragma once

#include "toolkit/design/dialog.h"

namespace sarvik {

// Tells how an upload or a deletion goes. Its caller enables the button when that is over.
class FileAlertDialog : public Dialog {
 public:
  FileAlertDialog();

  QString message() const { return text_->text(); }
  void setMessage(const QString& text) { text_->setText(text); }
  bool okEnabled() const { return ok_->enabled(); }
  void setOkEnabled(bool enabled) { ok_->setEnabled(enabled); }
  Button& okButton() const { return *ok_; }

 private:
  Ref<Text> text_;
  Ref<Button> ok_;
};

}  // namespace sarvik
