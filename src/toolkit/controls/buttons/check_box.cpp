/*
 * Registers a button without a skin, so that only the icon and the label beside it are seen, set
 * to the left with no side paddings.
 */
#include "toolkit/controls/buttons/check_box.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/check_box_icon.h"

namespace sarvik {

KV_REGISTER(CheckBox, Button, "")
    .element("mx", "CheckBox")
    .style("skin", StyleType::Class, nullptr)
    .style("icon", StyleType::Class, CheckBoxIcon::staticClass())
    .style("textAlign", StyleType::Text, "left")
    .style("horizontalGap", StyleType::Number, 5)
    .style("paddingLeft", StyleType::Number, 0)
    .style("paddingRight", StyleType::Number, 0);

}  // namespace sarvik
