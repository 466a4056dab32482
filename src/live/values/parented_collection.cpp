/*
 * Keeps the `parent` of the items in step with their place in the list. Each way in sets it and
 * each way out clears it, while the base class does the storing; a move is a removal followed by
 * an insertion.
 */
#include "live/values/parented_collection.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(SarvikParentedCollection, ObservableList, "com.tolvane.sarvik.datatypes")
    .property("parent", &SarvikParentedCollection::parent, &SarvikParentedCollection::setParent)
    .transient()
    .element("datatypes", "SarvikParentedCollection")
    .method("moveItem", &SarvikParentedCollection::moveItem);

namespace {

// Plain values and items without a writable parent are passed over.
void giveParent(const Value& item, Object* parent) {
  Object* object = item.object();
  const Property* property = object ? object->classInfo().property("parent"_n) : nullptr;
  if (property && property->write) property->write(*object, parent);
}

}  // namespace

SarvikParentedCollection::SarvikParentedCollection(std::vector<Value> items)
    : ObservableList(std::move(items)) {
  for (const Value& item : toArray()) giveParent(item, this);
}

void SarvikParentedCollection::setParent(const WeakRef<Object>& parent) {
  assign(parent_, parent, "parent"_n);
}

void SarvikParentedCollection::addItemAt(const Value& item, int index) {
  giveParent(item, this);
  ObservableList::addItemAt(item, index);
}

Value SarvikParentedCollection::setItemAt(const Value& item, int index) {
  const Value old = ObservableList::setItemAt(item, index);
  // Putting the same item back must stop here, or the last step would clear the parent it has just
  // been given.
  if (strictlyEqual(old, item)) return old;
  giveParent(item, this);
  giveParent(old, nullptr);
  return old;
}

Value SarvikParentedCollection::removeItemAt(int index) {
  const Value old = ObservableList::removeItemAt(index);
  giveParent(old, nullptr);
  return old;
}

void SarvikParentedCollection::removeAll() {
  // The items are told first, while the list can still name them.
  for (const Value& item : toArray()) giveParent(item, nullptr);
  ObservableList::removeAll();
}

bool SarvikParentedCollection::moveItem(int from, int to) {
  if (from < 0 || to < 0 || from >= length() || to >= length() || from == to) return false;
  // With a, b, c a move from 0 to 2 leaves b, c and then gives b, c, a.
  const Value item = removeItemAt(from);
  addItemAt(item, to);
  return true;
}

Ref<SarvikParentedCollection> toParentedCollection(ObservableList* list) {
  // Null comes back as null.
  if (auto* parented = dynamic_cast<SarvikParentedCollection*>(list); parented || !list) return parented;
  return make<SarvikParentedCollection>(list->toArray());
}

}  // namespace sarvik
