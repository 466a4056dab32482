/*
 * Reads and writes plain text through Qt's clipboard, which needs an existing QGuiApplication.
 */
#include "platform/clipboard.h"

#include <QClipboard>
#include <QGuiApplication>

namespace sarvik {

QString clipboardText() {
  return QGuiApplication::clipboard()->text();
}

void setClipboardText(const QString& text) {
  QGuiApplication::clipboard()->setText(text);
}

}  // namespace sarvik
