/*
 * Keeps one pointer state, the node under it, the pressed node and the button, and feeds it from
 * both mouse and touch input. Mouse actions lead directly to moveTo, press and release; a finger
 * first passes the gestures and the scroller, and reaches the same methods only while it does not
 * scroll. Events go out through send, which reads position, button and modifiers from the shared
 * state, so that state has to be set before sending. Listeners may change the tree during any
 * event, hence the strong references to nodes that are still needed afterwards.
 */
#include "toolkit/input/pointer.h"

#include "core/clock.h"
#include "toolkit/container.h"
#include "toolkit/input/ihover_trigger.h"
#include "toolkit/lists/list_base.h"
#include "toolkit/stage.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

namespace {
// Innermost node first, the root last. The strong references keep the path whole while enter sends
// events along it.
std::vector<Ref<Node>> pathFrom(Node* node) {
  std::vector<Ref<Node>> path;
  for (; node; node = node->parent()) path.emplace_back(node);
  return path;
}

// Such a container is scrolled from anywhere in it, also where it draws nothing.
bool canScroll(const Node& node) {
  if (const auto* list = dynamic_cast<const ListBase*>(&node))
    return list->verticalScrollBar() || list->horizontalScrollBar();
  const auto* container = dynamic_cast<const Container*>(&node);
  return container && (container->verticalScrollBar() || container->horizontalScrollBar());
}

bool wantsDoubleClick(const Node* node) {
  while (node && !node->doubleClickEnabled()) node = node->parent();
  return node;
}
}  // namespace

bool isEnabledWithParents(const Node* node) {
  for (; node; node = node->parent())
    if (auto* component = dynamic_cast<const Component*>(node); component && !component->enabled())
      return false;
  return true;
}

bool awaitsPointer(const Node& node) {
  return std::ranges::any_of(std::array{"click"_n, "mouseDown"_n, "mouseUp"_n, "rollOver"_n, "rollOut"_n},
                             [&](Name type) { return node.hasEventListener(type); });
}

Pointer::Pointer(Stage& stage) : stage_(stage), gestures_(stage) {}

// Falls back to the stage, so the result is not null; being over nothing comes about only through
// enter(nullptr).
Node* Pointer::nodeAt(QPointF position) const {
  Node* found = hitTest(stage_, position);
  return found ? found : &stage_;
}

// True also when there is no target or nobody listens, so callers may go on with the default
// action whenever they get true.
bool Pointer::send(Name type, Node* target, bool bubbles, Node* related, double delta) {
  if (!target || !target->willTrigger(type)) return true;
  auto event = make<PointerEvent>(type, bubbles, true);
  event->stagePoint = stage_.pointer();
  event->buttonDown = buttonDown_;
  event->modifiers = modifiers_;
  event->delta = delta;
  event->setRelatedObject(related);
  return target->dispatchEvent(*event);
}

void Pointer::handle(const PointerInput& input) {
  modifiers_ = input.modifiers;
  stage_.setPointerIsAFinger(false);
  using Action = PointerInput::Action;
  if (input.action == Action::Leave) return enter(nullptr);
  // A release outside the window is noticed when the pointer comes back without a button.
  if (buttonDown_ && input.action == Action::Move && !input.buttonDown) release(nullptr);
  // Input that reports the same place again sends no "mouseMove", unless the pointer is over
  // nothing yet, as after a Leave.
  if (input.position != stage_.pointer() || !over_) moveTo(input.position);
  if (input.action == Action::Press) {
    const Ref<Node> target = nodeAt(input.position);
    enter(target);  // it may have appeared under a pointer at rest
    press(target);
  } else if (input.action == Action::Release && buttonDown_)
    release(nodeAt(input.position));
  else if (input.action == Action::Wheel)
    turnWheel(input);
  else if (input.action == Action::Menu && !buttonDown_)
    send("contextMenu"_n, Ref(nodeAt(input.position)));
}

void Pointer::turnWheel(const PointerInput& input) {
  constexpr double line = 20;
  const Ref<Node> target = nodeAt(input.position);
  if (!send("mouseWheel"_n, target, true, nullptr, input.delta)) return;
  // A positive delta scrolls towards the start: 1 gives -20 pixels, down the y axis or, with
  // Shift, along the x axis. The loop below offers the distance to ever higher components until
  // one accepts it, so an inner list that does not take it passes it on.
  const double way = -input.delta * line;
  const QPointF distance = input.modifiers.shift ? QPointF(way, 0) : QPointF(0, way);
  for (Node* node = hitTest(stage_, input.position, canScroll); node; node = node->parent())
    if (auto* component = dynamic_cast<Component*>(node); component && component->scrollBy(distance)) return;
}

void Pointer::handle(const TouchInput& input) {
  stage_.setPointerIsAFinger(true);
  gestures_.handle(input);  // first, so that who hears of a swipe can let its click pass
  if (input.cancelled) return cancel();
  using State = TouchPoint::State;
  for (const TouchPoint& point : input.points) {
    if (finger_ < 0 && point.state == State::Pressed)
      fingerPressed(point);
    else if (point.id == finger_ && point.state == State::Moved)
      fingerMoved(point);
    else if (point.id == finger_ && point.state == State::Released)
      fingerReleased(point);
  }
}

