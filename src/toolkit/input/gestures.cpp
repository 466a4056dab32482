/*
 * Follows the fingers of one touch through a small state machine. The first finger starts it, a
 * second makes it a pair, and a pair that moves far enough becomes a zoom or a rotation for good.
 * Swipes and taps are decided only when the first finger leaves. After that, or with a third
 * finger, the state is Over until a finger touches down with no other left.
 */
#include "toolkit/input/gestures.h"

#include <cmath>

#include "core/clock.h"
#include "toolkit/input/pointer.h"

namespace sarvik {

namespace {

// In pixels and milliseconds.
constexpr double swipeDistance = 40, gestureTime = 500;
constexpr double fingerWobble = 16;  // what a finger moves without meaning to
constexpr double gestureStep = 4;    // between two updates

// A page is turned from anywhere on it, also where it draws nothing.
bool awaitsGesture(const Node& node) {
  return std::ranges::any_of(
      std::array{"gestureSwipe"_n, "gestureZoom"_n, "gestureRotate"_n, "gestureTwoFingerTap"_n},
      [&](Name type) { return node.hasEventListener(type); });
}

}  // namespace

void Gestures::handle(const TouchInput& input) {
  if (input.cancelled) {
    endSteps();
    fingers_.clear();
    return;
  }
  // Positions come before presses, so that a new pair is measured from where the first finger is
  // now. Releases come last, so that the final movement still counts.
  for (const TouchPoint& point : input.points)
    if (const auto finger = std::ranges::find(fingers_, point.id, &Finger::id); finger != fingers_.end())
      finger->position = point.position;
  for (const TouchPoint& point : input.points)
    if (point.state == TouchPoint::State::Pressed) press(point);
  if (fingers_.size() == 2 && kind_ != Kind::Over) followPair();
  for (const TouchPoint& point : input.points)
    if (point.state == TouchPoint::State::Released) release(point.id);
}

void Gestures::press(const TouchPoint& point) {
  // The release of a finger that is still there was lost.
  std::erase_if(fingers_, [&](const Finger& finger) { return finger.id == point.id; });
  fingers_.push_back({point.id, point.position, point.position});
  if (fingers_.size() == 1) {
    kind_ = Kind::OneFinger;
    maySwipe_ = true;
    began_ = monotonicTime();
    target_ = hitTest(root_, point.position, awaitsGesture);
  } else if (kind_ == Kind::OneFinger) {
    kind_ = Kind::TwoFingers;
    toldSpan_ = span();
    // What both fingers are on; for fingers on different things, what lies between them.
    Node* second = hitTest(root_, point.position, awaitsGesture);
    if (second != target_.get()) target_ = hitTest(root_, toldSpan_.center(), awaitsGesture);
  } else {
    endSteps();
  }
}

void Gestures::followPair() {
  const QLineF now = span();
  // Fingers this close give no usable angle or ratio, so measuring starts afresh from here.
  if (toldSpan_.length() < 1 || now.length() < 1) {
    toldSpan_ = now;
    return;
  }
  // Brings the angle into -180 to 180: 350 degrees counts as -10.
  const double turn = std::remainder(now.angleTo(toldSpan_), 360);
  const double stretched = std::abs(now.length() - toldSpan_.length());
  const double turned = std::abs(turn) * M_PI / 180 * now.length();  // the way of one finger about the other
  auto step = GestureEvent::Step::Update;
  if (kind_ == Kind::TwoFingers) {
    // A turn by 10 degrees with the fingers 200 pixels apart is a way of about 35, more than 32;
    // if the distance changed by less than that, a rotation begins.
    if (std::max(stretched, turned) < 2 * fingerWobble) return;
    kind_ = stretched >= turned ? Kind::Zoom : Kind::Rotate;
    step = GestureEvent::Step::Begin;
  }
  // The last told span is kept here, so slow movements add up until they are worth an update.
  if ((kind_ == Kind::Zoom ? stretched : turned) < gestureStep) return;
  // From 200 to 250 pixels the scale is 1.25. The exchange makes the current span the base of the
  // next step.
  const double scale = now.length() / std::exchange(toldSpan_, now).length();
  if (kind_ == Kind::Zoom)
    send("gestureZoom"_n, step, {.scaleX = scale, .scaleY = scale});
  else
    send("gestureRotate"_n, step, {.rotation = turn});
}

void Gestures::release(int id) {
  if (std::ranges::find(fingers_, id, &Finger::id) == fingers_.end()) return;
  // Must run before the finger is erased, since it reads the ways of all fingers.
  finish();
  std::erase_if(fingers_, [id](const Finger& finger) { return finger.id == id; });
}

// The first finger that leaves ends the gesture.
void Gestures::finish() {
  const bool wasQuick = monotonicTime() - began_ <= gestureTime;
  const auto way = [this](size_t finger) { return fingers_[finger].position - fingers_[finger].start; };
  if (kind_ == Kind::OneFinger) {
    if (wasQuick) swipe(way(0));
    return;
  }
  if (kind_ == Kind::TwoFingers && wasQuick && fingers_.size() == 2) {
    if (QLineF({}, way(0)).length() < fingerWobble && QLineF({}, way(1)).length() < fingerWobble)
      send("gestureTwoFingerTap"_n);
    else
      swipe((way(0) + way(1)) / 2);
  }
  // Also marks the touch as over, so that the finger left behind cannot swipe.
  endSteps();
}

void Gestures::swipe(QPointF way) {
  const double greater = std::max(std::abs(way.x()), std::abs(way.y()));
  if (!maySwipe_ || greater < swipeDistance) return;
  // The lesser direction counts from half the greater: (60, 20) gives (1, 0), but (60, 40) gives
  // (1, 1).
  const auto offset = [greater](double part) { return std::abs(part) < greater / 2 ? 0 : part > 0 ? 1 : -1; };
  send("gestureSwipe"_n, GestureEvent::Step::All, {.offsetX = offset(way.x()), .offsetY = offset(way.y())});
}

void Gestures::endSteps() {
  // The state changes before the event goes out, so a listener that leads back here cannot cause a
  // second end.
  const Kind ended = std::exchange(kind_, Kind::Over);
  if (ended == Kind::Zoom) send("gestureZoom"_n, GestureEvent::Step::End);
  if (ended == Kind::Rotate) send("gestureRotate"_n, GestureEvent::Step::End);
}

void Gestures::send(Name type, GestureEvent::Step step, const GestureEvent::Movement& movement) {
  // If the target is gone or off the stage, the root gets the event, so that a gesture that has
  // begun still ends for its listeners.
  const Ref<Node> target = target_ && target_->stage() ? target_.get() : &root_;
  if (isEnabledWithParents(target)) target->dispatchEvent(*make<GestureEvent>(type, step, movement));
}

}  // namespace sarvik
