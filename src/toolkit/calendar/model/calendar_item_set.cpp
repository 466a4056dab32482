/*
 * Owns a group of items and keeps each item's link to its set in step with the list. Adding and
 * removing go through tell(), which refreshes the view and sends it an event; replacing the whole
 * list only refreshes. The view is looked up through the provider each time, and without one
 * nothing is told.
 */
#include "toolkit/calendar/model/calendar_item_set.h"

#include "core/class_info.h"
#include "toolkit/calendar/model/recurrence.h"
#include "toolkit/calendar/views/calendar_view.h"
#include "toolkit/design/design.h"

namespace sarvik {

KV_REGISTER(CalendarItemSet, Object, "")
    .method("addItem", &CalendarItemSet::addItem)
    .method("removeItem", &CalendarItemSet::removeItem);

ItemSetColors ItemSetColors::of(uint32_t color) {
  // Moves each channel by a share of its distance to the level: 100 becomes 227 for the ground and
  // 38 for the text. The mask drops the alpha that qRgb sets.
  const auto toward = [color](int level, double share) -> uint32_t {
    const auto mixed = [&](int own) { return int(std::lround(own + (level - own) * share)); };
    return qRgb(mixed(qRed(color)), mixed(qGreen(color)), mixed(qBlue(color))) & 0xFFFFFF;
  };
  return {.accent = color, .ground = toward(255, 0.82), .text = toward(0, 0.62)};
}

CalendarItemSet::CalendarItemSet() = default;
CalendarItemSet::~CalendarItemSet() = default;

void CalendarItemSet::addItem(CalendarItem* item) {
  if (!item) return;
  // Holds the item while its former set lets go of it. If that is this very set, the item moves to
  // the end and is not listed twice.
  const Ref<CalendarItem> kept = item;
  if (const Ref<CalendarItemSet> former = item->itemSet()) former->removeItem(item);
  items_.push_back(kept);
  item->itemSet_ = this;
  tell("itemAdded"_n, item);
}

void CalendarItemSet::removeItem(CalendarItem* item) {
  const Ref<CalendarItem> kept = item;
  if (std::erase(items_, kept) > 0) item->itemSet_ = nullptr;
  tell("itemRemoved"_n, item);
}

void CalendarItemSet::replaceItems(std::vector<Ref<CalendarItem>> items) {
  // Old links are cleared before new ones are set, so an item in both lists ends up linked.
  for (const Ref<CalendarItem>& item : items_) item->itemSet_ = nullptr;
  items_ = std::move(items);
  for (const Ref<CalendarItem>& item : items_) item->itemSet_ = this;
  refreshView();
}

std::vector<Occurrence> CalendarItemSet::occurrences(const Period& within) const {
  std::vector<Occurrence> found;
  for (const Ref<CalendarItem>& item : items_)
    for (const Period& period : Recurrence::periods(item->period(), item->recurrence(), within))
      found.push_back({item, period});
  return found;
}

ItemSetColors CalendarItemSet::itemSetColors() const {
  return ItemSetColors::of(Design::accent);
}

CalendarView* CalendarItemSet::view() const {
  return provider_ ? provider_->view() : nullptr;
}

void CalendarItemSet::refreshView() {
  if (view()) view()->refresh();
}

void CalendarItemSet::tell(Name type, CalendarItem* item) {
  refreshView();
  // The strong reference keeps the view alive while its listeners run.
  if (const Ref<CalendarView> shown = view()) shown->dispatchEvent(*make<CalendarItemEvent>(type, item));
}

}  // namespace sarvik
