#pragma once

#include "toolkit/calendar/model/calendar_data_provider.h"

namespace sarvik {

// An item as an editor holds it until it is saved.
struct ItemDraft {
  enum Repeat { Never, Daily, Weekdays, Weekends, Weekly, Monthly, Yearly, OwnRule };

  Period period;
  int itemSetIndex = -1;
  Repeat repeat = Never;  // OwnRule: the item's rule says more than the others can, and stays
  int interval = 1;
  int alarm = -1;
};

// Between items and drafts. Choices are records of `label` and `data`.
class ItemConverter {
 public:
  explicit ItemConverter(int firstDayOfWeek) : firstDayOfWeek_(firstDayOfWeek) {}

  ItemDraft draftOf(const CalendarItem& item, int itemSetIndex) const;
  void write(const ItemDraft& draft, CalendarItem& item) const;  // all but the set

  static Ref<List> repeatVariants(const ItemDraft& draft);
  static Ref<List> intervalVariants(ItemDraft::Repeat repeat);
  static Ref<List> alarmVariants();
  static Ref<List> itemSetVariants(const CalendarDataProvider& provider);

 private:
  QString ruleOf(ItemDraft::Repeat repeat, int interval) const;

  int firstDayOfWeek_;
};

}  // namespace sarvik
