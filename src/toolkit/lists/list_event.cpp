/*
 * Registers the members of the list event and copies it for clone().
 */
#include "toolkit/lists/list_event.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ListEvent, Event, "")
    .property("rowIndex", &ListEvent::rowIndex)
    .property("columnIndex", &ListEvent::columnIndex)
    .property("item", &ListEvent::item)
    .property("itemRenderer", &ListEvent::itemRenderer)
    .property("text", &ListEvent::text);

Ref<Event> ListEvent::clone() const {
  // The constructor sets the flags again from the type; a new field must be added to the copies
  // below.
  auto copy = make<ListEvent>(type());
  copy->rowIndex = rowIndex;
  copy->columnIndex = columnIndex;
  copy->item = item;
  copy->itemRenderer = itemRenderer;
  copy->text = text;
  return copy;
}

}  // namespace sarvik
