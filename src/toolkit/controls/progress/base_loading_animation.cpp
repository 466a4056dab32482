/*
 * Registers the calls on virtual methods, so scripts that hold any indicator reach its own
 * overrides.
 */
#include "toolkit/controls/progress/base_loading_animation.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(BaseLoadingAnimation, Shape, "")
    .method("start", &BaseLoadingAnimation::start)
    .method("stop", &BaseLoadingAnimation::stop)
    .property("active", &BaseLoadingAnimation::active)
    .silent();

}  // namespace sarvik
