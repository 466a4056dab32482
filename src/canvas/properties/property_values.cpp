/*
 * Hands values and bindings of dynamic properties on to other properties. Each way tries
 * shareTable() first, so that a table stays one object that both sides follow, and copies a plain
 * value otherwise. For copies the binding behind the value counts too: a map holds a live value,
 * which may be the reading of a member of some object, and where that object stands relative to
 * the property's container decides what the copy follows. drive() puts cloned maps to work in the
 * new container, and counterpart() finds the matching object there.
 */
#include "canvas/properties/property_values.h"

#include "core/class_info.h"
#include "dashboard/contracts/idata_map.h"
#include "dashboard/walks/object_path.h"
#include "dashboard/walks/parent_search.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "runtime/objects/members.h"
#include "sheets/model/table_data.h"
#include "toolkit/node.h"

namespace sarvik::ModelContainerUtil {

namespace {

template <class Interface>
Object& objectOf(Interface& contract) {
  // A cast to a reference throws std::bad_cast where one to a pointer would give null, so the
  // contract must be implemented by an Object.
  return dynamic_cast<Object&>(contract);
}

// Whether it is the container itself or stands below it on the display.
bool isInside(Object* container, Object* object) {
  // What is not a Node, null included, counts as outside.
  const auto* outer = dynamic_cast<const Node*>(container);
  const auto* inner = dynamic_cast<const Node*>(object);
  return outer && inner && outer->contains(inner);
}

void bindValue(DynamicProperty& property, Object& source) {
  KVMLBindingUtils::bindProperty(&property, "value"_n, &source, "value"_n);
}

// True when the value is a table, which the target then follows.
bool shareTable(IDynamicProperty& source, DynamicProperty& target) {
  const Object* shared = source.value().as<KvTableData>();
  // A target that already holds this very table is not bound again, but the answer is still true,
  // so that callers don't copy the value over it.
  if (shared && target.value().object() != shared) bindValue(target, objectOf(source));
  return shared;
}

// Puts the copy of a map into a container and lets a member follow it.
void drive(Object& target, Name member, const Ref<Object>& mapCopy, ISarvikContainer& container) {
  auto& map = dynamic_cast<IDataMap&>(*mapCopy);
  container.addMap(map.sarvikValue(), map);
  // The member to be set comes first, then the map whose value it follows.
  KVMLBindingUtils::bindProperty(&target, member, mapCopy, "value"_n);
}

// The object of the new container that stands where `object` stands in the old one; none when it is of
// another class or lacks the member.
Ref<Object> counterpart(Object& object, Name member, Object& container, ISarvikContainer& newContainer) {
  const QString path = getInternalObjectPath(container, object);
  const Value found = findObjectByPath(&objectOf(newContainer), path);
  // The class must be the very same one; an object of a derived class at that path is no
  // counterpart.
  const bool isAlike = found.isObject() && &found.object()->classInfo() == &object.classInfo() &&
                       found.object()->hasMember(member);
  return isAlike ? found.object() : nullptr;
}

}  // namespace

void updateDynamicProperty(IDynamicProperty* property, IModelContainer* container, bool sharedOnly) {
  if (!property || !container) return;
  const Ref<DynamicProperty> target = firstPropertyNamed(container->dynamicProperties(), property->name());
  // Properties that are missing, declared differently or, with sharedOnly, not shared keep their
  // value.
  if (!target || !target->isDeclaredAs(*property) || (sharedOnly && !target->shared())) return;
  if (!shareTable(*property, *target)) target->setValue(property->value());
}

void synchronizeDynamicProperties(IModelContainer& source, IModelContainer& destination) {
  // Leaves sharedOnly at its default, so only shared properties of the destination are written.
  for (const auto& property : propertiesIn(source.dynamicProperties()))
    updateDynamicProperty(property, &destination);
}

void mergeContentProperties(ObservableList& own, const ObservableList* ofContent) {
  for (const auto& inner : propertiesIn(ofContent)) {
    bool isThere = false;
    for (const auto& outer : propertiesIn(&own)) {
      // The search goes on after a match, so every property of the container declared like the
      // inner one takes part in the exchange.
      if (!outer->isDeclaredAs(*inner)) continue;
      isThere = true;
      if (outer->output())
        outer->setValue(inner->value());
      else
        inner->setValue(outer->value());
    }
    // A clone, so that the container's list and the content's never hold the same property object.
    if (!isThere) own.addItem(inner->clone());
  }
}

void assignDynamicPropertyValue(DynamicProperty& source, DynamicProperty& copy) {
  if (shareTable(source, copy)) return;
  const Ref<BindingHandle> binding = KVMLBindingUtils::getBindingDescriptor(&source, "value"_n);
  // Without a binding there is nothing to follow, and the present value is enough.
  if (!binding) return copy.setValue(source.value());

  const auto* map = dynamic_cast<IDataMap*>(binding->source());
  const auto* reading = map ? dynamic_cast<IPropertyValue*>(map->sarvikValue()) : nullptr;
  Object* followed = reading ? reading->target() : nullptr;
  // The property's parent is the list and the parent of that its container, hence two steps up.
  const Ref<Object> owner = memberOf(memberOf(&source, "parent"_n), "parent"_n);
  // The owner is compared separately because isInside() is false for an owner that is no Node. A
  // property that follows a sibling object in its container therefore leaves null in the copy, as
  // does any binding that is not a map reading a property.
  if (followed && owner && followed != owner.get() && !isInside(owner, followed))
    KVMLBindingUtils::bindProperty(&copy, "value"_n, binding->source(), binding->sourceProperty());
  else
    copy.setValue(nullptr);
}

void assignDynamicPropertyValueOnCopy(DynamicProperty& source, DynamicProperty& copy,
                                      ISarvikContainer& newContainer) {
  if (shareTable(source, copy)) return;
  const Ref<BindingHandle> binding = KVMLBindingUtils::getBindingDescriptor(&source, "value"_n);
  if (!binding) return copy.setValue(source.value());

  const auto* map = dynamic_cast<IDataMap*>(binding->source());
  // A binding that does not come from a map with a live value leaves the copy as it is.
  if (!map || !map->sarvikValue()) return;
  const auto* reading = dynamic_cast<IPropertyValue*>(map->sarvikValue());
  // A live value that reads no object's property does not depend on the container, so a clone of
  // the map will do.
  if (!reading) return drive(copy, "value"_n, map->clone(), newContainer);

  const Ref<Object> followed = reading->target();
  auto* place = findParentOfType<ISarvikContainer>(followed);
  auto* home = findParentOfType<ISarvikContainer>(&source);
  if (!place || !home) return;
  // An object outside the old container is not copied along with it, so the cloned map goes on
  // reading the same one.
  if (!isInside(&objectOf(*home), &objectOf(*place)))
    return drive(copy, "value"_n, map->clone(), newContainer);
  const Ref<Object> similar = counterpart(*followed, reading->field(), objectOf(*home), newContainer);
  if (!similar) return;
  const Ref<Object> mapCopy = map->clone();
  // Pointed at the new object before drive() adds the map and binds to it, so that the copy does
  // not start from the old container's object.
  dynamic_cast<IPropertyValue&>(*dynamic_cast<IDataMap&>(*mapCopy).sarvikValue()).setTarget(similar);
  drive(copy, "value"_n, mapCopy, newContainer);
}

void rebindSimilarInternalObjectsOnNewContainer(DynamicProperty& source, DynamicProperty& copy,
                                                ISarvikContainer& newContainer) {
  auto* home = findParentOrOwnerOfType<ISarvikContainer>(&source, true);
  if (!home) return;
  // Goes two bindings forward: from the property to the live value that reads it, and from that
  // value's map to the object whose member the map drives.
  for (const auto& reading : KVMLBindingUtils::getAllBindingDescriptorsForSource(&source)) {
    // The binding into a live value names no source property; one that does is an ordinary binding
    // and is passed over.
    const auto* value =
        reading->sourceProperty() ? nullptr : dynamic_cast<IPropertyValue*>(reading->target());
    const IDataMap* map = value ? value->map() : nullptr;
    const auto driven = KVMLBindingUtils::getAllBindingDescriptorsForSource(dynamic_cast<const Object*>(map));
    if (driven.empty()) continue;
    // Only the first of the map's bindings is carried over.
    const Ref<Object> object = driven.front()->target();
    const Name member = driven.front()->targetProperty();
    auto* place = findParentOrOwnerOfType<ISarvikContainer>(object, true);
    if (!place || !isInside(&objectOf(*home), &objectOf(*place))) continue;
    const Ref<Object> similar = counterpart(*object, member, objectOf(*home), newContainer);
    auto* newPlace = similar ? findParentOrOwnerOfType<ISarvikContainer>(similar, true) : nullptr;
    if (!newPlace) continue;
    const Ref<Object> mapCopy = map->clone();
    dynamic_cast<IPropertyValue&>(*dynamic_cast<IDataMap&>(*mapCopy).sarvikValue()).setTarget(&copy);
    // The map goes to the container nearest to the driven object, which may be one nested in the
    // new container.
    drive(*similar, member, mapCopy, *newPlace);
  }
}

}  // namespace sarvik::ModelContainerUtil
