#pragma once

#include "core/event.h"
#include "toolkit/calendar/model/period.h"

namespace sarvik {

class CalendarItemSet;

// An event. One without a start is kept, but never shown.
class CalendarItem : public Object {
  KV_OBJECT(CalendarItem)
  KV_MEMBER(Date, start, setStart, Date{NAN})
  KV_MEMBER(Date, end, setEnd, Date{NAN})
  KV_MEMBER(QString, recurrence, setRecurrence)  // a rule; see recurrence.h
  KV_MEMBER(int, alarm, setAlarm, -1)            // minutes before the start; -1: none

 public:
  CalendarItem();
  ~CalendarItem() override;

  Period period() const { return {start_, end_}; }  // the first one, when it recurs
  CalendarItemSet* itemSet() const;
  virtual QString summary() const { return {}; }  // what views write on it

 private:
  friend class CalendarItemSet;
  WeakRef<CalendarItemSet> itemSet_;
};

// One of the times at which an item takes place.
struct Occurrence {
  Ref<CalendarItem> item;
  Period period;
};

// "itemAdded", "itemRemoved" and "itemModified" of a calendar view.
class CalendarItemEvent : public Event {
  KV_OBJECT(CalendarItemEvent)

 public:
  CalendarItemEvent() = default;
  CalendarItemEvent(Name type, CalendarItem* item) : Event(type), item_(item) {}

  CalendarItem* item() const { return item_; }
  Ref<Event> clone() const override { return make<CalendarItemEvent>(type(), item_); }

 private:
  Ref<CalendarItem> item_;
};

}  // namespace sarvik
