#pragma once

#include "core/weak_table.h"
#include "runtime/animation/animation.h"

namespace sarvik {

// One animation for each property that moves, or that remembers a value to go back to.
class SarvikAnimationManager {
 public:
  static SarvikAnimationManager& instance();

  Ref<SarvikAnimation> getAnimation(const Object* target, Name field) const;  // none when there is none
  Ref<SarvikAnimation> createAnimation(Object* target, Name field);  // the one that is there, else a new one

  Ref<SarvikAnimation> setAnimation(Object* target, Name field, double milliseconds, double value,
                                    bool isColor, bool rememberRevert);
  // Back to the remembered value; without one nothing moves, and without an animation none is answered.
  Ref<SarvikAnimation> revertAnimation(const Object* target, Name field, double milliseconds);
  // To the given value, in the way of the animation that is there.
  Ref<SarvikAnimation> revertAnimation(Object* target, Name field, double milliseconds, double value);
  // Unless it is ended it goes on by itself.
  void killAnimation(const Object* target, Name field, bool end = true);

 private:
  friend class SarvikAnimation;
  void forget(const SarvikAnimation& animation);

  WeakTable<QHash<Name, Ref<SarvikAnimation>>> animations_;  // by target
};

}  // namespace sarvik
