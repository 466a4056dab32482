/*
 * Keeps one schedule in step with the host: it reads the reply into items, writes them all back
 * and lets one save run at a time. The state tells whether the events have been read and whether a
 * save is on its way, while changed() tells whether there is something to send. Two flags cover
 * the time between sending and the answer: one for edits made meanwhile, one for a save asked for
 * meanwhile.
 */
#include "dialogs/schedules/kv_calendar_item_set.h"

#include "connectors/notices.h"
#include "connectors/script/php_data_api.h"
#include "core/class_info.h"
#include "dialogs/schedules/kv_calendar_item.h"
#include "dialogs/schedules/schedule_requests.h"

namespace sarvik {

KV_REGISTER(KvCalendarItemSet, CalendarItemSet, "com.tolvane.sarvik.calendar")
    .member("state")
    .readOnly()
    .method("readXML", &KvCalendarItemSet::readXML)
    .method("writeXML", &KvCalendarItemSet::writeXML);
KV_REGISTER(KvCalendarDataProvider, CalendarDataProvider, "com.tolvane.sarvik.calendar");

void KvCalendarItemSet::addItem(CalendarItem* item) {
  CalendarItemSet::addItem(item);
  markChanged();
}

void KvCalendarItemSet::removeItem(CalendarItem* item) {
  markChanged();
  CalendarItemSet::removeItem(item);
}

void KvCalendarItemSet::markChanged() {
  // Set on every change, also while a save is under way, so that finishSaving() can tell that the
  // host's copy is already out of date.
  isChangedSinceSent_ = true;
  CalendarItemSet::markChanged();
}

void KvCalendarItemSet::readHead(const Xml& element) {
  setPath(element.childText("path"));
  setName(element.childText("name"));
  setType(element.childText("type"));
  // "#FF8000" becomes "0xFF8000", the form in which Value can read it as a hexadecimal number.
  setColor(Value(element.childText("color").replace(u'#', QLatin1String("0x"))).toInt());
}

void KvCalendarItemSet::readXML(Xml* response) {
  if (!response) return;
  readHead(*response);
  setCurrentValue(response->childText("currentValue"));
  setDefaultValue(response->childText("defaultValue"));
  std::vector<Ref<CalendarItem>> read;
  for (const Xml* events : response->elements("events"))
    for (const Xml* event : events->elements("event")) read.emplace_back(KvCalendarItem::fromXML(*event));
  replaceItems(std::move(read));
  // Comes after the items are replaced, so that loading does not leave the schedule marked as
  // changed.
  setChanged(false);
  setState(ScheduleState::Read);
}

Ref<Xml> KvCalendarItemSet::writeXML() const {
  auto method = make<Xml>("Method");
  method->setAttribute("name", "PutSchedule");
  method->addText("path", path_);
  method->addText("name", name());
  method->addText("type", type_);
  // The mask drops anything above 24 bits and the padding keeps six digits: 255 is written as
  // "#0000ff".
  method->addText("color", QStringLiteral("#%1").arg(color_ & 0xFFFFFF, 6, 16, QLatin1Char('0')));
  method->addText("currentValue", currentValue_);
  method->addText("defaultValue", defaultValue_);
  Xml* events = method->add("events");
  for (const Ref<CalendarItem>& item : items())
    if (const auto* event = dynamic_cast<const KvCalendarItem*>(item.get())) events->add(event->toXML());
  return method;
}

void KvCalendarItemSet::save(PhpDataApi& connector) {
  // A refused schedule still counts as read and changed, so the next save tries it again.
  if (!isRead() || !changed()) return;
  if (state_ == ScheduleState::Saving) {
    // However many saves are asked for while one is running, a single one follows.
    isSaveWaiting_ = true;
    return;
  }
  // Cleared before writeXML() takes its picture of the events, so a later edit sets it again. The
  // callback holds a reference to the schedule, which therefore lives until the answer.
  isChangedSinceSent_ = false;
  // Also when the dashboard has been left meanwhile, a failure is told and a waiting save follows.
  putSchedule(connector, writeXML(), [self = Ref(this), &connector](bool isTaken) {
    if (!isTaken) noticeLost(QStringLiteral("schedule \"%1\"").arg(self->name()));
    self->finishSaving(connector, isTaken);
  });
  setState(ScheduleState::Saving);
}

void KvCalendarItemSet::finishSaving(PhpDataApi& connector, bool isTaken) {
  // If an event is edited while a save is running, the answer leaves the schedule changed, and a
  // waiting save then sends that edit. The state has to leave Saving before save() is called, or
  // the call would only set the flag to wait again.
  if (isTaken && !isChangedSinceSent_) setChanged(false);
  setState(isTaken ? ScheduleState::Read : ScheduleState::Refused);
  if (std::exchange(isSaveWaiting_, false)) save(connector);
}

std::vector<Ref<KvCalendarItemSet>> KvCalendarDataProvider::schedules() const {
  std::vector<Ref<KvCalendarItemSet>> found;
  for (int index = 0; index < itemSetCount(); ++index)
    if (auto* schedule = dynamic_cast<KvCalendarItemSet*>(itemSetAt(index))) found.emplace_back(schedule);
  return found;
}

}  // namespace sarvik
