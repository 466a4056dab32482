/*
 * Registers items and their events, and tells which set an item belongs to; the set itself writes
 * that weak link when it takes or releases the item.
 */
#include "toolkit/calendar/model/calendar_item.h"

#include "core/class_info.h"
#include "toolkit/calendar/model/calendar_item_set.h"

namespace sarvik {

KV_REGISTER(CalendarItem, Object, "").property("itemSet", &CalendarItem::itemSet).transient();
KV_REGISTER(CalendarItemEvent, Event, "").property("item", &CalendarItemEvent::item);

CalendarItem::CalendarItem() = default;
CalendarItem::~CalendarItem() = default;

CalendarItemSet* CalendarItem::itemSet() const {
  return itemSet_;
}

}  // namespace sarvik
