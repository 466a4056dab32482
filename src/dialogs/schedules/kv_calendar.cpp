/*
 * Loads the schedules of the current host into the calendar and sends changed ones back. Once the
 * component is created, init() asks for the list; each node in the reply becomes an item set with
 * its head only, and a request of its own then fetches its events. Without a service that has a
 * schedule address, connector_ stays null, nothing is loaded and saveSchedules() does nothing.
 */
#include "dialogs/schedules/kv_calendar.h"

#include "connectors/script/php_data_api.h"
#include "core/class_info.h"
#include "dashboard/metadata/class_features.h"
#include "dialogs/schedules/schedule_requests.h"
#include "environment/users/user_manager.h"
#include "live/contracts/api.h"
#include "live/contracts/while_alive.h"

namespace sarvik {

KV_REGISTER(KvCalendar, KvCalenderBox, "com.tolvane.sarvik.components")
    .element("components", "KvCalendar")
    .feature(InspectableClass{})
    .feature(ShouldSerializeChildren{false})
    .property("saveTrigger", &KvCalendar::saveTrigger, &KvCalendar::setSaveTrigger)
    .bindingOnly()
    .property("scheduleUrl", &KvCalendar::scheduleUrl)
    .method("saveSchedules", &KvCalendar::saveSchedules)
    .event("saveTrigger");

KvCalendar::KvCalendar() {
  setDp(make<KvCalendarDataProvider>());
  addEventListener("creationComplete"_n, {this, &KvCalendar::init});
}

KvCalendar::~KvCalendar() = default;

void KvCalendar::init() {
  // Removed at once, so that a repeated "creationComplete" does not load the list a second time.
  removeEventListener("creationComplete"_n, {this, &KvCalendar::init});
  const Ref<ISarvikAPI> connector = SarvikAPI::getInstance(UserManager::instance().host());
  auto* service = dynamic_cast<PhpDataApi*>(connector.get());
  if (!service || service->scheduleUrl().isEmpty()) return;
  connector_ = service;
  scheduleUrl_ = service->scheduleUrl();
  auto take = [this](const Ref<Xml>& reply) {
    if (reply) scheduleListed(*reply);
  };
  // The callback holds a bare pointer to this calendar, and the reply may come after it is gone,
  // hence whileAlive().
  connector_->scheduleRequest(whileAlive(this, take), scheduleQuestion("GetScheduleList", "/"),
                              HttpRequest::Purpose::Read);
}

void KvCalendar::scheduleListed(const Xml& reply) {
  // Keeps the calendar alive through the loop, even if something called there releases the last
  // other reference.
  const Ref<KvCalendar> kept = this;
  for (const Xml* response : reply.elements("MethodResponse"))
    for (const Xml* node : response->descendants("node")) {
      const auto schedule = make<KvCalendarItemSet>();
      // The head comes first because loadSchedule() asks by the path that it sets.
      schedule->readHead(*node);
      if (dp()) dp()->addItemSet(schedule);
      loadSchedule(*schedule);
    }
  invalidateDisplay();
}

void KvCalendar::loadSchedule(KvCalendarItemSet& schedule) {
  // The schedule is held weakly, since it may have been dropped by the time the reply arrives.
  auto take = [this, asked = WeakRef<KvCalendarItemSet>(&schedule)](const Ref<Xml>& reply) {
    Xml* response = reply ? reply->first("MethodResponse") : nullptr;
    if (dp() && response && !response->first("error")) {
      const auto all = dp()->schedules();
      const auto named =
          std::ranges::find(all, response->childText("path"), [](const auto& one) { return one->path(); });
      // The reply goes to the schedule whose path it names, which need not be the one asked for. A
      // schedule that is already read and has unsaved changes is left as it is, or the edits would
      // be lost.
      if (named != all.end() && !((*named)->isRead() && (*named)->changed())) (*named)->readXML(response);
    }
    // Reached after every reply: if it was missing, an error or for another path, the schedule
    // asked for is still unread and is marked so.
    if (asked && !asked->isRead()) asked->setState(ScheduleState::Unreadable);
  };
  connector_->scheduleRequest(whileAlive(this, take), scheduleQuestion("GetSchedule", schedule.path()),
                              HttpRequest::Purpose::Read);
}

void KvCalendar::setSaveTrigger(bool trigger) {
  const Ref<KvCalendar> kept = this;
  assign(saveTrigger_, trigger, "saveTrigger"_n, [this] {
    if (!saveTrigger_) return;
    // The field is reset directly and not through the setter, so falling back to false runs none
    // of this again.
    callLater([this] { saveTrigger_ = false; });
    saveSchedules();
    dispatch("saveTrigger"_n);
  });
}

void KvCalendar::saveSchedules() {
  if (!connector_ || !dp()) return;
  const Ref<PhpDataApi> connector = connector_;
  // Each schedule decides for itself whether there is anything to send, so calling this without
  // changes sends nothing.
  for (const Ref<KvCalendarItemSet>& schedule : dp()->schedules()) schedule->save(*connector);
}

}  // namespace sarvik
