#pragma once

#include "toolkit/component.h"
#include "toolkit/controls/progress/base_loading_animation.h"

namespace sarvik {

// Runs a busy animation of the class that settings name, before all that `host` holds. Returns none when they
// name no such class.
Ref<BaseLoadingAnimation> startLoadingAnimation(Component& host, const ClassInfo* type);

// Takes it off again; none does nothing.
void endLoadingAnimation(Component& host, const Ref<BaseLoadingAnimation>& animation);

}  // namespace sarvik
