/*
 * Takes bindings apart and puts them together again with regard to value maps, which a container
 * lists beside the binding. Removal goes through removeMappedBindingByDescriptor(), which unbinds
 * first and then takes the map out of its container if nothing else is bound to it. The cleanup
 * functions start from the other end, from an object that maps read, and lead to the same removal.
 */
#include "dashboard/documents/binding_utils.h"

#include "dashboard/contracts/icontainer.h"
#include "dashboard/contracts/idata_map.h"
#include "dashboard/walks/object_walk.h"
#include "dashboard/walks/parent_search.h"

namespace sarvik {

bool SarvikBindingUtils::isMappedBinding(const BindingHandle* handle) {
  return handle && dynamic_cast<IDataMap*>(handle->source());
}

bool SarvikBindingUtils::removeMappedBinding(Object* target, Name property) {
  return removeMappedBindingByDescriptor(getBindingDescriptor(target, property));
}

bool SarvikBindingUtils::removeMappedBindingByDescriptor(BindingHandle* handle) {
  if (!isMappedBinding(handle)) return false;
  // This reference keeps the map alive after the unbinding, while its container is looked up and
  // the map is taken out of it.
  const Ref<Object> source = handle->source();
  unbindPropertyByDescriptor(handle);
  auto* container = findParentOfType<ISarvikContainer>(source);
  if (!container) return false;
  if (isBindingSource(source)) return true;  // it drives another property
  auto& map = dynamic_cast<IDataMap&>(*source);
  container->removeMap(map);
  map.setParent(nullptr);
  return true;
}

void SarvikBindingUtils::cleanupExternalMappedBindingsForSingleTarget(Object* object) {
  // The way goes from the object to the property value that reads it, from there to the map that
  // owns the value, and on to the bindings which that map drives. Those are the ones removed.
  for (const auto& reading : getAllBindingDescriptorsForSource(object)) {
    const auto* value = dynamic_cast<IPropertyValue*>(reading->target());
    const Ref<Object> map = value ? dynamic_cast<Object*>(value->map()) : nullptr;
    for (const auto& driven : getAllBindingDescriptorsForSource(map)) removeMappedBindingByDescriptor(driven);
  }
}

void SarvikBindingUtils::cleanupExternalMappedBindings(Object* root) {
  // The objects are collected first, so that the walk is over before maps begin to leave their
  // containers.
  std::vector<Ref<Object>> reached;
  walkObjects(root, {.enter = [&](Object& object, const ObjectWalk::Way&) {
                reached.emplace_back(&object);
                return true;
              }});
  for (const auto& object : reached) cleanupExternalMappedBindingsForSingleTarget(object);
}

void SarvikBindingUtils::checkSetBinding(Object* target, Name property, const Ref<Object>& source) {
  const BindingHandle* existing = getBindingDescriptor(target, property);
  if (existing && source && existing->source() == source.get()) return;
  if (existing) unbindProperty(target, property);
  if (source) bindProperty(target, property, source);
}

Ref<BindingHandle> SarvikBindingUtils::changeBindingTargetProperty(Object* target, Name from, Name to) {
  const Ref<BindingHandle> old = getBindingDescriptor(target, from);
  const Ref<Object> source = old ? old->source() : nullptr;
  if (!source) return nullptr;
  // Source and source property are taken from the old handle before it is unbound; the new binding
  // is made from these copies.
  const Name sourceProperty = old->sourceProperty();
  unbindPropertyByDescriptor(old);
  return bindProperty(target, to, source, sourceProperty);
}

}  // namespace sarvik
