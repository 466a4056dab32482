#pragma once

#include "core/observable_list.h"
#include "toolkit/calendar/model/calendar_item_set.h"

namespace sarvik {

// The item sets of a calendar view, in their order.
class CalendarDataProvider : public Object {
  KV_OBJECT(CalendarDataProvider)

 public:
  CalendarDataProvider();
  ~CalendarDataProvider() override;

  void addItemSet(CalendarItemSet* set);
  ObservableList* itemSets() const { return sets_; }
  int itemSetCount() const { return sets_->length(); }
  CalendarItemSet* itemSetAt(int index) const;  // none outside
  int indexOf(CalendarItemSet* set) const { return sets_->getItemIndex(set); }
  std::vector<Occurrence> visibleItems(const Period& within) const;  // by start, then by set
  CalendarView* view() const;

 private:
  friend class CalendarView;
  const Ref<ObservableList> sets_ = make<ObservableList>();
  WeakRef<CalendarView> view_;
};

}  // namespace sarvik
