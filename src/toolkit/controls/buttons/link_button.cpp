#include "toolkit/controls/buttons/link_button.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/link_button_skin.h"

namespace sarvik {

KV_REGISTER(LinkButton, Button, "").style("skin", StyleType::Class, LinkButtonSkin::staticClass());

}  // namespace sarvik
