#include "platform/dialogs.h"

#include <QDialog>
#include <QGuiApplication>
#include <QWindow>

namespace sarvik {

void showOverProgram(QDialog* dialog) {
  dialog->setAttribute(Qt::WA_DeleteOnClose);
  dialog->setWindowModality(Qt::ApplicationModal);
  dialog->winId();  // makes its window
  dialog->windowHandle()->setTransientParent(QGuiApplication::focusWindow());
  dialog->show();
}

}  // namespace sarvik
