/*
 * Joins the window to the stage: input goes to the pointer or keyboard handler, and the stage is
 * painted into the window. Pointer, touch, key and input method events end in settle(), and a
 * frame calls it before asking for a paint, since the focus or the caret may have moved. The input
 * method deals with the focused component's text field only.
 */
#include "toolkit/display.h"

#include "toolkit/controls/text/tool_tips.h"
#include "toolkit/input/cursors.h"
#include "toolkit/painting/painting.h"
#include "toolkit/stage.h"
#include "toolkit/text/text_editor.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

Display& Display::instance() {
  // Never destroyed, so nothing that runs at exit finds it gone.
  static auto& display = *new Display;
  return display;
}

Display::Display() : pointer_(Stage::instance()), keyboard_(Stage::instance()) {
  // The result is not needed: the call makes sure that the tool tips exist.
  ToolTips::instance();
  Frames::instance().setStep(Frames::Step::Paint, [this] {
    settle();
    if (window_) window_->requestPaint();
  });
}

void Display::open(const QString& title, QSize size, bool fullScreen) {
  window_ = Window::open(*this, title, size, fullScreen);
  Frames::instance().request();
}

void Display::close() {
  window_ = nullptr;
}

void Display::resize(QSizeF size) {
  Stage::instance().setWidth(size.width());
  Stage::instance().setHeight(size.height());
}

QRegion Display::paint(QImage& picture, double pixelRatio, bool everything) {
  return Painting::instance().paint(picture, pixelRatio, everything);
}

void Display::pointer(const PointerInput& input) {
  pointer_.handle(input);
  settle();
}

void Display::touch(const TouchInput& input) {
  pointer_.handle(input);
  settle();
}

bool Display::key(const KeyInput& input) {
  const bool used = keyboard_.handle(input);
  settle();
  return used;
}

void Display::activate(bool active) {
  if (!active) pointer_.cancel();
}

bool Display::mayClose() {
  // The listeners of "closing" decide, as the result of the dispatch is the answer.
  return Stage::instance().dispatchEvent(*make<Event>("closing"_n, false, true));
}

void Display::settle() {
  // Asked before the window test, so it happens without a window too.
  const Component* focus = keyboard_.reachableFocus();
  if (!window_) return;
  const TextField* field = focus ? focus->editedField() : nullptr;
  // A field that is not editable gets no text input, but its place is still reported below.
  window_->setTextInput(field && field->editable());
  if (field) window_->textInputMoved();
  window_->setCursor(Cursors::shape().value_or(pointer_.cursor()));
}

void Display::inputMethod(const QInputMethodEvent& event) {
  const Ref<Component> focus = keyboard_.reachableFocus();
  if (TextField* field = focus ? focus->editedField() : nullptr) field->editor().inputMethod(event);
  settle();
}

QVariant Display::inputMethodQuery(Qt::InputMethodQuery query) const {
  const Ref<Component> focus = Stage::instance().focus();
  TextField* field = focus ? focus->editedField() : nullptr;
  if (!field) return {};
  const QVariant answer = field->editor().query(query);
  // The editor speaks of its field's coordinates, the input method of the window's.
  return answer.userType() == QMetaType::QRectF ? QVariant(field->toStage().mapRect(answer.toRectF()))
                                                : answer;
}

}  // namespace sarvik
