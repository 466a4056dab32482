/*
 * Groups a growing list by key one entry at a time, so that a call costs no more than the entries
 * added since the last one.
 */
#include "charts/binders/key_index.h"

#include "core/frames.h"
#include "runtime/objects/members.h"

namespace sarvik {

void KeyIndex::catchUp(const ObservableList& list, Name member, const Object* unsettled) {
  static uint64_t editions = 0;
  const List& items = *list.source();
  // Asked in frame 7, it goes on in frame 8 but begins anew in frame 9. An entry inserted before
  // the last counted one also shows, as it moves that one.
  if (edition_ == 0 || frame_ + 1 < Frames::instance().count() || count_ > items.size() ||
      (count_ > 0 && last_.get() != items[count_ - 1].object())) {
    *this = {};
    edition_ = ++editions;
    entries_.reserve(qsizetype(items.size()));
  }
  frame_ = Frames::instance().count();
  for (; count_ < items.size(); ++count_) {
    Object* entry = items[count_].object();
    // Returns before it is counted, so the next call meets it again.
    if (entry == unsettled && count_ + 1 == items.size()) return;
    if (entry) entries_[textOf(entry, member)].emplace_back(entry);
    last_ = entry;
  }
}

const KeyIndex::Entries& KeyIndex::entriesWith(const QString& key) const {
  static const Entries none;
  const auto found = entries_.constFind(key);
  return found == entries_.cend() ? none : *found;
}

size_t& KeyIndex::takenBy(const KeyIndex& other, const QString& key) {
  // Counts made against an earlier beginning of `other` would skip entries of the new one.
  if (std::exchange(takersEdition_, other.edition_) != other.edition_) taken_.clear();
  return taken_[key];
}

}  // namespace sarvik
