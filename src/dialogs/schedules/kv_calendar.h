#pragma once

#include "dialogs/schedules/kv_calender_box.h"

namespace sarvik {

class PhpDataApi;

// The schedules of the data service that is the current host. They are read once. Setting `saveTrigger`
// writes the changed ones back; one that the host does not take stays changed, and people are told.
class KvCalendar : public KvCalenderBox {
  KV_OBJECT(KvCalendar)

 public:
  KvCalendar();
  ~KvCalendar() override;

  bool saveTrigger() const { return saveTrigger_; }  // true only until the next frame
  void setSaveTrigger(bool trigger);
  QString scheduleUrl() const { return scheduleUrl_; }
  void saveSchedules();

 private:
  void init();
  void scheduleListed(const Xml& reply);
  void loadSchedule(KvCalendarItemSet& schedule);

  Ref<PhpDataApi> connector_;
  QString scheduleUrl_;
  bool saveTrigger_ = false;
};

}  // namespace sarvik
