#include "toolkit/controls/vbox.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(VBox, Box, "").element("mx", "VBox");

}  // namespace sarvik
