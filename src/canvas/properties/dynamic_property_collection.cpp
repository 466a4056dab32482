/*
 * Gives the logic groups in a list of dynamic properties their operands. The changing methods let
 * the base class alter the list first and then call updateLogic(), which puts off one wire()
 * however many changes come before it runs. wire() goes through the whole list afresh and sets
 * hasLogic_ again, the flag by which lists without logic groups skip all this.
 */
#include "canvas/properties/dynamic_property_collection.h"

#include <algorithm>

#include "canvas/properties/dynamic_property.h"
#include "core/class_info.h"
#include "core/frames.h"

namespace sarvik {

KV_REGISTER(DynamicPropertyCollection, SarvikParentedCollection,
            "com.tolvane.sarvik.components.absoluteLayout.dynamicProperty")
    .element("dynamicProperty", "DynamicPropertyCollection")
    .property("hasLogic", &DynamicPropertyCollection::hasLogic)
    .method("updateLogic", &DynamicPropertyCollection::updateLogic);

KV_INTERFACE(IDynamicPropertyBox, "com.tolvane.sarvik.components.absoluteLayout.dynamicProperty");

static bool opensLogic(const Value& item) {
  const auto* property = item.as<DynamicProperty>();
  return property && property->isLogicGroup();
}

DynamicPropertyCollection::DynamicPropertyCollection(std::vector<Value> items)
    : SarvikParentedCollection(std::move(items)), hasLogic_(std::ranges::any_of(toArray(), opensLogic)) {
  // The flag is read from toArray() because the items have been moved into the base class by then.
  if (hasLogic_) updateLogic();
}

void DynamicPropertyCollection::addItemAt(const Value& item, int index) {
  SarvikParentedCollection::addItemAt(item, index);
  if (hasLogic_ || opensLogic(item)) updateLogic();
}

Value DynamicPropertyCollection::setItemAt(const Value& item, int index) {
  const Value old = SarvikParentedCollection::setItemAt(item, index);
  if (hasLogic_ || opensLogic(item)) updateLogic();
  return old;
}

Value DynamicPropertyCollection::removeItemAt(int index) {
  const Value old = SarvikParentedCollection::removeItemAt(index);
  // The flag still tells of the list before the removal, so taking out the last logic group also
  // leads to a pass, which frees its former operands.
  if (hasLogic_) updateLogic();
  return old;
}

void DynamicPropertyCollection::updateLogic() {
  if (!std::exchange(isWiringPending_, true)) callLater(this, [this] { wire(); });
}

void DynamicPropertyCollection::wire() {
  // Reset before the walk, so that a change made during it can ask for another pass.
  isWiringPending_ = false;
  hasLogic_ = false;
  Ref<DynamicProperty> open;
  DynamicProperty::Operands operands;
  for (const auto& property : propertiesIn(this)) {
    if (property->isGroup()) {
      // Any heading ends the group before it. In a, L, b, c, H, d with L a logic group and H a
      // plain one, L gets b and c, while a and d lose their logic parent.
      if (open) open->setLogicChildren(std::exchange(operands, {}));
      open = property->isLogicGroup() ? property : nullptr;
      hasLogic_ = hasLogic_ || open;
    } else if (open) {
      operands.emplace_back(property);
    } else {
      property->setLogicParent(nullptr);
    }
  }
  if (open) open->setLogicChildren(std::move(operands));
}

}  // namespace sarvik
