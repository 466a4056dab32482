/*
 * Registers ControlBar as an HBox whose style defaults centre its content vertically and pad all
 * four sides.
 */
#include "toolkit/controls/control_bar.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ControlBar, HBox, "")
    .style("verticalAlign", "String", "middle")
    .style("paddingLeft", "Number", 10)
    .style("paddingRight", "Number", 10)
    .style("paddingTop", "Number", 8)
    .style("paddingBottom", "Number", 8);

}  // namespace sarvik
