/*
 * Registers HBox as a class and as an mx element.
 */
#include "toolkit/controls/hbox.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(HBox, Box, "").element("mx", "HBox");

}  // namespace sarvik
