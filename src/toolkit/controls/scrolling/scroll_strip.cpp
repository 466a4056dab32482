/*
 * Scrolls a row or column by shifting the transform of its children, without laying them out
 * again. updateDisplay() finds the room, decides on the buttons, takes their length off the room
 * and places them, in that order, and then brings the position back into range. Fingers, buttons
 * and scrollIntoView() all end in scrollTo(), which keeps the position between 0 and
 * lastPosition().
 */
#include "toolkit/controls/scrolling/scroll_strip.h"

#include "core/class_info.h"
#include "toolkit/effects/tween.h"

namespace sarvik {

KV_REGISTER(ScrollStrip, Box, "");

ScrollStrip::ScrollStrip(const QString& direction) : Box(direction) {
  setHorizontalScrollPolicy(QStringLiteral("off"));
  setVerticalScrollPolicy(QStringLiteral("off"));
}

// --- scrolling ---

QTransform ScrollStrip::childrenToOwn() const {
  // The children's own coordinates stay unscrolled, and childrenLength() and scrollIntoView()
  // count on that.
  return Box::childrenToOwn() *
         (isVertical() ? QTransform::fromTranslate(0, -position_) : QTransform::fromTranslate(-position_, 0));
}

std::optional<QRectF> ScrollStrip::childrenClip() const {
  QRectF clip = contentClip();
  if (isVertical())
    clip.setHeight(room_);
  else
    clip.setWidth(room_);
  return clip;
}

void ScrollStrip::scrollTo(double position) {
  position = std::clamp(position, 0.0, lastPosition());
  if (std::exchange(position_, position) != position) {
    damageTree();
    invalidateDisplay();
  }
  // This runs even when the position is the same, because a new length or room can move the end
  // and so change which button is enabled.
  if (!isCrowded()) return;
  previous_->setEnabled(position_ > 0);
  next_->setEnabled(position_ < lastPosition());
}

bool ScrollStrip::scrollBy(QPointF distance) {
  const double before = position_;
  scrollTo(position_ + (isVertical() ? distance.y() : distance.x()));
  // At either end nothing moves and the caller gets false.
  return position_ != before;
}

void ScrollStrip::scrollByButton(int way) {
  constexpr double duration = 200, partOfTheRoom = 0.7;
  // The goal is clamped before the tween starts. With a room of 200 a click goes 140 on, but from
  // 300 with a last position of 400 it stops at 400.
  const double to = std::clamp(position_ + way * partOfTheRoom * room_, 0.0, lastPosition());
  Tween::start(this, duration,
               {{"position"_n, to, false, [this] { return position_; },
                 [this](double position) { scrollTo(position); }}});
}

void ScrollStrip::scrollIntoView(const Component& child) {
  const double start = isVertical() ? child.y() : child.x();
  const double end = start + (isVertical() ? child.height() : child.width());
  // Moves no further than needed: with a room of 100 at position 0, a child from 150 to 190 leads
  // to 90. The start has the last word, so a child longer than the room shows its beginning.
  scrollTo(std::min(std::max(position_, end - room_), start));
}

// --- passes ---

void ScrollStrip::setExtraButton(Ref<Component> button) {
  if (extra_) removeChrome(extra_);
  extra_ = std::move(button);
  if (extra_) addChrome(extra_);
  invalidateSize();
  invalidateDisplay();
}

Edges ScrollStrip::borderMetrics() const {
  // Only the extra button counts as border. The two that scroll are taken off room_ in
  // updateDisplay(), so their coming and going leaves these metrics alone.
  const double end = extra_ ? buttonLength : 0;
  return Box::borderMetrics() + (isVertical() ? Edges{0, 0, 0, end} : Edges{0, 0, end, 0});
}

double ScrollStrip::childrenLength() const {
  double end = 0;
  for (const Component* child : inLayout(*this))
    end = std::max(end, isVertical() ? child->y() + child->height() : child->x() + child->width());
  return end;
}

void ScrollStrip::updateDisplay(QSizeF size) {
  Box::updateDisplay(size);
  // This is the room before the scroll buttons take theirs. The test for crowding needs it whole,
  // or the buttons would influence whether they are needed.
  const double oldRoom = std::exchange(room_, along(contentClip().size()));
  // Where little would be left beside the buttons, a finger scrolls alone.
  showButtons(childrenLength() > room_ && room_ >= 3 * buttonLength);
  if (isCrowded()) room_ = std::max(0.0, room_ - 2 * buttonLength);
  if (room_ != oldRoom) damageTree();  // the children are cut elsewhere
  placeButtons(size);
  // Fewer children or more room can leave the old position beyond the end; this clamps it and sets
  // the buttons' state.
  scrollTo(position_);
}

void ScrollStrip::showButtons(bool shown) {
  // Both buttons come and go together, so isCrowded() need ask for one of them only.
  if (shown == isCrowded()) return;
  for (Ref<ChevronButton>* button : {&previous_, &next_}) {
    if (shown) {
      *button = addChrome(make<ChevronButton>());
      const int way = button == &previous_ ? -1 : 1;
      (*button)->addEventListener("click"_n, Listener(this, [this, way](Event&) { scrollByButton(way); }));
    } else {
      removeChrome(std::exchange(*button, nullptr));
    }
  }
}

void ScrollStrip::placeButtons(QSizeF size) {
  if (isCrowded()) {
    using Way = ChevronButton::Way;
    previous_->setWay(isVertical() ? Way::Up : Way::Left);
    next_->setWay(isVertical() ? Way::Down : Way::Right);
  }
  // The buttons follow the children's room: 200 less two buttons is 136, so they stand at 136 and
  // 168, and an extra one at 200.
  double at = room_;
  for (Component* button :
       {static_cast<Component*>(previous_), static_cast<Component*>(next_), extra_.get()}) {
    if (!button) continue;
    if (isVertical())
      button->setActualSize(size.width(), buttonLength);
    else
      button->setActualSize(buttonLength, size.height());
    if (isVertical())
      button->move(0, at);
    else
      button->move(at, 0);
    at += buttonLength;
  }
}

}  // namespace sarvik
