/*
 * Shows one raster window and turns Qt's events into the program's own input types. Events enter
 * through event(), which runs handle() inside guard(); from there they reach WindowContent, many
 * by way of a helper that translates them. For painting, the content updates a picture that is
 * kept between calls, and the parts that changed are copied to the backing store and flushed. The
 * content is held by reference, so it must outlive the window.
 */
#include "platform/window.h"

#include <QBackingStore>
#include <QExposeEvent>
#include <QGuiApplication>
#include <QInputMethod>
#include <QPainter>
#include <QScreen>
#include <QStyleHints>
#include <QWindow>

#include "core/error.h"

namespace sarvik {

namespace {

Modifiers toModifiers(Qt::KeyboardModifiers modifiers) {
  return {modifiers.testFlag(Qt::ControlModifier), modifiers.testFlag(Qt::AltModifier),
          modifiers.testFlag(Qt::ShiftModifier)};
}

int toKeyCode(int key) {
  // Qt numbers these keys far above the codes wanted here, so they need a table. Several keys may
  // share a code, as Return and Enter do.
  static constexpr std::pair<int, int> codes[] = {{Qt::Key_Backspace, 8},
                                                  {Qt::Key_Tab, 9},
                                                  {Qt::Key_Backtab, 9},
                                                  {Qt::Key_Return, 13},
                                                  {Qt::Key_Enter, 13},
                                                  {Qt::Key_Shift, 16},
                                                  {Qt::Key_Control, 17},
                                                  {Qt::Key_Alt, 18},
                                                  {Qt::Key_Escape, 27},
                                                  {Qt::Key_PageUp, 33},
                                                  {Qt::Key_PageDown, 34},
                                                  {Qt::Key_End, 35},
                                                  {Qt::Key_Home, 36},
                                                  {Qt::Key_Left, 37},
                                                  {Qt::Key_Up, 38},
                                                  {Qt::Key_Right, 39},
                                                  {Qt::Key_Down, 40},
                                                  {Qt::Key_Insert, 45},
                                                  {Qt::Key_Delete, 127},
                                                  {Qt::Key_Back, KeyCode::Back},
                                                  {Qt::Key_Menu, KeyCode::Menu}};
  for (const auto& [qt, code] : codes)
    if (qt == key) return code;
  // F1 gives 112, so F5 gives 116.
  if (key >= Qt::Key_F1 && key <= Qt::Key_F12) return 112 + key - Qt::Key_F1;
  // The codes of signs are taken: "%" has that of the left arrow.
  const bool hasOwnCode = key == Qt::Key_Space || (key >= Qt::Key_0 && key <= Qt::Key_9) ||
                          (key >= Qt::Key_A && key <= Qt::Key_Z);
  // For these keys Qt's number is the code itself, and a letter has that of its capital: "a" gives
  // 65 with or without Shift. Other keys give 0, and key() still passes on their text.
  return hasOwnCode ? key : 0;
}

class PlatformWindow : public QWindow, public Window {
 public:
  explicit PlatformWindow(WindowContent& content) : content_(content), store_(this) {
    // Must be set before the window is first shown, as the platform window is made for this type.
    setSurfaceType(RasterSurface);
  }

  // Draws nothing yet: Qt sends an UpdateRequest later, one for several calls, and handle()
  // answers it with paint().
  void requestPaint() override { requestUpdate(); }
  void bringToFront() override {
    raise();
    requestActivate();
  }
  void setCursor(Qt::CursorShape shape) override { QWindow::setCursor(shape); }
  void setTextInput(bool wanted) override {
    // The new value is stored before update(), because the input method may then ask, and query()
    // answers from textInput_. An unchanged wish leaves the keyboard alone.
    if (std::exchange(textInput_, wanted) == wanted) return;
    QGuiApplication::inputMethod()->update(Qt::ImEnabled);
    if (wanted)
      QGuiApplication::inputMethod()->show();
    else
      QGuiApplication::inputMethod()->hide();
  }
  void textInputMoved() override { QGuiApplication::inputMethod()->update(Qt::ImQueryInput); }
  void setTitle(const QString& title) override { QWindow::setTitle(title); }

