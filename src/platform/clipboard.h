#pragma once

#include <QString>

namespace sarvik {

// The text that the device's programs share. Under Qt's "offscreen" platform the process has one of its own.
QString clipboardText();
void setClipboardText(const QString& text);

}  // namespace sarvik
