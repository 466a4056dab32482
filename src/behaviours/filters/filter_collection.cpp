/*
 * Passes each change of the list to the base class and then calls updateFilter, which searches
 * upwards from the collection for the container to refresh.
 */
#include "behaviours/filters/filter_collection.h"

#include "behaviours/filters/filter_util.h"
#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(SarvikFilterCollection, SarvikParentedCollection, "com.tolvane.sarvik.filters")
    .element("filters", "SarvikFilterCollection");

std::vector<Ref<Filter>> SarvikFilterCollection::toFilterArray() const {
  std::vector<Ref<sarvik::Filter>> filters;
  // Items that are not ISarvikFilter are left out like disabled ones, so positions here may differ
  // from those in the collection.
  for (const Value& item : toArray())
    if (const auto* wrapper = item.as<ISarvikFilter>(); wrapper && wrapper->enabled())
      filters.push_back(wrapper->filter());
  return filters;
}

void SarvikFilterCollection::addItemAt(const Value& item, int index) {
  SarvikParentedCollection::addItemAt(item, index);
  SarvikFilterUtil::updateFilter(this);
}

Value SarvikFilterCollection::setItemAt(const Value& item, int index) {
  // The old item is kept across the update, since callers expect it back.
  const Value old = SarvikParentedCollection::setItemAt(item, index);
  SarvikFilterUtil::updateFilter(this);
  return old;
}

Value SarvikFilterCollection::removeItemAt(int index) {
  const Value old = SarvikParentedCollection::removeItemAt(index);
  SarvikFilterUtil::updateFilter(this);
  return old;
}

void SarvikFilterCollection::removeAll() {
  SarvikParentedCollection::removeAll();
  SarvikFilterUtil::updateFilter(this);
}

}  // namespace sarvik
