/*
 * Forwards each step to its members, newest first for undo and oldest first for redo, so that
 * changes building on one another are unwound and repeated in order.
 */
#include "runtime/history/history_group.h"

#include <ranges>

namespace sarvik {

IHistoryItem* HistoryGroup::getItemAt(int index) const {
  return index >= 0 && index < length() ? items_[index].get() : nullptr;
}

bool HistoryGroup::merge(IHistoryItem& later) {
  if (auto* group = dynamic_cast<HistoryGroup*>(&later)) {
    // A copy, since merge() may append to items_ when a group is merged into itself.
    for (const auto& item : std::vector(group->items_)) merge(*item);
    return true;
  }
  for (const auto& item : items_)
    if (item->merge(later)) return true;
  addItem(&later);
  return true;
}

void HistoryGroup::undo() {
  for (const auto& item : items_ | std::views::reverse) item->undo();
}

void HistoryGroup::clear() {
  for (const auto& item : items_) item->clear();
}

void HistoryGroup::redo() {
  for (const auto& item : items_) item->redo();
}

}  // namespace sarvik
