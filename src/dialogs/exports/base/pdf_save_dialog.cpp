/*
 * Hands finished bytes to the platform for saving, either from a dialog that first shows name and
 * size, or directly through offerFile(). The dialog keeps a failure in view and lets the user
 * press Save again; offerFile() has no window for that and uses an alert.
 */
#include "dialogs/exports/base/pdf_save_dialog.h"

#include <QLocale>

#include "connectors/notices.h"
#include "platform/files.h"
#include "runtime/settings/settings.h"
#include "toolkit/application.h"

namespace sarvik {

PdfSaveDialog::PdfSaveDialog(const QString& defaultFileName, const QByteArray& bytesToSave,
                             const QString& warning)
    : Dialog("Save the file"), defaultFileName_(cleanFileName(defaultFileName)), bytesToSave_(bytesToSave) {
  setWidth(380);
  add(Design::paragraph(defaultFileName_, "title"));
  // Without decimals and in steps of 1000, so 2,300,000 bytes read as 2 MB.
  add(Design::paragraph(QLocale().formattedDataSize(bytesToSave.size(), 0, QLocale::DataSizeSIFormat),
                        "hint"));
  if (!warning.isEmpty()) warn(warning);
  addButton("Save", {this, &PdfSaveDialog::save});
  addButton("Cancel", {this, &PdfSaveDialog::close});
}

void PdfSaveDialog::save() {
  Files::instance().save(defaultFileName_, bytesToSave_, this, [this](const QString& error) {
    // Null means saved; any other text, even an empty one, keeps the dialog open.
    if (error.isNull()) return close();
    warn("The file was not saved: " + error);
  });
}

void PdfSaveDialog::warn(const QString& text) {
  // Made on first need and then reused, so a newer message replaces the older one.
  if (!warning_) warning_ = add(Design::paragraph({}, "warning"));
  warning_->setText(text);
}

void offerFile(const QString& name, const QByteArray& bytes) {
  const QString stem = name.startsWith(u'.') ? SarvikSettings::sarvikName : "";  // only an ending
  Files::instance().save(cleanFileName(stem + name), bytes, &Application::instance(),
                         [](const QString& error) {
                           if (!error.isNull()) Notices::instance().alert(error, "The file was not saved");
                         });
}

}  // namespace sarvik
