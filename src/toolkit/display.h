#pragma once

#include "platform/window.h"
#include "toolkit/input/keyboard.h"
#include "toolkit/input/pointer.h"

namespace sarvik {

// The stage in its window: the window's input becomes events, and what has changed on the stage is painted
// into it.
class Display : public WindowContent {
 public:
  static Display& instance();
  void open(const QString& title, QSize size, bool fullScreen = false);
  void close();

  Window* window() const { return window_.get(); }  // none before it is open
  Pointer& pointerInput() { return pointer_; }
  Keyboard& keyboard() { return keyboard_; }

  void resize(QSizeF size) override;
  QRegion paint(QImage& picture, double pixelRatio, bool everything) override;
  void pointer(const PointerInput& input) override;
  void touch(const TouchInput& input) override;
  bool key(const KeyInput& input) override;
  void inputMethod(const QInputMethodEvent& event) override;
  QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;
  void activate(bool active) override;
  bool mayClose() override;

 private:
  Display();
  void settle();  // after each input and frame: cursor and input method follow the focus

  Pointer pointer_;
  Keyboard keyboard_;
  std::unique_ptr<Window> window_;
};

}  // namespace sarvik