void Pointer::fingerPressed(const TouchPoint& point) {
  finger_ = point.id;
  fingerStart_ = point.position;
  Ref<Node> target = nodeAt(point.position);  // found before something can appear under the finger
  // When the scroller claims the finger at once, nothing is pressed or entered, and the release
  // later goes to the scroller alone.
  if (fingerScroll_.press(hitTest(stage_, point.position, canScroll), point.position)) {
    isScrolling_ = true;
    gestures_.refuseSwipe();
    return;
  }
  moveTo(point.position);
  // Entering the trigger in moveTo may have revealed something; the press then goes to that
  // instead of the trigger found before.
  if (const auto* trigger = dynamic_cast<IHoverTrigger*>(target.get()); trigger && trigger->revealed()) {
    target = trigger->revealed();
    enter(target);
  }
  // Only a prevented "mouseDown" gives false. Whoever prevented it wants the finger for itself, so
  // it may neither scroll nor swipe from here on.
  if (press(target)) return;
  fingerScroll_.refuse();
  gestures_.refuseSwipe();
}

void Pointer::fingerMoved(const TouchPoint& point) {
  if (gestures_.hasSecondFinger() && !isScrolling_) fingerScroll_.refuse();
  if (!fingerScroll_.move(point.position)) {
    if (!isScrolling_) moveTo(point.position);
    return;
  }
  // The press is given up only once, at the move that starts the scrolling; later moves return
  // here.
  if (std::exchange(isScrolling_, true)) return;
  gestures_.refuseSwipe();
  release(nullptr);
  enter(nullptr);
}

void Pointer::fingerReleased(const TouchPoint& point) {
  finger_ = -1;
  stage_.setPointer(point.position);
  if (std::exchange(isScrolling_, false)) return fingerScroll_.release();
  // A finger rolls a little as it lifts, maybe off what it has pressed.
  const bool hasStayed =
      QLineF(fingerStart_, point.position).length() < tapDistance && pressed_ == nodeAt(fingerStart_);
  // With null there is no click. A finger that pressed a button and lifts 6 pixels away still
  // releases on that button, provided the button is still found at the starting point; from 10
  // pixels on, the node under the lifted finger counts.
  release(gestures_.hasSecondFinger() ? nullptr : hasStayed ? pressed_.get() : nodeAt(point.position));
  enter(nullptr);
}

void Pointer::cancel() {
  finger_ = -1;
  isScrolling_ = false;
  modifiers_ = {};
  stage_.dispatch("pointerCancel"_n);
  // finger_ and isScrolling_ are already reset, so later moves of the cancelled finger match
  // nothing.
  if (buttonDown_) release(nullptr);
  enter(nullptr);
}

void Pointer::moveTo(QPointF position) {
  // Must come first, because send takes the position of the event from the stage.
  stage_.setPointer(position);
  const Ref<Node> target = nodeAt(position);
  enter(target);
  send("mouseMove"_n, target);
}

void Pointer::enter(Node* target) {
  const Ref<Node> old = over_.get(), entered = target;
  if (old == entered) return;
  // Set before any event goes out, so a listener that causes another enter starts from the new
  // node.
  over_ = target;
  // Ancestors that both paths share get neither rollOut nor rollOver. Moving from A in P to B in P
  // rolls out of A and over B, but leaves P alone. Nodes are left from the inside out and entered
  // from the outside in.
  const auto left = pathFrom(old), reached = pathFrom(target);
  send("mouseOut"_n, old, true, target);
  for (const Ref<Node>& node : left)
    if (std::find(reached.begin(), reached.end(), node) == reached.end())
      send("rollOut"_n, node, false, target);
  for (auto node = reached.rbegin(); node != reached.rend(); ++node)
    if (std::find(left.begin(), left.end(), *node) == left.end()) send("rollOver"_n, *node, false, old);
  send("mouseOver"_n, target, true, old);
}

// A disabled target becomes the pressed node and may affect the focus, but gets no "mouseDown";
// the result is then true, so a finger on it can still scroll.
bool Pointer::press(Node* target) {
  const Ref<Node> kept = target;
  buttonDown_ = true;
  pressed_ = target;
  stage_.focusByPointer(target);
  return !isEnabledWithParents(target) || send("mouseDown"_n, target);
}

void Pointer::release(Node* over) {
  // Button and pressed node are cleared before "mouseUp", so its listeners find the press
  // finished.
  buttonDown_ = false;
  const Ref<Node> pressed = pressed_.get(), target = over ? over : &stage_;
  pressed_ = nullptr;
  // Drags end over disabled ones too.
  send("mouseUp"_n, isEnabledWithParents(target) ? target.get() : &stage_);
  // The click needs the same node for press and release, and that node still on the stage and
  // enabled after the "mouseUp" listeners have run.
  if (!over || !pressed || !pressed->stage() || pressed != target || !isEnabledWithParents(target)) return;
  const double now = monotonicTime();
  const bool second =
      lastClicked_ == target && now - lastClick_ <= doubleClickTime && wantsDoubleClick(target);
  // Forgetting the node after a double click makes a quick third click count as a first: "click",
  // "doubleClick", "click".
  lastClicked_ = second ? nullptr : target.get();
  lastClick_ = now;
  send(second ? "doubleClick"_n : "click"_n, target);
}

// The innermost node that asks for something decides, and at one node the hand goes before the
// text cursor. Only the node directly under the pointer is asked for its edited field; above it,
// only text fields themselves count.
Qt::CursorShape Pointer::cursor() const {
  for (const Node* node = over_; node; node = node->parent()) {
    if (node->useHandCursor()) return Qt::PointingHandCursor;
    auto* component = dynamic_cast<const Component*>(node);
    auto* field =
        component && node == over_ ? component->editedField() : dynamic_cast<const TextField*>(node);
    if (field && (field->editable() || field->selectable())) return Qt::IBeamCursor;
  }
  return Qt::ArrowCursor;
}

}  // namespace sarvik
