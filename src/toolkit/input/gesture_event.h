#pragma once

#include "core/event.h"

namespace sarvik {

// "gestureSwipe", "gestureTwoFingerTap", "gestureZoom" and "gestureRotate": to the node under the fingers,
// then up. Zooms and rotations come in steps, and each tells the change since the one before.
class GestureEvent : public Event {
  KV_OBJECT(GestureEvent)

 public:
  enum class Step : uint8_t { All, Begin, Update, End };

  struct Movement {
    int offsetX = 0, offsetY = 0;  // of a swipe: -1, 0 or 1, with right and down positive
    double scaleX = 1, scaleY = 1;
    double rotation = 0;  // degrees, clockwise
  };

  GestureEvent() = default;
  GestureEvent(Name type, Step step, const Movement& movement)
      : Event(type, true, true), step(step), movement(movement) {}

  Step step = Step::All;
  Movement movement;

  Ref<Event> clone() const override { return make<GestureEvent>(type(), step, movement); }
};

KV_ENUM(GestureEvent::Step, "all", "begin", "update", "end");

}  // namespace sarvik
