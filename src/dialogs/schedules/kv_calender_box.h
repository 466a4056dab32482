#pragma once

#include "dialogs/schedules/kv_calendar_item_set.h"
#include "toolkit/calendar/views/calendar_view.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/lists/list_view.h"

namespace sarvik {

// A calendar beside the list of its schedules; where it is narrow, above it. New events go to the schedule
// that is selected there.
class KvCalenderBox : public HBox {
  KV_OBJECT(KvCalenderBox)
  KV_MEMBER_THEN(bool, showItemSet, setShowItemSet, showList, true)

 public:
  KvCalenderBox();

  CalendarView* calender() const { return calender_; }
  ListView* setlist() const { return setlist_; }
  KvCalendarDataProvider* dp() const { return dp_; }
  void setDp(KvCalendarDataProvider* provider);

 protected:
  void createChildren() override;
  void styleChanged(Name name) override;
  void commitProperties() override;

 private:
  void complete();
  void showList();

  const Ref<CalendarView> calender_ = make<CalendarView>();
  const Ref<ListView> setlist_ = make<ListView>();
  Ref<KvCalendarDataProvider> dp_;
};

}  // namespace sarvik
