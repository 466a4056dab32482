/*
 * Converts events between the host's XML and calendar items. fromXML() keeps a copy of the element
 * it read, and toXML() reads that copy again and replaces only the fields whose text now differs.
 * A changed value therefore leaves the wording of the times alone, with their zone if they had
 * one. scheduleTypeOf() sorts the host's type names into the three kinds that the editor and
 * summary() distinguish.
 */
#include "dialogs/schedules/kv_calendar_item.h"

#include <QDateTime>

#include "core/class_info.h"
#include "dialogs/schedules/kv_calendar_item_set.h"
#include "platform/locale.h"
#include "toolkit/calendar/model/recurrence.h"

namespace sarvik {

KV_REGISTER(KvCalendarItem, CalendarItem, "com.tolvane.sarvik.calendar");

namespace {

Date readEventTime(const QString& text) {
  // The added Z makes Qt read the clock digits without applying the local zone, and they are then
  // set on the local clock: "2026-03-02T06:00:00" becomes 06:00 here. If that gives no valid time,
  // the text is read as it stands, and one that still fails gives NAN.
  const QDateTime onTheClock = QDateTime::fromString(text.trimmed() + u'Z', Qt::ISODate);
  if (!onTheClock.isValid()) {
    const QDateTime zoned = QDateTime::fromString(text.trimmed(), Qt::ISODate);
    return {zoned.isValid() ? double(zoned.toMSecsSinceEpoch()) : NAN};
  }
  return dateOf(calendarOf({double(onTheClock.toMSecsSinceEpoch())}, Zone::Utc));
}

QString eventTimeText(Date time) {
  return formatDate(time, "yyyy-MM-dd'T'HH:mm:ss", Zone::Local, "en_US");
}

}  // namespace

ScheduleType scheduleTypeOf(const QString& type) {
  static const QStringList numbers = {"number", "numeric", "int", "integer", "float", "double", "real"};
  // Case and outer spaces do not matter: " Boolean " is Boolean and "INT" is Numeric. Any unknown
  // name, such as "string", counts as Text.
  if (type.trimmed().startsWith(QLatin1String("bool"), Qt::CaseInsensitive)) return ScheduleType::Boolean;
  return numbers.contains(type.trimmed(), Qt::CaseInsensitive) ? ScheduleType::Numeric : ScheduleType::Text;
}

Ref<KvCalendarItem> KvCalendarItem::fromXML(const Xml& event) {
  auto item = make<KvCalendarItem>();
  item->source_ = event.copy();
  const Period period{readEventTime(event.childText("start")), readEventTime(event.childText("end"))};
  const QString rule = event.childText("rrule").trimmed();
  // Written as a negation because a comparison with NAN is false, so an unreadable time is caught
  // along with an end that is not after the start. The item then keeps its source but gets no
  // times.
  if (!(period.duration() > 0) || !Recurrence::isReadable(rule)) return item;
  item->setStart(period.start);
  item->setEnd(period.end);
  item->setRecurrence(rule);
  item->setValue(event.childText("value"));
  return item;
}

Ref<Xml> KvCalendarItem::toXML() const {
  const Ref<Xml> event = source_ ? source_->copy() : make<Xml>("event");
  // For a new event this reads an empty element, so whatever differs from a blank item is written.
  const Ref<KvCalendarItem> asRead = fromXML(*event);
  const auto write = [&](const char* name, const QString& text, const QString& textAsRead) {
    if (text == textAsRead) return;
    Xml* element = event->first(name);
    (element ? element : event->add(name))->setText(text);
  };
  // Times are compared as formatted text, thus to the second.
  write("start", eventTimeText(start()), eventTimeText(asRead->start()));
  write("end", eventTimeText(end()), eventTimeText(asRead->end()));
  write("value", value_, asRead->value_);
  write("rrule", recurrence(), asRead->recurrence());
  return event;
}

QString KvCalendarItem::summary() const {
  const auto* schedule = dynamic_cast<const KvCalendarItemSet*>(itemSet());
  // Only Boolean schedules get the words On and Off; another value in them is shown as it is.
  if (!schedule || scheduleTypeOf(schedule->type()) != ScheduleType::Boolean) return value_;
  if (value_ == QLatin1String("true")) return QStringLiteral("On");
  return value_ == QLatin1String("false") ? QStringLiteral("Off") : value_;
}

}  // namespace sarvik
