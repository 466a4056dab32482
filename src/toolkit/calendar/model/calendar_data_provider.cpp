/*
 * Keeps the item sets of a view and gathers from the visible ones what takes place within a
 * period. Each added set gets a link back to the provider, through which it finds the view.
 */
#include "toolkit/calendar/model/calendar_data_provider.h"

#include "core/class_info.h"
#include "toolkit/calendar/views/calendar_view.h"

namespace sarvik {

KV_REGISTER(CalendarDataProvider, Object, "")
    .property("itemSets", &CalendarDataProvider::itemSets)
    .method("addItemSet", &CalendarDataProvider::addItemSet);

CalendarDataProvider::CalendarDataProvider() = default;
CalendarDataProvider::~CalendarDataProvider() = default;

void CalendarDataProvider::addItemSet(CalendarItemSet* set) {
  if (!set) return;
  // The set reaches its view only through this link, so the refresh has to come after it.
  set->provider_ = this;
  set->refreshView();
  sets_->addItem(set);
}

CalendarItemSet* CalendarDataProvider::itemSetAt(int index) const {
  return index >= 0 && index < itemSetCount() ? sets_->getItemAt(index).as<CalendarItemSet>() : nullptr;
}

std::vector<Occurrence> CalendarDataProvider::visibleItems(const Period& within) const {
  std::vector<Occurrence> found;
  for (int index = 0; index < itemSetCount(); ++index)
    if (const CalendarItemSet* set = itemSetAt(index); set && set->visible())
      std::ranges::move(set->occurrences(within), std::back_inserter(found));
  // A stable sort, so that occurrences with the same start keep the order of their sets.
  std::ranges::stable_sort(found, {}, [](const Occurrence& one) { return one.period.start.time; });
  return found;
}

CalendarView* CalendarDataProvider::view() const {
  return view_;
}

}  // namespace sarvik
