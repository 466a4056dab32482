/*
 * Registers the small animation, with no styles or properties added.
 */
#include "toolkit/controls/small_marker_animation.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(SmallMarkerAnimation, MarkerAnimation, "");

}  // namespace sarvik
