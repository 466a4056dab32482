#pragma once

#include "toolkit/input/finger_scroll.h"
#include "toolkit/input/gestures.h"
#include "toolkit/input/input_events.h"
#include "toolkit/node.h"

namespace sarvik {

// Turns what the window says of mouse and fingers into events of the nodes under them.
//
// A finger is a pointer that exists only while it is down: it moves to the place, is over, presses; then
// releases, clicks after a tap, and is out, without a further move. One that drags what can be scrolled gives
// up its press and is no pointer any more, unless the default of "mouseDown" was prevented. Neither of
// these fingers swipes, and one that a second finger joins does not click.
class Pointer {
 public:
  static constexpr double doubleClickTime = 400;
  static constexpr double tapDistance = 10;  // a finger that moves fewer pixels has stayed

  explicit Pointer(Stage& stage);

  void handle(const PointerInput& input);
  void handle(const TouchInput& input);
  // The window has lost the pointer: the stage sends "pointerCancel", and nothing is pressed any more.
  void cancel();

  Node* pressed() const { return pressed_; }
  Qt::CursorShape cursor() const;  // that the node under the pointer, or one above it, wants

 private:
  void moveTo(QPointF position);
  bool press(Node* target);  // whether nobody prevented the default
  void fingerPressed(const TouchPoint& point);
  void fingerMoved(const TouchPoint& point);
  void fingerReleased(const TouchPoint& point);
  void turnWheel(const PointerInput& input);
  void release(Node* over);  // none: the press is given up, without a click
  void enter(Node* target);
  // Whether nobody prevented the default.
  bool send(Name type, Node* target, bool bubbles = true, Node* related = nullptr, double delta = 0);
  Node* nodeAt(QPointF position) const;

  Stage& stage_;
  WeakRef<Node> over_;
  WeakRef<Node> pressed_;
  WeakRef<Node> lastClicked_;
  double lastClick_ = 0;
  bool buttonDown_ = false;
  int finger_ = -1;
  QPointF fingerStart_;
  FingerScroll fingerScroll_;
  Gestures gestures_;
  bool isScrolling_ = false;
  Modifiers modifiers_;
};

// The innermost node that catches the pointer at a point of the stage; none where nothing is drawn.
// Those that `wantsArea` names catch it in their whole rectangle.
using WantsArea = bool (*)(const Node&);
Node* hitTest(const Node& root, QPointF stagePoint, WantsArea wantsArea = nullptr);
// Whether neither the node nor anything above it is disabled.
bool isEnabledWithParents(const Node* node);
// Whether the node does something when it is tapped, pressed or pointed at.
bool awaitsPointer(const Node& node);

}  // namespace sarvik
