/*
 * Registers the document events with the properties that can be read by name, and holds the shared
 * dispatcher.
 */
#include "kvml/kvml_events.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(KVMLRenderEvent, Event, "")
    .property("progress", &KVMLRenderEvent::progress)
    .property("error", &KVMLRenderEvent::error);
KV_REGISTER(KVMLDeserializationEvent, Event, "").property("id", &KVMLDeserializationEvent::id);
KV_REGISTER(UnknownMarkupEvent, Event, "")
    .property("elementName", &UnknownMarkupEvent::elementName)
    .property("markup", &UnknownMarkupEvent::markup);
KV_REGISTER(KvEventDispatcher, EventDispatcher, "");

KvEventDispatcher& KvEventDispatcher::instance() {
  // Leaked on purpose: it lives until the process ends, so late senders still find it.
  static auto& dispatcher = *make<KvEventDispatcher>().leak();
  return dispatcher;
}

}  // namespace sarvik
