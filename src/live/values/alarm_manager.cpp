/*
 * Asks a server for its alarm classes at a steady pace and publishes the answers as properties.
 * Two triggers lead to the same poll: a timer of its own, and the ticks of the poll scheduler,
 * which it prefers to join. Each poll notes its time and sets the timer anew, so one trigger puts
 * off the other. A session object exists between start and stop, and replies are bound to it.
 */
#include "live/values/alarm_manager.h"

#include "core/class_info.h"
#include "live/contracts/api.h"
#include "live/values/poll_scheduler.h"

namespace sarvik {

KV_REGISTER(SarvikAlarmManager, Object, "");

constexpr double alarmPeriod = 10'000;

SarvikAlarmManager& SarvikAlarmManager::instance() {
  static auto& manager = *new Ref<SarvikAlarmManager>(make<SarvikAlarmManager>());
  return *manager;
}

SarvikAlarmManager::SarvikAlarmManager() : timer_(make<Timer>(alarmPeriod)) {
  // Gives the views a list with the "All Alarms" entry before the first reply.
  clear();
  timer_->addEventListener("timer"_n, Listener(this, &SarvikAlarmManager::pollByItself));
  SarvikPollScheduler::instance().addEventListener("polled"_n,
                                                   Listener(this, &SarvikAlarmManager::pollWithTick));
}

void SarvikAlarmManager::clear() {
  const Value all = Record::of({{"label"_n, "All Alarms"}, {"data"_n, ""}});
  setAlarmClassNames(make<ObservableList>(std::vector<Value>{all}));
  setUnackedAlarmCount(0);
}

void SarvikAlarmManager::stop() {
  timer_->stop();
  // Dropped before clearing, so that a reply still under way cannot fill in the old alarms again.
  session_ = nullptr;
  clear();
}

void SarvikAlarmManager::start() {
  if (host().isEmpty()) return;
  // A new session on each start also cuts off replies to requests made before it.
  session_ = make<Object>();
  timer_->start();
  pollByItself();
}

void SarvikAlarmManager::pollByItself() {
  poll(alarmPeriod);
}

// With the last tick before it is due, so that nothing wakes up between two. Ticks are never quite on time.
void SarvikAlarmManager::pollWithTick() {
  constexpr double leeway = 500;
  const double ageAtNextTick = monotonicTime() - askedAt_ + SarvikPollScheduler::instance().pollInterval();
  // With ticks every 1000 and a delay of 10500, the tick at age 9000 lets it pass, as 10000 is
  // below 10250, and the one at 10000 asks. The timer, set later by the leeway, then fires only if
  // the ticks stay away.
  if (timer_->running() && ageAtNextTick > timer_->delay() - leeway / 2) poll(alarmPeriod + leeway);
}

void SarvikAlarmManager::poll(double untilNext) {
  askedAt_ = monotonicTime();
  timer_->setDelay(untilNext);
  SarvikAPI::getInstance(host())->pollAlarmClasses(
      whileAlive(session_.get(), [this](const Ref<ObservableList>& classes, double unacknowledged) {
        // No classes means no usable answer; what was shown before stays.
        if (!classes) return;
        setAlarmClassNames(classes);
        setUnackedAlarmCount(unacknowledged);
      }));
}

}  // namespace sarvik
