/*
 * Registers the events with properties that have getters only. UnknownPxAttributeEvent is
 * registered under Event directly, so code that looks for a PxEvent does not meet it.
 */
#include "px/px_events.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PxEvent, Event, "com.tolvane.px.events");

KV_REGISTER(ReloadPxContentEvent, PxEvent, "com.tolvane.px.events")
    .property("contentOrd", &ReloadPxContentEvent::contentOrd)
    .property("runtime", &ReloadPxContentEvent::runtime);

KV_REGISTER(UnknownPxAttributeEvent, Event, "com.tolvane.px.events")
    .property("className", &UnknownPxAttributeEvent::className)
    .property("pxAttributeName", &UnknownPxAttributeEvent::pxAttributeName);

}  // namespace sarvik
