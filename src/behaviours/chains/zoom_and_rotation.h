#pragma once

#include <optional>

#include "toolkit/input/gesture_event.h"

namespace sarvik {

// Makes single happenings, "zoom in" or "rotate cw", of the many steps of zooms and rotations. A direction
// ends with its gesture, or sooner: when it has gone far enough, or the fingers turn to the other kind.
class ZoomAndRotation {
 public:
  enum class Direction : uint8_t { In, Out, Clockwise, Counterclockwise };
  using Ended = std::function<void(Direction direction, GestureEvent& event)>;

  explicit ZoomAndRotation(Ended ended) : ended_(std::move(ended)) {}

  static bool isZoom(Direction direction) {
    return direction == Direction::In || direction == Direction::Out;
  }
  // Shows the event to one direction; each that is listened for gets every event of its kind.
  void handle(Direction direction, GestureEvent& event);

 private:
  bool switchTo(Direction direction);  // whether that is a change
  void endEarly(Direction direction, const GestureEvent::Movement& movement);

  Ended ended_;
  std::array<bool, 4> started_{};
  double zoomReference_ = 0, rotationReference_ = 0;
  std::optional<Direction> last_;
};

}  // namespace sarvik
