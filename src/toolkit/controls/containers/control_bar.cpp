#include "toolkit/controls/containers/control_bar.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ControlBar, HBox, "")
    .style("verticalAlign", StyleType::Text, "middle")
    .style("paddingLeft", StyleType::Number, 10)
    .style("paddingRight", StyleType::Number, 10)
    .style("paddingTop", StyleType::Number, 8)
    .style("paddingBottom", StyleType::Number, 8);

}  // namespace sarvik
