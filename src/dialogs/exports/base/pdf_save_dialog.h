#pragma once

#include "toolkit/design/dialog.h"

namespace sarvik {

// Offers what an export has made. It stays until the file is on the device, or the user gives it up.
class PdfSaveDialog : public Dialog {
 public:
  PdfSaveDialog(const QString& defaultFileName, const QByteArray& bytesToSave, const QString& warning = {});

 private:
  void save();
  void warn(const QString& text);

  QString defaultFileName_;
  QByteArray bytesToSave_;
  Ref<Text> warning_;
};

// Straight to the file dialog; a failure is told by an alert.
void offerFile(const QString& name, const QByteArray& bytes);

}  // namespace sarvik
