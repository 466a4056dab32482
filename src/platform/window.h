#pragma once

#include <QImage>
#include <QInputMethodEvent>
#include <QRegion>
#include <memory>

#include "platform/input.h"

namespace sarvik {

// What stands in a window. Everything that the platform has to say arrives here, on the one thread; errors
// stay inside.
class WindowContent {
 public:
  virtual ~WindowContent() = default;

  virtual void resize(QSizeF size) = 0;
  // Brings the picture up to date and returns what has changed. It keeps its pixels from one call to the
  // next; `everything` says that they were lost.
  virtual QRegion paint(QImage& picture, double pixelRatio, bool everything) = 0;
  virtual void pointer(const PointerInput& input) = 0;
  virtual void touch(const TouchInput& input) = 0;
  virtual bool key(const KeyInput& input) = 0;  // whether somebody used it
  virtual void inputMethod(const QInputMethodEvent& event) = 0;
  virtual QVariant inputMethodQuery(Qt::InputMethodQuery query) const = 0;
  virtual void activate(bool active) = 0;  // the window came to the front, or lost the keys
  virtual bool mayClose() = 0;
};

// The one window of the program.
class Window {
 public:
  static std::unique_ptr<Window> open(WindowContent& content, const QString& title, QSize size,
                                      bool fullScreen = false);

  virtual ~Window() = default;
  virtual void requestPaint() = 0;
  virtual void bringToFront() = 0;
  virtual void setCursor(Qt::CursorShape shape) = 0;
  virtual void setTextInput(bool wanted) = 0;  // an input method and the on-screen keyboard
  virtual void textInputMoved() = 0;           // caret or surrounding text are others
  virtual void setTitle(const QString& title) = 0;
};

}  // namespace sarvik
