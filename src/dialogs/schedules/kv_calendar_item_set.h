#pragma once

#include "core/xml.h"
#include "toolkit/calendar/model/calendar_data_provider.h"

namespace sarvik {

class PhpDataApi;

enum class ScheduleState : uint8_t { Awaited, Unreadable, Read, Saving, Refused };
KV_ENUM(ScheduleState, "awaited", "unreadable", "read", "saving", "refused");

// A schedule of the data service. A save replaces all its events on the host, so it can be neither edited
// nor saved before they have been read.
class KvCalendarItemSet : public CalendarItemSet {
  KV_OBJECT(KvCalendarItemSet)
  KV_MEMBER_THEN(uint32_t, color, setColor, refreshView, 0xFF0000)
  KV_MEMBER(QString, path, setPath)
  KV_MEMBER(QString, defaultValue, setDefaultValue)  // of a new event
  KV_MEMBER(QString, currentValue, setCurrentValue)
  KV_MEMBER(QString, type, setType)
  KV_MEMBER(ScheduleState, state, setState, ScheduleState::Awaited)

 public:
  void addItem(CalendarItem* item) override;
  void removeItem(CalendarItem* item) override;
  void markChanged() override;
  bool isRead() const { return state_ >= ScheduleState::Read; }
  bool isEditable() const override { return isRead() && !readOnly(); }
  ItemSetColors itemSetColors() const override { return ItemSetColors::of(color_); }

  void readHead(const Xml& element);  // path, name, type and colour
  void readXML(Xml* response);
  Ref<Xml> writeXML() const;  // the method "PutSchedule"

  // When it is changed. Saves never overtake each other: one that is asked for meanwhile follows.
  void save(PhpDataApi& connector);

 private:
  void finishSaving(PhpDataApi& connector, bool isTaken);

  bool isChangedSinceSent_ = false;
  bool isSaveWaiting_ = false;
};

class KvCalendarDataProvider : public CalendarDataProvider {
  KV_OBJECT(KvCalendarDataProvider)

 public:
  std::vector<Ref<KvCalendarItemSet>> schedules() const;
};

}  // namespace sarvik
