/*
 * Reads both kinds of list by casting to whichever the object is.
 */
#include "runtime/objects/list_items.h"

namespace sarvik {

int itemCount(const Object* list) {
  if (const auto* plain = dynamic_cast<const List*>(list)) return int(plain->size());
  const auto* observable = dynamic_cast<const ObservableList*>(list);
  return observable ? observable->length() : 0;
}

Value itemAt(const Object* list, int index) {
  // The count is 0 for null and for other objects, so the static cast below meets only observable
  // lists.
  if (index < 0 || index >= itemCount(list)) return {};
  if (const auto* plain = dynamic_cast<const List*>(list)) return (*plain)[size_t(index)];
  return static_cast<const ObservableList*>(list)->getItemAt(index);
}

std::vector<Value> itemsOf(const Object* list) {
  std::vector<Value> items;
  // Counted anew each time, in case reading an item changes the list.
  for (int i = 0; i < itemCount(list); ++i) items.push_back(itemAt(list, i));
  return items;
}

}  // namespace sarvik
