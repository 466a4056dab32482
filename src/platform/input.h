#pragma once

#include <QPointF>
#include <QString>
#include <vector>

namespace sarvik {

struct Modifiers {
  bool control = false;
  bool alt = false;
  bool shift = false;
};

struct PointerInput {
  enum class Action : uint8_t { Move, Press, Release, Wheel, Leave, Menu };  // Menu: the right button

  Action action = Action::Move;
  QPointF position;
  bool buttonDown = false;
  double delta = 0;  // of the wheel, in lines; positive: away from the user
  Modifiers modifiers;
};

struct TouchPoint {
  enum class State : uint8_t { Pressed, Moved, Still, Released };

  int id = 0;
  State state = State::Moved;
  QPointF position;
};

struct TouchInput {
  std::vector<TouchPoint> points;  // all fingers, the first one first
  bool cancelled = false;
};

// Letters and digits have the code of their capital.
struct KeyCode {
  enum : int {
    Backspace = 8,
    Tab = 9,
    Enter = 13,
    Shift = 16,
    Control = 17,
    Alt = 18,
    Escape = 27,
    Space = 32,
    PageUp = 33,
    PageDown = 34,
    End = 35,
    Home = 36,
    Left = 37,
    Up = 38,
    Right = 39,
    Down = 40,
    Insert = 45,
    F1 = 112,
    Delete = 127,
    Back = 0x01000016,
    Menu = 0x01000012  // the device's own
  };
};

struct KeyInput {
  bool pressed = true;
  int code = 0;
  QString text;  // what it types; empty for most keys
  Modifiers modifiers;
  bool repeated = false;
};

}  // namespace sarvik
