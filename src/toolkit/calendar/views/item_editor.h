#pragma once

#include "toolkit/calendar/model/calendar_item.h"
#include "toolkit/component.h"

namespace sarvik {

struct CalendarTap {
  Date time;                         // under the pointer, at the start of its step
  double duration = 0;               // that the view proposes for a new event
  Ref<CalendarItem> item;            // the event tapped
  std::optional<Period> freePeriod;  // the free time tapped
  WeakRef<Component> container;      // of the renderers: a DayGrid or a MonthGrid
  WeakRef<Node> target;
};

// Whom a calendar view tells of taps on its background, on events and on free time.
class ICalendarItemEditor {
 public:
  virtual ~ICalendarItemEditor() = default;
  virtual void calendarClickHandler(const CalendarTap& tap) = 0;
  virtual void calendarDoubleClickHandler(const CalendarTap& tap) = 0;
  virtual void rendererClickHandler(const CalendarTap& tap) = 0;
  virtual void rendererDoubleClickHandler(const CalendarTap& tap) = 0;
  virtual void spaceRendererClickHandler(const CalendarTap& tap) = 0;
  virtual void spaceRendererDoubleClickHandler(const CalendarTap& tap) = 0;
};

}  // namespace sarvik
