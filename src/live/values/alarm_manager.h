#pragma once

#include "core/observable_list.h"
#include "core/timer.h"

namespace sarvik {

// Keeps the alarm classes of a server, with their numbers of unacknowledged alarms, current for the alarm
// views.
class SarvikAlarmManager : public Object {
  KV_OBJECT(SarvikAlarmManager)
  KV_MEMBER(QString, host, setHost)
  KV_MEMBER(Ref<ObservableList>, alarmClassNames, setAlarmClassNames)  // records with `label` and `data`
  KV_MEMBER(double, unackedAlarmCount, setUnackedAlarmCount, 0)        // of all classes

 public:
  static SarvikAlarmManager& instance();
  SarvikAlarmManager();

  void start();  // asks now and every ten seconds; does nothing without a host
  void stop();   // and forgets, since the next user may have no alarms

 private:
  void clear();
  void pollByItself();
  void pollWithTick();
  void poll(double untilNext);

  Ref<Timer> timer_;
  Ref<Object> session_;  // answers that outlast it are not shown
  double askedAt_ = 0;
};

}  // namespace sarvik
