/*
 * Registers the tooltip event type without listing properties of its own.
 */
#include "toolkit/controls/text/tool_tip_event.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ToolTipEvent, Event, "");

}  // namespace sarvik
