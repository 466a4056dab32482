#pragma once

#include "core/event.h"
#include "platform/input.h"

namespace sarvik {

class Node;

// "mouseDown", "mouseUp", "mouseMove", "mouseOver", "mouseOut", "click", "doubleClick" and "mouseWheel"
// bubble; "rollOver" and "rollOut" do not. `relatedObject` of over and out is the other node, none outside
// the window.
class PointerEvent : public Event {
  KV_OBJECT(PointerEvent)

 public:
  PointerEvent() = default;
  explicit PointerEvent(Name type, bool bubbles = true, bool cancelable = false)
      : Event(type, bubbles, cancelable) {}

  QPointF stagePoint;
  bool buttonDown = false;
  bool isByKey = false;  // a click without a press
  double delta = 0;
  Modifiers modifiers;

  double stageX() const { return stagePoint.x(); }
  double stageY() const { return stagePoint.y(); }
  QPointF localPoint() const;  // in the target's coordinates
  double localX() const { return localPoint().x(); }
  double localY() const { return localPoint().y(); }
  Ref<Event> clone() const override;
};

// A key that stands for a tap clicks in the middle of its button.
void clickByKey(Node& button);

// "keyDown", "keyUp": to the component with the focus, then up. Preventing the default keeps the key from
// moving the focus or typing.
class KeyboardEvent : public Event {
  KV_OBJECT(KeyboardEvent)

 public:
  KeyboardEvent() = default;
  KeyboardEvent(Name type, const KeyInput& input) : Event(type, true, true), input(input) {}

  KeyInput input;

  int keyCode() const { return input.code; }
  int charCode() const { return input.text.isEmpty() ? 0 : input.text.front().unicode(); }
  Ref<Event> clone() const override { return make<KeyboardEvent>(type(), input); }
};

}  // namespace sarvik
