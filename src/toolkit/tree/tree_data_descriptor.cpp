/*
 * Answers every question about an item from getChildren() alone: a list, even an empty one, makes
 * the item a branch, and only a list with entries gives it children.
 */
#include "toolkit/tree/tree_data_descriptor.h"

#include "core/class_info.h"
#include "core/list_of.h"
#include "core/xml.h"

namespace sarvik {

KV_REGISTER(TreeDataDescriptor, Object, "mx.controls.treeClasses");

Value TreeDataDescriptor::getChildren(const Value& item) const {
  if (const auto* element = item.as<Xml>()) {
    const std::vector<Xml*> inside = element->elements();
    // An XML element with no elements in it yields none and not an empty list, which makes it a
    // leaf.
    return inside.empty() ? nullptr : listOf(inside);
  }
  const Value children = item.isObject() ? item.object()->get("children"_n) : Value();
  return children.as<List>() || children.as<ObservableList>() ? children : nullptr;
}

bool TreeDataDescriptor::isBranch(const Value& item) const {
  return !getChildren(item).isNone();
}

bool TreeDataDescriptor::hasChildren(const Value& item) const {
  return toObservableList(getChildren(item))->length() > 0;
}

}  // namespace sarvik
