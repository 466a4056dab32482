#include "toolkit/controls/check_box.h"

#include "core/class_info.h"
#include "toolkit/controls/check_box_icon.h"

namespace sarvik {

KV_REGISTER(CheckBox, Button, "")
    .element("mx", "CheckBox")
    .style("skin", "Class", nullptr)
    .style("icon", "Class", CheckBoxIcon::staticClass())
    .style("textAlign", "String", "left")
    .style("horizontalGap", "Number", 5)
    .style("paddingLeft", "Number", 0)
    .style("paddingRight", "Number", 0);

}  // namespace sarvik
