/*
 * Keeps a table from target and field to the animation that moves it, so that a second request for
 * the same property redirects the first instead of competing with it. Setting and reverting look
 * the animation up, or create it where a value is given, and then hand the new goal to its
 * update(). Entries leave the table through forget(), called by killAnimation() or by the
 * animation itself when it arrives.
 */
#include "runtime/animation/animation_manager.h"

namespace sarvik {

SarvikAnimationManager& SarvikAnimationManager::instance() {
  // Never destroyed, so it stays valid for whatever still runs while the program shuts down.
  static auto& manager = *new SarvikAnimationManager;
  return manager;
}

Ref<SarvikAnimation> SarvikAnimationManager::getAnimation(const Object* target, Name field) const {
  const auto* fields = animations_.find(target);
  return fields ? fields->value(field) : nullptr;
}

Ref<SarvikAnimation> SarvikAnimationManager::createAnimation(Object* target, Name field) {
  Ref<SarvikAnimation>& animation = animations_[target][field];
  if (!animation) animation = make<SarvikAnimation>(target, field);
  return animation;
}

Ref<SarvikAnimation> SarvikAnimationManager::setAnimation(Object* target, Name field, double milliseconds,
                                                          double value, bool isColor, bool rememberRevert) {
  Ref<SarvikAnimation> animation = createAnimation(target, field);
  // Not-a-number would spread through every value between, so it becomes 0 as the goal.
  animation->update(milliseconds, std::isnan(value) ? 0 : value, isColor, rememberRevert);
  return animation;
}

Ref<SarvikAnimation> SarvikAnimationManager::revertAnimation(const Object* target, Name field,
                                                             double milliseconds) {
  Ref<SarvikAnimation> animation = getAnimation(target, field);
  // Passes false, so the remembered value is left as it was and the trip back doesn't become a new
  // one to remember.
  if (animation && !std::isnan(animation->revertValue()))
    animation->update(milliseconds, animation->revertValue(), animation->isColor(), false);
  return animation;
}

Ref<SarvikAnimation> SarvikAnimationManager::revertAnimation(Object* target, Name field, double milliseconds,
                                                             double value) {
  if (std::isnan(value)) return revertAnimation(target, field, milliseconds);
  Ref<SarvikAnimation> animation = createAnimation(target, field);
  // An animation just created here isn't a colour, so the value is then written as a plain number.
  animation->update(milliseconds, value, animation->isColor(), false);
  return animation;
}

void SarvikAnimationManager::killAnimation(const Object* target, Name field, bool end) {
  const Ref<SarvikAnimation> animation = getAnimation(target, field);
  if (!animation) return;
  // Leaves the table even with a value to go back to, which an arrival alone would keep. The local
  // reference still holds it for the call below.
  forget(*animation);
  if (end) animation->endAnimation();
}

void SarvikAnimationManager::forget(const SarvikAnimation& animation) {
  auto* fields = animations_.find(animation.target());
  // A killed animation that was left running may arrive after another took its place for the same
  // field; comparing the objects keeps that newer entry.
  if (!fields || fields->value(animation.field()) != &animation) return;
  fields->remove(animation.field());
  if (fields->isEmpty()) animations_.remove(animation.target());
}

}  // namespace sarvik
