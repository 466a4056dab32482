#include "toolkit/controls/containers/box_divider.h"

#include "core/class_info.h"
#include "toolkit/controls/containers/divided_box.h"
#include "toolkit/input/input_events.h"
#include "toolkit/painting/paints.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(BoxDivider, Component, "");
KV_REGISTER(DividerKnob, Skin, "");

BoxDivider::BoxDivider() {
  setMouseChildren(false);
  addEventListener("rollOver"_n, Listener(this, &BoxDivider::rolledOver));
  addEventListener("rollOut"_n, Listener(this, &BoxDivider::rolledOut));
  addEventListener("mouseDown"_n, Listener(this, &BoxDivider::pressed));
}

DividedBox* BoxDivider::box() const {
  return dynamic_cast<DividedBox*>(parent());
}

void BoxDivider::setX(double x) {
  const double way = x - this->x();
  Component::setX(x);
  if (box() && !box()->isVertical()) box()->moveDivider(box()->getDividerIndex(this), way);
}

void BoxDivider::setY(double y) {
  const double way = y - this->y();
  Component::setY(y);
  if (box() && box()->isVertical()) box()->moveDivider(box()->getDividerIndex(this), way);
}

// --- pointer ---

bool BoxDivider::containsPoint(QPointF local) const {
  QRectF area(QPointF(), ownSize());
  if (!box() || !Stage::instance().isPointerAFinger() || !box()->isDraggable()) return area.contains(local);
  constexpr double fingerBand = 22;
  const double more = std::max(0.0, fingerBand - (box()->isVertical() ? area.height() : area.width())) / 2;
  area += box()->isVertical() ? QMarginsF(0, more, 0, more) : QMarginsF(more, 0, more, 0);
  return area.contains(local);
}

void BoxDivider::rolledOver(PointerEvent& event) {
  isMouseOver_ = true;
  if (event.buttonDown || !box() || box()->activeDivider()) return;
  setState(DividerState::Over);
  box()->changeCursor(*this);
}

void BoxDivider::rolledOut() {
  isMouseOver_ = false;
  if (!box() || box()->activeDivider()) return;
  setState(DividerState::Up);
  box()->restoreCursor();
}

void BoxDivider::pressed(PointerEvent& event) {
  if (!box() || box()->activeDivider()) return;
  box()->changeCursor(*this);
  box()->startDividerDrag(*this, event);
  if (box() && box()->activeDivider()) event.preventDefault();  // the finger scrolls nothing
  Stage::instance().addEventListener("mouseUp"_n, Listener(this, &BoxDivider::released), true);
}

void BoxDivider::released(PointerEvent& event) {
  Stage::instance().removeEventListener("mouseUp"_n, Listener(this, &BoxDivider::released), true);
  if (!box()) return;
  if (!isMouseOver_) box()->restoreCursor();
  setState(DividerState::Over);
  // A release that was not seen is told to the stage itself, wherever the pointer is by then.
  box()->stopDividerDrag(*this, event.target() == &Stage::instance() ? nullptr : &event);
}

// --- picture ---

void BoxDivider::styleChanged(Name name) {
  Component::styleChanged(name);
  knob_.hostStyleChanged(*this, name);
}

void BoxDivider::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  drawing().clear();
  if (!box()) return;
  const bool isLying = box()->isVertical();
  const double gap = box()->gap();
  if (state_ == DividerState::Down) {
    const double bar = std::min(number("dividerThickness"_n), gap);
    const QRectF area = isLying ? QRectF(0, (size.height() - bar) / 2, size.width(), bar)
                                : QRectF((size.width() - bar) / 2, 0, bar, size.height());
    drawing().fillRect(area, color("dividerColor"_n), number("dividerAlpha"_n));
  }
  constexpr double leastGapForKnob = 4;
  const bool hasKnob = gap >= leastGapForKnob && (state_ != DividerState::Down || flag("isKvSkinedStyle"_n));
  knob_.show(*this, hasKnob ? getStyle("dividerSkin"_n) : Value(), QStringLiteral("knob"));
  if (knob_.node()) placeKnob(size, !isLying);
}

// Mirroring and turning it exchanges its axes.
void BoxDivider::placeKnob(QSizeF size, bool isTurned) {
  knob_.node()->setScaleX(isTurned ? -1 : 1);
  knob_.node()->setRotation(isTurned ? -90 : 0);
  const QSizeF own = knob_.preferredSize(), free = size - (isTurned ? own.transposed() : own);
  knob_.place({QPointF(std::floor(free.width() / 2 + 0.5), std::floor(free.height() / 2 + 0.5)), own});
}

void DividerKnob::measure() {
  constexpr double length = 36, thickness = 4;
  setMeasured(length, thickness);
}

void DividerKnob::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  constexpr double paleness = 35;  // seen on white and on black
  drawing().clear();
  drawing().beginFill(brightness(color("dividerColor"_n), paleness), number("dividerAlpha"_n));
  drawing().roundRect(QRectF(QPointF(), size), size.height() / 2);
  drawing().endFill();
}

}  // namespace sarvik
