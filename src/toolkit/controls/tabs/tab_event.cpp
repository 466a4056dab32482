/*
 * Registers the tab event, with its index as a read-only property.
 */
#include "toolkit/controls/tabs/tab_event.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(TabEvent, Event, "").property("index", &TabEvent::index);

}  // namespace sarvik
