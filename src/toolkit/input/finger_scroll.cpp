/*
 * Turns the path of one finger into scrolling. A press stops any glide and remembers the node;
 * moves do nothing until the finger has gone far enough, then one component is chosen and follows
 * until the next press. Recent positions are kept with their times, and on release they give the
 * speed with which a tween carries the content on.
 */
#include "toolkit/input/finger_scroll.h"

#include <QGuiApplication>
#include <QLineF>
#include <QStyleHints>

#include "core/clock.h"
#include "toolkit/component.h"
#include "toolkit/effects/tween.h"

namespace sarvik {

FingerScroll::FingerScroll() : glide_(make<Object>()) {}

bool FingerScroll::press(Node* target, QPointF position) {
  const bool wasGliding = Tween::isTweened(glide_);
  Tween::cancel(glide_);
  target_ = target;
  scrolled_ = nullptr;
  position_ = position;
  samples_.clear();
  return wasGliding;
}

bool FingerScroll::move(QPointF position) {
  if (!target_) return false;
  if (!scrolled_) {
    if (QLineF(position_, position).length() < QGuiApplication::styleHints()->startDragDistance())
      return false;
    // The search has already scrolled the component by this first stretch, so only later moves
    // scroll it here.
    scrolled_ = findScrolled(position);
    if (!scrolled_) {
      refuse();
      return false;
    }
  } else {
    scroll(*scrolled_, position_, position);
  }
  position_ = position;
  samples_.push_back({monotonicTime(), position});
  constexpr double window = 100;  // the speed is that of the last moment
  while (samples_.back().time - samples_.front().time > window) samples_.pop_front();
  return true;
}

// The innermost component that moves by the greater part of the way.
Component* FingerScroll::findScrolled(QPointF position) const {
  // Only the greater direction counts for the choice: (12, 5) becomes (12, 0).
  QPointF way = position - position_;
  if (std::abs(way.x()) > std::abs(way.y()))
    way.setY(0);
  else
    way.setX(0);
  for (Node* node = target_; node; node = node->parent())
    if (auto* component = dynamic_cast<Component*>(node);
        component && scroll(*component, position_, position_ + way))
      return component;
  return nullptr;
}

bool FingerScroll::scroll(Component& component, QPointF from, QPointF to) {
  // Both points are converted, so that a scaled component still keeps up with the finger.
  return component.scrollBy(component.globalToLocal(from) - component.globalToLocal(to));
}

QPointF FingerScroll::speed() const {
  if (samples_.size() < 2) return {};
  constexpr double pause = 50;  // a finger that rests before it leaves throws nothing
  const Sample &first = samples_.front(), &last = samples_.back();
  // Equal times would divide by zero below.
  if (monotonicTime() - last.time > pause || last.time <= first.time) return {};
  return (last.position - first.position) / (last.time - first.time);
}

void FingerScroll::release() {
  const QPointF speed = this->speed();
  target_ = nullptr;
  constexpr double least = 0.1, duration = 1200, steepness = 6.93;  // of the easing at its start
  if (!scrolled_ || QLineF({}, speed).length() < least) return;
  // Makes the glide start at the finger's speed: 1 pixel per millisecond gives 1 * 1200 / 6.93,
  // about 173 pixels.
  const QPointF way = speed * duration / steepness;
  const auto read = [] { return 0.0; };
  const auto write = [this, way, end = position_](double part) {
    const QPointF next = end + way * part;
    // Ends the glide early once the component is gone or scrolls no further.
    if (part > 0 && (!scrolled_ || !scroll(*scrolled_, position_, next))) return Tween::cancel(glide_);
    position_ = next;
  };
  Tween::start(glide_, duration, {{"part"_n, 1, false, read, write}},
               {.easing = easing("Exponential.easeOut")});
}

}  // namespace sarvik
