/*
 * Builds schedule requests and finds out whether a host has taken a written schedule. A reply with
 * a clear verdict settles it; otherwise the schedule is read back by its path, and its events are
 * compared with those sent. The outcome goes to the caller's callback.
 */
#include "dialogs/schedules/schedule_requests.h"

#include "connectors/script/php_data_api.h"
#include "dialogs/schedules/kv_calendar_item.h"

namespace sarvik {

namespace {

const Xml* methodResponseIn(const Ref<Xml>& reply) {
  return reply ? reply->first("MethodResponse") : nullptr;
}

// What the events mean, in whatever order and spelling a host keeps them.
QStringList eventsOf(const Xml& schedule) {
  QStringList meanings;
  for (const Xml* events : schedule.elements("events"))
    for (const Xml* event : events->elements("event")) {
      // Both sides pass through the same parser, so the comparison is between parsed values and
      // not between spellings.
      const Ref<KvCalendarItem> item = KvCalendarItem::fromXML(*event);
      meanings += QStringList{Value(item->start().time).toText(), Value(item->end().time).toText(),
                              item->recurrence(), item->value()}
                      .join(u'\n');
    }
  meanings.sort();
  return meanings;
}

void readBack(PhpDataApi& connector, const Ref<Xml>& sent, std::function<void(bool)> done) {
  const QString path = sent->childText("path");
  auto compare = [sent, path, done = std::move(done)](const Ref<Xml>& reply) {
    const Xml* held = methodResponseIn(reply);
    // A missing reply, an error or another path counts as not taken.
    done(held && !held->first("error") && held->childText("path") == path &&
         eventsOf(*held) == eventsOf(*sent));
  };
  connector.scheduleRequest(compare, scheduleQuestion("GetSchedule", path), HttpRequest::Purpose::Read);
}

}  // namespace

Ref<Xml> scheduleQuestion(const QString& name, const QString& path) {
  auto method = make<Xml>("Method");
  method->setAttribute("name", name).addText("path", path);
  return method;
}

void putSchedule(PhpDataApi& connector, const Ref<Xml>& method, std::function<void(bool)> done) {
  // The connector is held by reference and must outlive the reply.
  auto take = [&connector, method, done = std::move(done)](const Ref<Xml>& reply) {
    const Xml* response = methodResponseIn(reply);
    const bool hasResult = response && response->first("result");
    const bool hasError = response && response->first("error");
    // Just one of the two is a verdict; both or neither leads to reading back.
    if (hasResult != hasError) return done(hasResult);
    readBack(connector, method, done);
  };
  connector.scheduleRequest(take, method, HttpRequest::Purpose::Command);
}

}  // namespace sarvik