 protected:
  // The one entry of the platform's events.
  bool event(QEvent* event) override {
    bool handled = false;
    // If handle() throws, `handled` stays false and the event goes on to QWindow.
    guard(nullptr, [&] { handled = handle(event); });
    return handled || QWindow::event(event);
  }

 private:
  bool handle(QEvent* event) {
    switch (event->type()) {
      case QEvent::Expose:
        return exposed();
      case QEvent::UpdateRequest:
        return paint();
      case QEvent::Resize:
        content_.resize(QSizeF(size()));
        // False lets QWindow see the event as well.
        return false;
      case QEvent::MouseMove:
        return pointer(PointerInput::Action::Move, *static_cast<QMouseEvent*>(event));
      case QEvent::MouseButtonPress:
      case QEvent::MouseButtonDblClick:
        return pointer(PointerInput::Action::Press, *static_cast<QMouseEvent*>(event));
      case QEvent::MouseButtonRelease:
        return pointer(PointerInput::Action::Release, *static_cast<QMouseEvent*>(event));
      case QEvent::Leave:
        content_.pointer({.action = PointerInput::Action::Leave});
        return true;
      case QEvent::Wheel:
        return wheel(*static_cast<QWheelEvent*>(event));
      case QEvent::TouchBegin:
      case QEvent::TouchUpdate:
      case QEvent::TouchEnd:
      case QEvent::TouchCancel:
        return touch(*static_cast<QTouchEvent*>(event));
      case QEvent::KeyPress:
      case QEvent::KeyRelease:
        return key(*static_cast<QKeyEvent*>(event));
      case QEvent::InputMethod:
        content_.inputMethod(*static_cast<QInputMethodEvent*>(event));
        return true;
      case QEvent::InputMethodQuery:
        return query(*static_cast<QInputMethodQueryEvent*>(event));
      case QEvent::FocusIn:
        content_.activate(true);
        return true;
      case QEvent::FocusOut:
        content_.activate(false);
        return true;
      case QEvent::Close:
        return closing(*event);
      default:
        return false;
    }
  }

  bool exposed() {
    if (!isExposed()) return true;
    // What the screen showed may be gone, so the whole window is flushed even if the content
    // reports no change.
    flushAll_ = true;
    return paint();
  }

  bool paint() {
    // Nothing is lost by leaving here: the next expose event paints.
    if (!isExposed()) return true;
    const double ratio = devicePixelRatio();
    // The picture is in device pixels, the store in window units: 800 by 600 at a ratio of 1.5
    // needs a picture of 1200 by 900. A change of size or of ratio therefore makes a new one.
    const QSize pixels = size() * ratio;
    const bool lost = picture_.size() != pixels;
    if (lost) {
      // The pixels of a new image are undefined; `lost` tells the content to draw them all.
      picture_ = QImage(pixels, QImage::Format_RGB32);
      store_.resize(size());
    }
    QRegion changed = content_.paint(picture_, ratio, lost);
    // The exchange stands first so that the flag is cleared even when `lost` is true.
    if (std::exchange(flushAll_, false) || lost) changed = QRect(QPoint(), size());
    if (changed.isEmpty()) return true;
    store_.beginPaint(changed);
    QPainter painter(store_.paintDevice());
    // Copies the pixels as they are, with no blending over what the store held.
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    // The region is in window units: at a ratio of 2, a rectangle at (10, 20) of 30 by 40 is read
    // from (20, 40) of 60 by 80 in the picture.
    for (const QRect& rect : changed)
      painter.drawImage(QRectF(rect), picture_,
                        QRectF(QPointF(rect.topLeft()) * ratio, QSizeF(rect.size()) * ratio));
    // The painter has to let go of the store's device before endPaint().
    painter.end();
    store_.endPaint();
    store_.flush(changed);
    return true;
  }

  // What is being composed belongs to the text that a press may leave.
  void finishComposing() {
    if (textInput_) QGuiApplication::inputMethod()->commit();
  }

