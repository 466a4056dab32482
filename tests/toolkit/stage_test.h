/*
 * Gives the toolkit tests a shared fixture that shows components, runs frames by hand and sends
 * touches and keys straight to the stage. Input takes effect as it is handled, while layout waits
 * for frame(), which is why show, tap and pressKey end with one.
 */
#pragma once

#include <gtest/gtest.h>

#include "toolkit/application.h"
#include "toolkit/input/keyboard.h"
#include "toolkit/input/pointer.h"
#include "toolkit/stage.h"

namespace sarvik {

// An empty application on a stage of 400 by 300, with a mouse, a finger and time that stands still.
class StageTest : public testing::Test {
 protected:
  StageTest() {
    Stage::instance().setWidth(400);
    Stage::instance().setHeight(300);
  }
  // This runs before the pointer and the clock are destroyed, so both still exist while the
  // application closes.
  ~StageTest() override { Application::close(); }

  template <class T>
  T* show(Ref<T> component) {
    Application::instance().add(component);
    frame();
    return component;
  }
  void frame() { Frames::instance().run(); }

  void touch(TouchPoint::State state, QPointF at) { pointer.handle(TouchInput{{{1, state, at}}}); }
  void tap(QPointF at) {
    // Both touches happen at the same moment of the clock; a test that needs time between taps has
    // to advance it.
    touch(TouchPoint::State::Pressed, at);
    touch(TouchPoint::State::Released, at);
    frame();
  }
  QPointF centerOf(const Component& component) const {
    return component.localToGlobal(QRectF(QPointF(), component.ownSize()).center());
  }
  void tap(const Component& component) { tap(centerOf(component)); }

  void pressKey(int code, Modifiers modifiers = {}) {
    Keyboard(Stage::instance()).handle({.code = code, .modifiers = modifiers});
    frame();
  }

  ManualClock clock;
  Pointer pointer{Stage::instance()};
};

// What an object sends, in order.
inline void note(Object* source, QStringList& notes, std::initializer_list<const char*> events) {
  // The list is held by reference and must live as long as the source can send events.
  for (const char* event : events)
    source->addEventListener(event,
                             Listener(source, [&notes](Event& event) { notes += event.type().text(); }));
}

}  // namespace sarvik
