/*
 * Creates a busy animation from a class, shows it as chrome of a host and later stops and removes
 * it.
 */
#include "toolkit/controls/progress/loading_animation.h"

#include "core/class_info.h"

namespace sarvik {

Ref<BaseLoadingAnimation> startLoadingAnimation(Component& host, const ClassInfo* type) {
  const Ref<Object> made = type ? type->create() : nullptr;
  // A class of another kind gives null here, and `made` then lets its object go.
  const Ref<BaseLoadingAnimation> animation = dynamic_cast<BaseLoadingAnimation*>(made.get());
  if (!animation) return nullptr;
  host.addChrome(animation);
  animation->start();
  return animation;
}

void endLoadingAnimation(Component& host, const Ref<BaseLoadingAnimation>& animation) {
  if (!animation) return;
  animation->stop();
  host.removeChrome(animation);
}

}  // namespace sarvik
