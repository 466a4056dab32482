/*
 * Creates the frame as a pop-up for the first target of a drag, and listens on the stage for as
 * long as the frame exists. A move off the target hides it, a release takes frame and listeners
 * away, and the next target begins anew.
 */
#include "docking/geometry/hint_manager.h"

#include "docking/geometry/dock_helper.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

HintManager& HintManager::instance() {
  static auto& manager = *make<HintManager>().leak();
  return manager;
}

BaseHint& HintManager::bindHint() {
  if (hint_) return *hint_;
  hint_ = make<BaseHint>();
  hint_->setMouseChildren(false);
  PopUps::add(hint_);
  // Hides the new frame until setHintposition() gives it a target.
  hint_->clean();
  Stage& stage = Stage::instance();
  stage.addEventListener("mouseMove"_n, {this, &HintManager::removeHintIfOutside}, true);
  for (const bool capture : {true, false})
    stage.addEventListener("mouseUp"_n, {this, &HintManager::removeHint}, capture);
  return *hint_;
}

void HintManager::setHintposition(Node* target, std::optional<QRectF> area) {
  if (target) bindHint().cover(area ? *area : DockHelper::getRect(*target, Stage::instance()));
  if (hint_) hint_->setTarget(target);
}

void HintManager::removeHintIfOutside() {
  const Node* target = hint_ ? hint_->target() : nullptr;
  // Tested in the target's own coordinates and against all of it, even when the frame covers just
  // an area.
  if (target && !QRectF(QPointF(), target->ownSize()).contains(target->mouseX(), target->mouseY()))
    hint_->clean();
}

void HintManager::removeHint() {
  Stage& stage = Stage::instance();
  stage.removeEventListener("mouseMove"_n, {this, &HintManager::removeHintIfOutside}, true);
  for (const bool capture : {true, false})
    stage.removeEventListener("mouseUp"_n, {this, &HintManager::removeHint}, capture);
  PopUps::remove(std::exchange(hint_, nullptr));
}

}  // namespace sarvik
