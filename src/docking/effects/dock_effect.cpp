/*
 * Runs the clock of an effect whose looks a subclass supplies. setTarget() takes the pointer away
 * from the effect and lets awaitStart() arrange the call of start(). From then on step() runs on
 * every frame event and hands the elapsed share of the duration to showPart(), until time is up or
 * the target has left the stage.
 */
#include "docking/effects/dock_effect.h"

#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

bool DockEffect::isOnItsWayTo(const Component& target) {
  const auto& popUps = Stage::instance().layer(Stage::Layer::PopUps).children().content;
  return std::ranges::any_of(popUps, [&](const Ref<Node>& popUp) {
    const auto* effect = dynamic_cast<DockEffect*>(popUp.get());
    return effect && effect->target() == &target;
  });
}

void DockEffect::setTarget(Component* target) {
  // A first target that has died still counts, so the effect is not aimed anew.
  if (!target || target_ || target_.expired()) return;
  target_ = target;
  Component& self = component();
  self.setMouseEnabled(false);
  self.setMouseChildren(false);
  self.addEventListener("removedFromStage"_n, Listener(&self, [this](Event&) { showTarget(); }));
  awaitStart();
}

void DockEffect::start() {
  if (!std::isnan(startTime_)) return;
  startTime_ = monotonicTime();
  component().addEventListener("frame"_n, Listener(&component(), [this](Event&) { step(); }));
  step();
}

void DockEffect::step() {
  const double part = (monotonicTime() - startTime_) / duration();
  if (part <= 1 && target_ && target_->stage())
    showPart(part);
  else
    end();
}

void DockEffect::end() {
  showTarget();
  PopUps::remove(&component());
}

void DockEffect::showTarget() {
  // A target that is left out of the layout stays hidden.
  if (target_) target_->setVisible(target_->includeInLayout());
}

}  // namespace sarvik
