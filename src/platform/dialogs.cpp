#include "platform/dialogs.h"

#include <QDialog>
#include <QGuiApplication>
#include <QScreen>
#include <QWindow>

namespace sarvik {

void showOverProgram(QDialog* dialog) {
  dialog->setAttribute(Qt::WA_DeleteOnClose);
  dialog->setWindowModality(Qt::ApplicationModal);
  dialog->winId();  // makes its window
  dialog->windowHandle()->setTransientParent(QGuiApplication::focusWindow());
  // Its buttons must stay on a small screen.
  const QSize room = dialog->screen()->availableSize();
  dialog->setMinimumSize(dialog->minimumSizeHint().boundedTo(room));
  dialog->setMaximumSize(room);
  dialog->show();
}

}  // namespace sarvik
