/*
 * Sends key events to an opened window and looks at the code that reaches its content.
 */
#include "platform/window.h"

#include <gtest/gtest.h>
#include <QGuiApplication>
#include <QWindow>

namespace sarvik {
namespace {

// Content that ignores everything but keys and remembers the last code.
class Typed : public WindowContent {
 public:
  void resize(QSizeF) override {}
  QRegion paint(QImage&, double, bool) override { return {}; }
  void pointer(const PointerInput&) override {}
  void touch(const TouchInput&) override {}
  bool key(const KeyInput& input) override {
    code = input.code;
    return true;
  }
  void inputMethod(const QInputMethodEvent&) override {}
  QVariant inputMethodQuery(Qt::InputMethodQuery) const override { return {}; }
  void activate(bool) override {}
  bool mayClose() override { return true; }

  int code = 0;
};

TEST(Window, TakesNoSignForAKeyThatMovesTheCaret) {
  Typed content;
  const std::unique_ptr<Window> window = Window::open(content, "Keys", {100, 100});
  const auto codeOf = [&](int key) {
    QKeyEvent event(QEvent::KeyPress, key, Qt::NoModifier);
    // The first window of the application is taken to be the one opened above.
    QCoreApplication::sendEvent(QGuiApplication::allWindows().constFirst(), &event);
    return content.code;
  };
  // Qt numbers these keys by their characters, so "%" to "(" are 37 to 40, which in the common key
  // codes are the arrows. Passed on unchanged, they would move the caret.
  for (const char sign : QByteArray("!\"#$%&'()*+,-./:;<=>?@[\\]^_`{|}~")) EXPECT_EQ(codeOf(sign), 0) << sign;
  EXPECT_EQ(codeOf(Qt::Key_Left), KeyCode::Left);
  EXPECT_EQ(codeOf(Qt::Key_A), 'A');
}

}  // namespace
}  // namespace sarvik
