#include "live/values/alarm_manager.h"

#include "core/class_info.h"
#include "live/contracts/api.h"

namespace sarvik {

KV_REGISTER(SarvikAlarmManager, Object, "");

SarvikAlarmManager& SarvikAlarmManager::instance() {
  static auto& manager = *new Ref<SarvikAlarmManager>(make<SarvikAlarmManager>());
  return *manager;
}

SarvikAlarmManager::SarvikAlarmManager() : timer_(make<Timer>(10'000)) {
  const Value all = Record::of({{"label"_n, "All Alarms"}, {"data"_n, ""}});
  setAlarmClassNames(make<ObservableList>(std::vector<Value>{all}));
  timer_->addEventListener("timer"_n, Listener(this, &SarvikAlarmManager::poll));
}

void SarvikAlarmManager::start() {
  if (host().isEmpty()) return;
  timer_->stop();
  timer_->start();
  poll();
}

void SarvikAlarmManager::poll() {
  SarvikAPI::getInstance(host())->pollAlarmClasses(
      whileAlive(this, [this](const Ref<ObservableList>& classes, double unacknowledged) {
        if (!classes) return;
        setAlarmClassNames(classes);
        setUnackedAlarmCount(unacknowledged);
      }));
}

}  // namespace sarvik
