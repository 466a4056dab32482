/*
 * Turns pointer and key events into values and shows the data tip. A press starts a drag and
 * listens on the stage; moves go through dragTo, the release writes the value, and endDrag undoes
 * what the press set up. dragged_ holds the value to write and also marks that a drag is on.
 */
#include "core/numbers.h"
#include "toolkit/controls/text/tool_tip.h"
#include "toolkit/controls/text/tool_tips.h"
#include "toolkit/effects/tween.h"
#include "toolkit/input/input_events.h"
#include "toolkit/lengths.h"
#include "toolkit/sliders/slider.h"
#include "toolkit/stage.h"

// How the user moves a slider.
namespace sarvik {

void Slider::setValue(double value) {
  // A write during a drag leaves the glide alone. As released writes before it ends the drag, the
  // thumb can glide on after a quick click on the track.
  if (!isDragged()) {
    Tween::cancel(marks_);
    lag_ = 0;
  }
  RangedControl::setValue(value);
}

void Slider::setEnabled(bool enabled) {
  RangedControl::setEnabled(enabled);
  if (!enabled) endDrag();
  invalidateProperties();
  // The track has one skin for both states, which draws itself paler under a disabled slider.
  track_.hostStyleChanged(*this, {});
}

void Slider::setHovered(bool hovered) {
  isHovered_ = hovered;
  invalidateProperties();
}

double Slider::pointerPlace(QPointF stagePoint) const {
  const QPointF point = globalToLocal(stagePoint);
  return isVertical() ? ownSize().height() - point.y() : point.x();
}

void Slider::pressed(PointerEvent& event) {
  if (!stage()) return;
  const Ref<Slider> kept = this;
  constexpr double fingerReach = 22;
  const double place = pointerPlace(event.stagePoint), before = placeOf(value());
  // A finger may miss the thumb's middle by 22, a mouse only by half the thumb.
  const double reach = std::max(endMargin(), stage()->isPointerAFinger() ? fingerReach : 0);
  const bool isOnThumb = std::abs(place - before) <= reach;
  if (!isOnThumb && !allowTrackClick_) return;
  event.preventDefault();  // the finger scrolls nothing
  stage()->addEventListener("mouseMove"_n, {this, &Slider::pointerMoved}, true);
  stage()->addEventListener("mouseUp"_n, {this, &Slider::released}, true);
  // A cancelled drag writes nothing, so without liveDragging the old value stays.
  stage()->addEventListener("pointerCancel"_n, {this, &Slider::endDrag});
  dragged_ = heldAt_ = value();
  // Keeps the thumb from jumping under the pointer: grabbed 3 beside its middle, it stays 3 off
  // during the drag.
  grabOffset_ = isOnThumb ? place - before : 0;
  invalidateProperties();
  dispatch("thumbPress"_n);
  if (isOnThumb) return showTip();

  dragTo(place);
  // The thumb already belongs at its target, and lag_ sets it back to where it was: from 80 to 153
  // it starts at -73 and runs to 0.
  lag_ = before - placeOf(heldAt_);
  const auto write = [self = WeakRef<Slider>(this)](double lag) {
    if (!self) return;
    self->lag_ = lag;
    self->invalidateDisplay();
  };
  Tween::start(marks_, std::max(0.0, lengthOrZero(number("slideDuration"_n))),
               {{"lag"_n, 0, false, [lag = lag_] { return lag; }, write}});
}

void Slider::pointerMoved(PointerEvent& event) {
  const Ref<Slider> kept = this;
  // Ends a glide at once, so that the thumb follows the pointer without a remaining lag.
  Tween::finish(marks_);
  dragTo(pointerPlace(event.stagePoint) - grabOffset_);
  dispatch("thumbDrag"_n);
}

void Slider::dragTo(double place) {
  if (!isDragged()) return;
  double value = snapped(valueAt(place), snapInterval_);
  constexpr double pull = 6;
  // A tick within reach overrides the snapped value, even if it lies between two steps.
  if (magnetic_)
    for (const double tick : ticks())
      if (std::abs(placeOf(tick) - place) <= pull) value = tick;
  dragged_ = value;
  // With steps of 5 and the pointer at 6.4, the value is 5 while a smooth thumb stands at 6.4.
  heldAt_ = smoothMovement_ ? valueAt(place) : value;
  invalidateDisplay();
  showTip();
  if (liveDragging_) changeValue(value);
}

void Slider::released() {
  if (!isDragged()) return;
  const Ref<Slider> kept = this;
  changeValue(*dragged_);
  endDrag();
  dispatch("thumbRelease"_n);
}

void Slider::endDrag() {
  // Several paths lead here, some for the same drag; only the first finds a value to clear.
  if (!std::exchange(dragged_, std::nullopt)) return;
  // Not stage(), as the slider may just have been removed from it.
  Stage& stage = Stage::instance();
  stage.removeEventListener("mouseMove"_n, {this, &Slider::pointerMoved}, true);
  stage.removeEventListener("mouseUp"_n, {this, &Slider::released}, true);
  stage.removeEventListener("pointerCancel"_n, {this, &Slider::endDrag});
  // Another control may have put up its own tip since; that one is left alone.
  if (tip_ && ToolTips::instance().shown() == tip_) ToolTips::instance().destroy();
  invalidateProperties();
}

void Slider::keyPressed(KeyboardEvent& event) {
  constexpr double stepsWithoutInterval = 100;
  // Without an interval a key moves a hundredth of the range, 0.1 for 0 to 10.
  const double step = snapInterval_ > 0 ? snapInterval_ : (maximum() - minimum()) / stepsWithoutInterval;
  const std::pair<int, double> moves[] = {{KeyCode::Left, value() - step},  {KeyCode::Down, value() - step},
                                          {KeyCode::Right, value() + step}, {KeyCode::Up, value() + step},
                                          {KeyCode::Home, minimum()},       {KeyCode::End, maximum()}};
  for (const auto& [key, target] : moves) {
    if (key != event.keyCode()) continue;
    event.preventDefault();
    // End reaches the maximum even off the steps. From 0 to 10 by 3, Left then goes from 10 to 6,
    // as 7 is rounded to a step.
    return changeValue(snapped(target, step));
  }
}

// --- the data tip ---

QString Slider::dataTipText(double value) const {
  if (dataTipFormatFunction_) return dataTipFormatFunction_->invoke({value}).toText();
  return toFixed(value, int(std::clamp(lengthOrZero(number("dataTipPrecision"_n)), 0.0, 20.0)));
}

void Slider::showTip() {
  if (!showDataTip_ || !isDragged()) return;
  const QString shown = dataTipText(*dragged_);
  ToolTip* tip = ToolTips::instance().create(shown, 0, 0);
  tip_ = tip;
  if (!tip) return;
  // The tip's size is needed for placing it, so it is laid out first and moved afterwards.
  tip->validateNow();
  const QRectF thumb = toStage().mapRect(thumbRect());
  const double offset = number("dataTipOffset"_n);
  const QString side =
      text("dataTipPlacement"_n, isVertical() ? QStringLiteral("left") : QStringLiteral("top"));
  QRectF place(0, 0, tip->preferredWidth(), tip->preferredHeight());
  place.moveCenter(thumb.center());
  if (side == QLatin1String("left"))
    place.moveRight(thumb.left() - offset);
  else if (side == QLatin1String("right"))
    place.moveLeft(thumb.right() + offset);
  else if (side == QLatin1String("bottom"))
    place.moveTop(thumb.bottom() + offset);
  else
    place.moveBottom(thumb.top() - offset);
  // Keeps the tip on the stage; one larger than the stage starts at 0.
  const QSizeF room = Stage::instance().ownSize() - place.size();
  tip->move(std::round(std::max(0.0, std::min(place.x(), room.width()))),
            std::round(std::max(0.0, std::min(place.y(), room.height()))));
}

}  // namespace sarvik
