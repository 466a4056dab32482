/*
 * Registers the event that carries text, with its read-only text property.
 */
#include "toolkit/text/text_event.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(TextEvent, Event, "").property("text", &TextEvent::text);

}  // namespace sarvik
