/*
 * Keeps the standing alarms in one list ordered by time, newest first, which the queries rely on.
 * The constructor reads a file whose elements become either alarms in that list or watches on
 * points of the building. advanceTo compares each watched point now and a minute ago, then raises
 * or clears through the same list. The pointers that find returns lead into this list, so they
 * hold only until an alarm is next raised or cleared.
 */
#include "host/alarms.h"

#include <QFile>

namespace sarvik::host {

QByteArray Alarm::markup() const {
  QByteArray timestamp;
  TimeWriter().write(time, timestamp);
  return "<alarm>" + tag("alarmId", id) + tag("timestamp", QString(timestamp)) +
         tag("alarmClass", alarmClass) + tag("source", source) +
         tag("ackState", isAcknowledged ? "acked" : "unacked") + tag("priority", priority) +
         tag("description", description) + tag("notes", notes) + "</alarm>";
}

Alarms::Alarms(const QString& file, const Building& building, qint64 now) : building_(building), start_(now) {
  QFile source(file);
  if (!source.open(QIODevice::ReadOnly)) qFatal("No alarms at %s", qPrintable(file));
  // Content that does not parse counts as an empty element, so the host then starts without
  // alarms.
  const auto root = Element::parse(source.readAll()).value_or(Element());
  for (const Element& element : root.children) {
    // An alarm without "watch" starts acknowledged, one that a watch raises does not. With
    // minutesAgo 5 its time is now - 300'000.
    const Alarm alarm{.id = element.attribute("id"),
                      .time = now - element.attribute("minutesAgo").toLongLong() * 60'000,
                      .alarmClass = element.attribute("class"),
                      .source = element.attribute("source"),
                      .priority = element.attribute("priority"),
                      .description = element.text,
                      .notes = element.attribute("notes"),
                      .isAcknowledged = element.attribute("watch").isEmpty()};
    // "below" must name a node of the building, since the result of find is dereferenced at once.
    if (const QString id = element.attribute("watch"); !id.isEmpty())
      watch(alarm, *building.find(element.attribute("below")), id);
    else
      raise(alarm);
  }
}

void Alarms::raise(Alarm alarm) {
  // The first alarm that is not newer marks the place, so of two with the same time the one raised
  // last comes first.
  const auto older =
      std::ranges::find_if(alarms_, [&](const Alarm& other) { return other.time <= alarm.time; });
  alarms_.insert(older, std::move(alarm));
}

void Alarms::clear(const QString& id) {
  std::erase_if(alarms_, [&](const Alarm& alarm) { return alarm.id == id; });
}

void Alarms::watch(Alarm alarm, const Node& folder, const QString& id) {
  for (const auto& node : folder.children) {
    // The alarm is passed by value, so deeper levels fill in their own copies.
    watch(alarm, *node, id);
    if (node->id() != id) continue;
    alarm.id = node->path;
    alarm.source = folder.name;
    // The watch keeps a plain pointer into the building, which must outlive this object.
    watches_.push_back({alarm, node.get()});
  }
}

bool Alarms::isOutOfOrder(const Node& point, qint64 time) const {
  const QString status = building_.read(point, time).status;
  const bool isStopped = point.point->kind == PointType::Kind::Flag && building_.number(point, time) == 0;
  return isStopped || status == "alarm" || status == "fault";
}

void Alarms::advanceTo(qint64 now) {
  // A point raises nothing in the first minute after start_, as there is no earlier moment to
  // compare with.
  const qint64 before = now - 60'000;
  for (auto& [alarm, point, isRaised] : watches_) {
    if (!isOutOfOrder(*point, now)) {
      // The exchange resets the flag, so one raising is cleared once.
      if (std::exchange(isRaised, false)) clear(alarm.id);
    } else if (!isRaised && before >= start_ && isOutOfOrder(*point, before)) {
      isRaised = true;
      alarm.time = now;
      // The list gets a copy. Notes and acknowledgement given there do not reach the watch, and
      // the next raising starts afresh.
      raise(alarm);
    }
  }
}

std::vector<const Alarm*> Alarms::find(const Element& filter, qint64 now) const {
  const QString text = filter.value("textSearch");
  const QString alarmClass = filter.value("alarmClass");
  const QString state = filter.value("ackState");
  const QString range = filter.value("timestampRange");
  const TimeRange times = range.isEmpty() ? TimeRange{0, now} : TimeRange::read(range, now);
  std::vector<const Alarm*> found;
  for (const Alarm& alarm : alarms_) {
    // An empty text is contained in any string, so it needs no test of its own. A state other than
    // "acked" selects the unacknowledged.
    const bool fits = (alarm.description + alarm.source).contains(text, Qt::CaseInsensitive) &&
                      (alarmClass.isEmpty() || alarm.alarmClass == alarmClass) &&
                      (state.isEmpty() || (state == "acked") == alarm.isAcknowledged) &&
                      times.from <= alarm.time && alarm.time <= times.to;
    if (fits) found.push_back(&alarm);
  }
  return found;
}

bool Alarms::update(const QString& id, bool acknowledge, const QString& notes) {
  for (Alarm& alarm : alarms_) {
    if (alarm.id != id) continue;
    // An update can acknowledge but not take it back.
    alarm.isAcknowledged |= acknowledge;
    if (!notes.isEmpty()) alarm.notes = notes;  // acknowledging alone keeps the earlier ones
    return true;
  }
  return false;
}

std::vector<std::pair<QString, int>> Alarms::classes() const {
  std::vector<std::pair<QString, int>> classes;
  for (const Alarm& alarm : alarms_) {
    auto found = std::ranges::find(classes, alarm.alarmClass, &std::pair<QString, int>::first);
    // A class enters with 0 and stays listed even if all its alarms are acknowledged. The order is
    // that of each class's newest alarm.
    if (found == classes.end()) found = classes.insert(found, {alarm.alarmClass, 0});
    found->second += !alarm.isAcknowledged;
  }
  return classes;
}

}  // namespace sarvik::host
