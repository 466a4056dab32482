/*
 * Registers the properties of gesture events, lifting the fields of the nested movement onto the
 * event itself and giving its step under the name `phase`; there are getters only, so the values
 * cannot be set this way.
 */
#include "toolkit/input/gesture_event.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(GestureEvent, Event, "")
    .property("phase", [](const GestureEvent& event) { return event.step; })
    .property("offsetX", [](const GestureEvent& event) { return event.movement.offsetX; })
    .property("offsetY", [](const GestureEvent& event) { return event.movement.offsetY; })
    .property("scaleX", [](const GestureEvent& event) { return event.movement.scaleX; })
    .property("scaleY", [](const GestureEvent& event) { return event.movement.scaleY; })
    .property("rotation", [](const GestureEvent& event) { return event.movement.rotation; });

}  // namespace sarvik
