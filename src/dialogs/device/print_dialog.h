#pragma once

#include "dialogs/device/page_modes.h"
#include "platform/printing.h"
#include "toolkit/choices/combo_box.h"
#include "toolkit/design/dialog.h"

namespace sarvik {

// Asks for printer, paper and copies. Its last printer is a PDF file, which every device has.
class PrintDialog : public Dialog {
 public:
  PrintDialog(QStringList printers, OnPrintConfirmed confirmed);
  static void ask(Object* receiver, OnPrintConfirmed confirmed);  // with the printers of the device

 private:
  ComboBox* addChoice(Container& row, const QString& caption, const QStringList& labels);
  bool makesFile() const { return printer_->selectedIndex() == printers_.size(); }
  void printerChosen();
  void confirm();

  const QStringList printers_;
  OnPrintConfirmed confirmed_;
  Ref<ComboBox> printer_, paper_, copies_;
  Ref<PageModes> orientation_;
  Ref<Button> print_;
};

}  // namespace sarvik
