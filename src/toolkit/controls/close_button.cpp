#include "toolkit/controls/close_button.h"

#include "core/class_info.h"
#include "toolkit/controls/close_icon.h"

namespace sarvik {

KV_REGISTER(CloseButton, LinkButton, "")
    .style("icon", "Class", CloseIcon::staticClass())
    .style("paddingLeft", "Number", 7)
    .style("paddingRight", "Number", 7)
    .style("paddingTop", "Number", 7)
    .style("paddingBottom", "Number", 7);

}  // namespace sarvik
