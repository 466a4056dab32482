/*
 * Reduces pointer events on the frame to one flag, from which the stacking answer follows.
 * Entering sets it; leaving towards another known object clears it. Leaving towards nothing keeps
 * it until a later move on the stage settles the matter. Changes are announced in the next frame
 * through the shared invalidation.
 */
#include "controls/frame_watchers/mouse_over_mediator.h"

#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"

namespace sarvik {

MouseOverIFrameZIndexPropertyMediator::MouseOverIFrameZIndexPropertyMediator(Component& frame)
    : frame_(&frame) {
  frame.addEventListener("mouseOver"_n, {this, &Mediator::pointerCame});
  frame.addEventListener("mouseOut"_n, {this, &Mediator::pointerLeft});
}

void MouseOverIFrameZIndexPropertyMediator::setOver(bool isOver) {
  // Only a real flip asks for a commit, and several flips within a frame share one.
  if (std::exchange(isOver_, isOver) != isOver) invalidateProperties();
}

// A pointer that went to nothing of ours is probably over the page; only its next move tells.
void MouseOverIFrameZIndexPropertyMediator::pointerLeft(Event& event) {
  if (event.relatedObject())
    setOver(false);
  else if (isOver_)
    Stage::instance().addEventListener("mouseMove"_n, {this, &Mediator::pointerMoved});
}

void MouseOverIFrameZIndexPropertyMediator::pointerMoved(PointerEvent& event) {
  // A move inside the frame's bounds proves nothing yet, so the flag and the stage listener stay.
  if (frame_ && QRectF(QPointF(), frame_->ownSize()).contains(frame_->globalToLocal(event.stagePoint)))
    return;
  Stage::instance().removeEventListener("mouseMove"_n, {this, &Mediator::pointerMoved});
  setOver(false);
}

void MouseOverIFrameZIndexPropertyMediator::commitProperties() {
  // After clear the frame is null, so a commit still pending stays silent.
  if (frame_) dispatch("shouldMoveToBackgroundChanged"_n);
}

void MouseOverIFrameZIndexPropertyMediator::clear() {
  if (!frame_) return;
  frame_->removeEventListener("mouseOver"_n, {this, &Mediator::pointerCame});
  frame_->removeEventListener("mouseOut"_n, {this, &Mediator::pointerLeft});
  frame_ = nullptr;
}

}  // namespace sarvik
