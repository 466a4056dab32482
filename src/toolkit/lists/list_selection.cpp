/*
 * Keeps selected entries as pairs of index and item, and finds them again when the list changes.
 * setList, select and some events leave the entries unsettled; settle() then looks them up through
 * found() and stores the result. While they are unsettled, readers call found() themselves and
 * store nothing. indices_ mirrors entries_ only in the settled state, so each change to settled
 * entries must end in collectIndices().
 */
#include "toolkit/lists/list_selection.h"

namespace sarvik {

void ListSelection::setList(ObservableList* list) {
  list_ = list;
  isSettled_ = false;
  // Entries that still wait for their first items have no earlier place in a list, so no successor
  // is asked for them.
  wasRefilled_ = !waitsForItems_;
}

void ListSelection::select(std::vector<Entry> entries) {
  entries_ = std::move(entries);
  isSettled_ = false;
  wasRefilled_ = false;
  waitsForItems_ = true;
  settle();
}

void ListSelection::settle() {
  // Waiting entries stay as they are while the list is missing or empty; found() would drop them.
  if (isSettled_ || (waitsForItems_ && !entries_.empty() && (!list_ || list_->length() == 0))) return;
  entries_ = found();
  isSettled_ = true;
  wasRefilled_ = waitsForItems_ = false;
  collectIndices();
}

void ListSelection::collectIndices() {
  indices_.clear();
  for (const Entry& entry : entries_) indices_.insert(entry.index);
}

// Looks at an entry's old index first, so that one of several equal items keeps its own place,
// then searches the list, and after a refill asks the successor.
std::vector<ListSelection::Entry> ListSelection::found() const {
  if (!list_) return {};
  const int length = list_->length();
  constexpr size_t fewEntries = 8;
  QHash<const Object*, int> places;
  // With more than eight entries, one pass over the list replaces a search for each. It runs
  // backwards because a later insert overwrites, which leaves the first index of a repeated
  // object.
  if (entries_.size() > fewEntries)
    for (int index = length - 1; index >= 0; --index) places.insert(list_->getItemAt(index).object(), index);

  Successor successor;
  auto indexOf = [&](const Entry& entry) {
    const bool isInside = entry.index >= 0 && entry.index < length;
    if (entry.item.isUndefined() || (isInside && same(list_->getItemAt(entry.index), entry.item)))
      return entry.index;
    const int index = entry.item.isObject() && !places.isEmpty() ? places.value(entry.item.object(), -1)
                                                                 : list_->getItemIndex(entry.item);
    if (index >= 0 || !wasRefilled_) return index;
    if (!successor) successor = makeSuccessor_();
    return successor(entry.item, entry.index);
  };
  std::vector<Entry> result;
  QSet<int> taken;
  for (const Entry& entry : entries_) {
    const int index = indexOf(entry);
    // Two entries can end at the same index; the earlier one keeps it. This also drops indices
    // without an item, which indexOf does not check.
    if (index < 0 || index >= length || taken.contains(index)) continue;
    taken.insert(index);
    result.push_back({index, list_->getItemAt(index)});
  }
  return result;
}

void ListSelection::follow(const CollectionEvent& event) {
  using Kind = CollectionEvent::Kind;
  const Kind kind = event.kind();
  if (entries_.empty() || kind == Kind::None || kind == Kind::Update) return;
  if (kind == Kind::Reset) return setList(list_);
  if (!isSettled_) return;
  const int position = event.position(), count = int(event.items().size());
  if (position >= 0 && kind == Kind::Add) return shift(position, count);
  if (position >= 0 && kind == Kind::Remove) return shift(position, -count);
  // The replaced entry forgets its item, so the selection stays at the index and takes up the new
  // item there.
  if (kind == Kind::Replace)
    for (Entry& entry : entries_)
      if (entry.index == position) entry.item = {};
  isSettled_ = false;
  settle();
}

// For a removal, entries inside the removed range go first. With position 2 and count -3, index 4
// would become 1, below 2, and is dropped; index 5 becomes 2 and stays.
void ListSelection::shift(int position, int count) {
  std::erase_if(entries_, [&](const Entry& entry) {
    return entry.index >= position && entry.index + count < position;
  });
  for (Entry& entry : entries_)
    if (entry.index >= position) entry.index += count;
  collectIndices();
}

bool ListSelection::contains(int index) const {
  if (isSettled_) return indices_.contains(index);
  return std::ranges::any_of(found(), [index](const Entry& entry) { return entry.index == index; });
}

int ListSelection::index() const {
  const std::vector<Entry> all = entries();
  return all.empty() ? -1 : all.back().index;
}

Value ListSelection::item() const {
  const std::vector<Entry> all = entries();
  return all.empty() ? nullptr : all.back().item;
}

}  // namespace sarvik
