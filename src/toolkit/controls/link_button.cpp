/*
 * Registers LinkButton as a Button that is drawn by LinkButtonSkin by default.
 */
#include "toolkit/controls/link_button.h"

#include "core/class_info.h"
#include "toolkit/controls/link_button_skin.h"

namespace sarvik {

KV_REGISTER(LinkButton, Button, "").style("skin", "Class", LinkButtonSkin::staticClass());

}  // namespace sarvik
