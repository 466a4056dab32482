/*
 * Registers the event and clones it, setting the title separately because the constructor does not
 * take it.
 */
#include "docking/contracts/child_change_event.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ChildChangeEvent, Event, "net.pranto.mx.dockable");

Ref<Event> ChildChangeEvent::clone() const {
  auto copy = make<ChildChangeEvent>(type(), bubbles(), cancelable());
  copy->setNewTitle(newTitle_);
  return copy;
}

}  // namespace sarvik
