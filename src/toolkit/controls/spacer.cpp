/*
 * Registers the spacer, also as the element "Spacer" under "mx".
 */
#include "toolkit/controls/spacer.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Spacer, Component, "").element("mx", "Spacer");

}  // namespace sarvik
