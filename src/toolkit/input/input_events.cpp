/*
 * Registers the pointer and keyboard events' properties and supplies what pointer events derive or
 * copy. They store the position on the stage only; the local one is worked out from the current
 * target at each request. Key presses that act as clicks are sent as ordinary pointer events with
 * a mark on them.
 */
#include "toolkit/input/input_events.h"

#include "core/class_info.h"
#include "toolkit/node.h"

namespace sarvik {

KV_REGISTER(PointerEvent, Event, "")
    .property("stageX", &PointerEvent::stageX)
    .property("stageY", &PointerEvent::stageY)
    .property("localX", &PointerEvent::localX)
    .property("localY", &PointerEvent::localY)
    .property("delta", [](const PointerEvent& event) { return event.delta; })
    .property("buttonDown", [](const PointerEvent& event) { return event.buttonDown; })
    .property("ctrlKey", [](const PointerEvent& event) { return event.modifiers.control; })
    .property("altKey", [](const PointerEvent& event) { return event.modifiers.alt; })
    .property("shiftKey", [](const PointerEvent& event) { return event.modifiers.shift; });

KV_REGISTER(KeyboardEvent, Event, "")
    .property("keyCode", &KeyboardEvent::keyCode)
    .property("charCode", &KeyboardEvent::charCode)
    .property("ctrlKey", [](const KeyboardEvent& event) { return event.input.modifiers.control; })
    .property("altKey", [](const KeyboardEvent& event) { return event.input.modifiers.alt; })
    .property("shiftKey", [](const KeyboardEvent& event) { return event.input.modifiers.shift; });

QPointF PointerEvent::localPoint() const {
  auto* node = dynamic_cast<const Node*>(target());
  // Without a node as target there are no local coordinates, so the stage position stands in.
  return node ? node->globalToLocal(stagePoint) : stagePoint;
}

// A field added to the event has to be copied here as well, or clones lose it.
Ref<Event> PointerEvent::clone() const {
  auto copy = make<PointerEvent>(type(), bubbles(), cancelable());
  copy->stagePoint = stagePoint;
  copy->buttonDown = buttonDown;
  copy->isByKey = isByKey;
  copy->delta = delta;
  copy->modifiers = modifiers;
  copy->setRelatedObject(relatedObject());
  return copy;
}

void clickByKey(Node& button) {
  auto click = make<PointerEvent>("click"_n);
  click->isByKey = true;
  // A key has no position, so the centre of the button serves: (40, 10) in its own coordinates for
  // one of 80 by 20.
  click->stagePoint = button.localToGlobal(QRectF(QPointF(), button.ownSize()).center());
  button.dispatchEvent(*click);
}

}  // namespace sarvik
