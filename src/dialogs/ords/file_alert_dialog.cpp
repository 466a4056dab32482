/*
 * Lays out a narrow dialog with centred text and no close button, whose OK starts disabled until
 * setOkEnabled turns it on.
 */
#include "dialogs/ords/file_alert_dialog.h"

#include "toolkit/controls/containers/control_bar.h"

namespace sarvik {

FileAlertDialog::FileAlertDialog() {
  setWidth(300);
  setShowCloseButton(false);
  text_ = add(Design::paragraph("", {}));
  text_->setStyle("textAlign"_n, "center");
  ok_ = addButton("OK", {this, &Dialog::close});
  ok_->setEnabled(false);
  controlBar()->setStyle("horizontalAlign"_n, "center");
}

}  // namespace sarvik