  bool pointer(PointerInput::Action action, const QMouseEvent& event) {
    if (event.source() != Qt::MouseEventNotSynthesized) return true;  // a finger: it came as touch already
    // A right press becomes Menu. Its release, and presses and releases of other buttons than the
    // left, stop here; moves pass whatever is held.
    if (action == PointerInput::Action::Press && event.button() == Qt::RightButton)
      action = PointerInput::Action::Menu;
    else if (action != PointerInput::Action::Move && event.button() != Qt::LeftButton)
      return true;
    // Comes before the content hears of the press, which may move the caret or the focus.
    if (action == PointerInput::Action::Press) finishComposing();
    // buttons() is the state after the event, so a left press carries true and its release false.
    content_.pointer({action, event.position(), event.buttons().testFlag(Qt::LeftButton), 0,
                      toModifiers(event.modifiers())});
    return true;
  }

  bool wheel(const QWheelEvent& event) {
    // A usual notch turns the wheel by 120. With three lines to a step, a delta of 60 gives 1.5
    // lines; fine wheels and touchpads send such parts.
    const double steps = event.angleDelta().y() / 120.0;
    content_.pointer({PointerInput::Action::Wheel, event.position(), event.buttons().testFlag(Qt::LeftButton),
                      steps * QGuiApplication::styleHints()->wheelScrollLines(),
                      toModifiers(event.modifiers())});
    return true;
  }

  bool touch(const QTouchEvent& event) {
    if (event.type() == QEvent::TouchBegin) finishComposing();
    TouchInput input;
    input.cancelled = event.type() == QEvent::TouchCancel;
    // Fingers that rest are passed on too, as Still, so the content sees each point of the event.
    for (const QEventPoint& point : event.points()) {
      const auto state = point.state() == QEventPoint::Pressed    ? TouchPoint::State::Pressed
                         : point.state() == QEventPoint::Released ? TouchPoint::State::Released
                         : point.state() == QEventPoint::Updated  ? TouchPoint::State::Moved
                                                                  : TouchPoint::State::Still;
      input.points.push_back({point.id(), state, point.position()});
    }
    content_.touch(input);
    return true;
  }

  bool key(const QKeyEvent& event) {
    // A key that the content does not use returns false and goes on to QWindow.
    return content_.key({event.type() == QEvent::KeyPress, toKeyCode(event.key()), event.text(),
                         toModifiers(event.modifiers()), event.isAutoRepeat()});
  }

  bool query(QInputMethodQueryEvent& event) {
    // One event may ask several questions, one to a bit. After the highest bit the shift gives 0,
    // which ends the loop.
    for (uint bit = 1; bit; bit <<= 1) {
      const auto one = Qt::InputMethodQuery(bit);
      if (event.queries().testFlag(one))
        event.setValue(one, one == Qt::ImEnabled ? textInput_ : content_.inputMethodQuery(one));
    }
    event.accept();
    return true;
  }

  bool closing(QEvent& event) {
    // False leaves the closing to QWindow; otherwise the ignored event keeps the window open.
    if (content_.mayClose()) return false;
    event.ignore();
    return true;
  }

  WindowContent& content_;
  QBackingStore store_;
  QImage picture_;
  // Set by exposed() and cleared by the paint that follows.
  bool flushAll_ = false;
  bool textInput_ = false;
};

}  // namespace

std::unique_ptr<Window> Window::open(WindowContent& content, const QString& title, QSize size,
                                     bool fullScreen) {
  auto window = std::make_unique<PlatformWindow>(content);
  window->QWindow::setTitle(title);
  if (fullScreen) {
    window->setGeometry(window->screen()->geometry());  // a wall screen may have no window manager
    window->showFullScreen();
  } else {
    // Each side is limited on its own: 1000 by 900 on a free area of 1280 by 800 becomes 1000 by
    // 800.
    window->resize(size.boundedTo(window->screen()->availableSize()));
    window->show();
  }
  return window;
}

}  // namespace sarvik
