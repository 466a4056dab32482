/*
 * Follows each direction with a started flag and a reference amount per kind, and reports through
 * ended_. Real and early ends both arrive in handle as an End step, which returns before switchTo,
 * so the nested calls go no deeper.
 */
#include "behaviours/chains/zoom_and_rotation.h"

#include <cmath>

namespace sarvik {

namespace {

constexpr double zoomThreshold = 0.04, rotateThreshold = 10;

bool goesTowards(ZoomAndRotation::Direction direction, const GestureEvent::Movement& movement) {
  using enum ZoomAndRotation::Direction;
  if (direction == In) return movement.scaleX > 1 || movement.scaleY > 1;
  if (direction == Out) return movement.scaleX < 1 || movement.scaleY < 1;
  return direction == Clockwise ? movement.rotation > 0 : movement.rotation < 0;
}

}  // namespace

void ZoomAndRotation::handle(Direction direction, GestureEvent& event) {
  bool& started = started_[size_t(direction)];
  const bool passes = goesTowards(direction, event.movement);
  if (event.step == GestureEvent::Step::End) {
    // The exchange stands first so that the flag is cleared whether or not the last movement
    // passes.
    if (std::exchange(started, false) || passes) ended_(direction, event);
    return;
  }
  if (!passes) return;
  const bool zooms = isZoom(direction);
  double& reference = zooms ? zoomReference_ : rotationReference_;
  const double amount =
      zooms ? std::hypot(event.movement.scaleX, event.movement.scaleY) : event.movement.rotation;
  if (event.step == GestureEvent::Step::Begin || switchTo(direction)) {
    started = true;
    // Later steps are measured from here. Scales of 1.01 give about 1.428 and scales of 1.04 about
    // 1.471; the difference of 0.043 exceeds 0.04 and ends the zoom.
    reference = amount;
  } else if (started && std::abs(amount - reference) > (zooms ? zoomThreshold : rotateThreshold)) {
    if (zooms) return endEarly(direction, {.scaleX = 2, .scaleY = 0});
    endEarly(direction, {.rotation = direction == Direction::Clockwise ? 1.0 : -1.0});
  }
}

bool ZoomAndRotation::switchTo(Direction direction) {
  // With no earlier direction, the new one stands in for it, so the first call reports no change.
  const Direction last = std::exchange(last_, direction).value_or(direction);
  if (isZoom(last) && !isZoom(direction))
    endEarly(last, {.scaleX = last == Direction::In ? 2 : 0.5, .scaleY = 0});
  else if (!isZoom(last) && isZoom(direction))
    endEarly(last, {.rotation = last == Direction::Clockwise ? 90.0 : -90.0});
  for (size_t other = 0; other < started_.size(); ++other)
    if (other != size_t(direction)) started_[other] = false;
  return last != direction && !(last == Direction::Clockwise && direction == Direction::Counterclockwise);
}

void ZoomAndRotation::endEarly(Direction direction, const GestureEvent::Movement& movement) {
  const Name type = isZoom(direction) ? "gestureZoom"_n : "gestureRotate"_n;
  handle(direction, *make<GestureEvent>(type, GestureEvent::Step::End, movement));
}

}  // namespace sarvik
