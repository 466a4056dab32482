#pragma once

#include "core/xml.h"
#include "toolkit/calendar/model/calendar_item.h"

namespace sarvik {

// An event of a schedule. Times without a zone are those of the local clock, and are written so:
//
//   <event><start>2026-03-02T06:00:00</start><end>2026-03-02T19:00:00</end><value>true</value>
//          <rrule>FREQ=WEEKLY;BYDAY=MO,TU,WE,TH,FR</rrule></event>
//
// Whatever has not been changed goes back as it came, also an event that cannot be read and is not shown.
class KvCalendarItem : public CalendarItem {
  KV_OBJECT(KvCalendarItem)
  KV_MEMBER(QString, value, setValue)

 public:
  static Ref<KvCalendarItem> fromXML(const Xml& event);
  Ref<Xml> toXML() const;
  QString summary() const override;

 private:
  Ref<Xml> source_;
};

enum class ScheduleType : uint8_t { Boolean, Numeric, Text };
ScheduleType scheduleTypeOf(const QString& type);

}  // namespace sarvik
