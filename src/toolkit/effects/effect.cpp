#include "toolkit/effects/effect.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Effect, Object, "");

}  // namespace sarvik
