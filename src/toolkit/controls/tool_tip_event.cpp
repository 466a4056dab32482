#include "toolkit/controls/tool_tip_event.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ToolTipEvent, Event, "").property("toolTip", &ToolTipEvent::toolTip, &ToolTipEvent::setToolTip);

}  // namespace sarvik
