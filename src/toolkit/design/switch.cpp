/*
 * Tells a tap from a swipe, and draws the switch by its value alone. A press clears wasSwiped_,
 * the followed pointer may set it, and the click turns the switch over only if it is still clear.
 */
#include "toolkit/design/switch.h"

#include "core/class_builder.h"
#include "toolkit/design/design.h"
#include "toolkit/input/follow_pointer.h"
#include "toolkit/painting/drawing.h"

namespace sarvik {

KV_REGISTER(Switch, Button, "");
KV_REGISTER(SwitchSkin, Skin, "");

Switch::Switch() {
  setToggle(true);
  setStyleName("onoffButton");
  addEventListener("mouseDown"_n, {this, &Switch::followSwipe});
  // The flag outlasts the swipe, so without this a click by key would be ignored after one.
  addEventListener("keyDown"_n, Listener(this, [this](Event&) { wasSwiped_ = false; }), false, 1);
}

void Switch::followSwipe(Event& event) {
  event.preventDefault();  // nothing scrolls under this finger
  wasSwiped_ = false;
  followPointer(*this, [this](QPointF way) {
    constexpr double shortest = 12;
    // Shorter ways are still a tap. (20, 5) turns the switch on; (5, 20) changes nothing but
    // counts as a swipe, so its click is ignored.
    if (way.manhattanLength() < shortest) return;
    wasSwiped_ = true;
    if (std::abs(way.x()) > std::abs(way.y())) setSelected(way.x() > 0);
  });
}

void Switch::clicked(Event& event) {
  if (!wasSwiped_) Button::clicked(event);
}

void Switch::showSkin(const QString&) {
  Button::showSkin(selected() ? QStringLiteral("down") : QStringLiteral("up"));
}

void SwitchSkin::measure() {
  setMeasured(Design::fingerSize, Design::fingerSize);
}

void SwitchSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  constexpr double half = 14, knob = 11;
  const bool isOn = name() == u"downSkin";
  const double middle = size.height() / 2;
  drawing().clear();
  // Catches the pointer above and below the track, which is only 28 high.
  drawing().fillRect(QRectF(QPointF(), size), 0, 0);
  drawing().beginFill(isOn ? Design::accent : Design::outline);
  drawing().roundRect(QRectF(0, middle - half, size.width(), 2 * half), half);
  drawing().endFill();
  drawing().beginFill(Design::surface);
  drawing().circle(isOn ? size.width() - half : half, middle, knob);
  drawing().endFill();
}

}  // namespace sarvik
