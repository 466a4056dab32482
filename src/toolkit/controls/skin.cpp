/*
 * Registers the skin base class, with no styles or properties added.
 */
#include "toolkit/controls/skin.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Skin, Component, "");

}  // namespace sarvik
