#include "toolkit/controls/buttons/close_button.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/close_icon.h"

namespace sarvik {

KV_REGISTER(CloseButton, LinkButton, "")
    .style("icon", StyleType::Class, CloseIcon::staticClass())
    .style("paddingLeft", StyleType::Number, 7)
    .style("paddingRight", StyleType::Number, 7)
    .style("paddingTop", StyleType::Number, 7)
    .style("paddingBottom", StyleType::Number, 7);

}  // namespace sarvik
