/*
 * Takes the start rectangle in the constructor, starts the clock when the frame has been created,
 * and mixes start and goal in each step. Without a start rectangle awaitStart() returns early and
 * nothing moves.
 */
#include "docking/effects/effect_component.h"

#include "core/class_info.h"
#include "docking/effects/dockable_animation_constants.h"
#include "docking/geometry/dock_helper.h"

namespace sarvik {

KV_REGISTER(EffectComponent, ClosablePanel, "net.pranto.mx.dockable").element("dockable", "EffectComponent");

EffectComponent::EffectComponent(const Component* source, const Node* space) {
  setNoTransparentTitle(true);
  if (!source || !space) return;
  startRect_ = DockHelper::getRect(*source, *space);
  place(*startRect_);
}

void EffectComponent::awaitStart() {
  if (!startRect_) return;
  setAlpha(0.7);
  addEventListener("creationComplete"_n, Listener(this, [this](Event&) { start(); }));
}

double EffectComponent::duration() const {
  return DockableAnimationConstants::movePanelDuration;
}

// The target is asked every time: it may still be finding its place.
void EffectComponent::showPart(double part) {
  // The goal is measured in the parent's coordinates, so without a parent there is nothing to aim
  // at.
  if (!parent()) return;
  const QRectF goal = DockHelper::getRect(*target(), *parent());
  // From x 100 to x 300, a part of 0.25 gives 75 + 75 = 150.
  place({startRect_->topLeft() * (1 - part) + goal.topLeft() * part,
         startRect_->size() * (1 - part) + goal.size() * part});
}

void EffectComponent::place(const QRectF& area) {
  move(area.x(), area.y());
  setWidth(area.width());
  setHeight(area.height());
}

}  // namespace sarvik
