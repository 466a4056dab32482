/*
 * Keeps a list of removed components for each container, in a weak table with the container as
 * key. Components are compared by identity, and the Ref in the list keeps each one alive until it
 * is removed from there or its store goes.
 */
#include "inspector/history/deleted_object_storage.h"

#include "core/weak_table.h"

namespace sarvik {

static WeakTable<DeletedObjectStorage>& deletedObjectStores() {
  // Never deleted, so the stores can still be reached while other statics are destroyed.
  static auto& stores = *new WeakTable<DeletedObjectStorage>;
  return stores;
}

DeletedObjectStorage& DeletedObjectStorage::instanceFor(Object& container) {
  return deletedObjectStores()[&container];
}

std::vector<Ref<Object>> DeletedObjectStorage::allObjects() {
  std::vector<Ref<Object>> all;
  for (const auto& container : deletedObjectStores().keys())
    std::ranges::copy(instanceFor(*container).objects_, std::back_inserter(all));
  return all;
}

void DeletedObjectStorage::storeObject(Object& component) {
  // Storing a component twice leaves one entry, so allObjects() lists it once for this container.
  if (!contains(component)) objects_.emplace_back(&component);
}

bool DeletedObjectStorage::contains(const Object& component) const {
  return std::ranges::find(objects_, &component, &Ref<Object>::get) != objects_.end();
}

}  // namespace sarvik
