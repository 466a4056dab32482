/*
 * Keeps the changes in a deque with a position: items up to pos_ can be undone, those after it
 * redone. add() drops the redoable ones, appends and trims; undo() and redo() run one item and
 * move the position by one. A freeze makes the position a floor for undo(), and unfreezing lifts
 * it and catches up on trimming. The flags are updated before these events go out, so listeners
 * can read them.
 */
#include "runtime/history/history_manager.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(SarvikHistoryManager, Object, "history")
    .property("maxLength", &SarvikHistoryManager::maxLength, &SarvikHistoryManager::setMaxLength)
    .property("frozen", &SarvikHistoryManager::frozen, &SarvikHistoryManager::setFrozen)
    .property("undoAvailible", &SarvikHistoryManager::undoAvailible)
    .property("redoAvailible", &SarvikHistoryManager::redoAvailible)
    .method("undo", &SarvikHistoryManager::undo)
    .method("redo", &SarvikHistoryManager::redo)
    .event("added")
    .event("undo")
    .event("redo")
    .event("freeze")
    .event("unfreeze");

SarvikHistoryManager& SarvikHistoryManager::instance() {
  static auto& manager = *make<SarvikHistoryManager>().leak();
  return manager;
}

void SarvikHistoryManager::add(Ref<IHistoryItem> item) {
  while (pos_ + 1 < length()) dropNewest();
  items_.push_back(std::move(item));
  ++pos_;
  trim();
  updateFlags();
  dispatch("added"_n);
}

void SarvikHistoryManager::undo() {
  if (pos_ <= freezePos_) return;
  // Held by a reference of its own, so the item survives if its undo() alters the list.
  const Ref<IHistoryItem> item = getCurrentItem();
  item->undo();
  --pos_;
  updateFlags();
  dispatch("undo"_n);
}

void SarvikHistoryManager::redo() {
  if (pos_ + 1 >= length()) return;
  // Moved first, since undo() left pos_ on the change before the one it took back.
  ++pos_;
  const Ref<IHistoryItem> item = getCurrentItem();
  item->redo();
  updateFlags();
  dispatch("redo"_n);
}

void SarvikHistoryManager::freeze() {
  freezePos_ = pos_;
  assign(frozen_, true, "frozen"_n);
  updateFlags();
  dispatch("freeze"_n);
}

void SarvikHistoryManager::unfreeze(bool undoChanges) {
  if (!frozen_) return;
  while (undoChanges && pos_ > freezePos_) undo();
  // The floor and frozen_ are reset before trim(), which does nothing during a freeze.
  freezePos_ = -1;
  assign(frozen_, false, "frozen"_n);
  trim();
  updateFlags();
  dispatch("unfreeze"_n);
}

void SarvikHistoryManager::setMaxLength(int length) {
  maxLength_ = length;
  trim();
  updateFlags();
}

IHistoryItem* SarvikHistoryManager::getItemAt(int index) const {
  return index >= 0 && index < length() ? items_[index].get() : nullptr;
}

void SarvikHistoryManager::dropNewest() {
  const auto item = std::move(items_.back());
  items_.pop_back();
  item->clear();
}

// The oldest changes go first, as long as they can be undone.
void SarvikHistoryManager::trim() {
  // Dropping the oldest items during a freeze would leave freezePos_ pointing at another change.
  if (maxLength_ <= 0 || frozen_) return;
  // With a limit of 10, eleven items and pos_ at 10, the oldest goes and pos_ becomes 9. The
  // current item is kept; what is still too much comes off the redo end.
  while (length() > maxLength_ && pos_ > 0) {
    const auto item = std::move(items_.front());
    items_.pop_front();
    item->clear();
    --pos_;
  }
  while (length() > maxLength_) dropNewest();
}

void SarvikHistoryManager::updateFlags() {
  assign(undoAvailible_, pos_ > freezePos_, "undoAvailible"_n);
  assign(redoAvailible_, pos_ + 1 < length(), "redoAvailible"_n);
}

}  // namespace sarvik
