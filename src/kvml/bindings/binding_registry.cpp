/*
 * Keeps bindings listed under their targets and their sources, in one registry for declared
 * bindings and another for those made by code. The lists own the handles, and each handle knows
 * its places in them, so leave() needs no search. A target has at most one binding for a property
 * in each registry, because enter() ends the one it replaces.
 */
#include "kvml/bindings/binding_registry.h"

namespace sarvik {

BindingRegistry& BindingRegistry::declared() {
  // Never deleted, so the end of the program does not end its bindings.
  static auto& registry = *new BindingRegistry;
  return registry;
}

BindingRegistry& BindingRegistry::codeMade() {
  static auto& registry = *new BindingRegistry;
  return registry;
}

BindingRegistry::Incoming::~Incoming() {
  // The member list is emptied before the first end(), so nothing that this sets off can change
  // the list being walked.
  for (const auto& handle : std::exchange(handles, {})) handle->end();
}

BindingRegistry::Outgoing::~Outgoing() {
  while (!handles.empty()) {
    // The reference keeps the handle alive once it is off the list.
    const Ref<BindingHandle> handle = handles.front();
    handles.pop_front();
    handle->end();
  }
}

BindingRegistry::Handles BindingRegistry::getBindingsForTarget(const Object* target) const {
  // This is a copy, so endBindingsOf() can end bindings while it walks them.
  const Incoming* incoming = byTarget_.find(target);
  return incoming ? Handles(incoming->handles.begin(), incoming->handles.end()) : Handles();
}

BindingRegistry::Handles BindingRegistry::getBindingsForSource(const Object* source) const {
  const Outgoing* outgoing = bySource_.find(source);
  return outgoing ? Handles(outgoing->handles.begin(), outgoing->handles.end()) : Handles();
}

BindingHandle* BindingRegistry::find(const Object* target, Name property) const {
  const Incoming* incoming = byTarget_.find(target);
  if (!incoming) return nullptr;
  // The index is filled only for targets that have had many bindings; the others are searched one
  // by one.
  if (!incoming->byProperty.isEmpty()) return incoming->byProperty.value(property);
  for (const auto& handle : incoming->handles)
    if (handle->targetProperty() == property) return handle;
  return nullptr;
}

void BindingRegistry::endBindingsOf(const Object* target, Handles& leftObjects) {
  for (const auto& handle : getBindingsForTarget(target)) {
    handle->end();
    // The objects are not taken back here, so the caller can do that after all the bindings have
    // ended.
    if (handle->hasLeftObject()) leftObjects.push_back(handle);
  }
}

void BindingRegistry::enter(BindingHandle& handle) {
  Object* target = handle.target();
  if (!target) return;
  // This must come before the entry is fetched below: ending a target's last binding removes its
  // entry, and a reference taken earlier would dangle.
  if (BindingHandle* replaced = find(target, handle.targetProperty())) replaced->end();
  constexpr size_t few = 8;
  auto& [handles, byProperty] = byTarget_[target];
  handle.placeAtTarget_ = handles.emplace(handles.end(), &handle);
  // The ninth binding makes the index from the whole list, and later ones are added singly. With
  // eight, the size is not above `few` and the index stays empty.
  if (!byProperty.isEmpty())
    byProperty.insert(handle.targetProperty(), &handle);
  else if (handles.size() > few)
    for (const auto& one : handles) byProperty.insert(one->targetProperty(), one);
  if (Object* source = handle.source()) {
    auto& list = bySource_[source].handles;
    handle.place_ = list.insert(list.end(), &handle);
  }
}

void BindingRegistry::leave(BindingHandle& handle) {
  Object* target = handle.target();
  if (Incoming* incoming = target ? byTarget_.find(target) : nullptr) {
    incoming->byProperty.remove(handle.targetProperty());
    // This may drop the registry's last reference, which is why enter() and end() of the handle
    // hold one of their own.
    incoming->handles.erase(handle.placeAtTarget_);
    if (incoming->handles.empty()) byTarget_.remove(target);
  }
  if (Object* source = handle.source()) {
    auto& handles = bySource_[source].handles;
    handles.erase(handle.place_);
    if (handles.empty()) bySource_.remove(source);
  }
}

QString BindingRegistry::toText() const {
  QString text;
  for (const auto& target : byTarget_.keys()) {
    // Going by target shows each binding once, though the source lists it too.
    text += QStringLiteral("Bindings for object: \"%1\":\n").arg(target->describe());
    for (const auto& handle : getBindingsForTarget(target))
      text += QStringLiteral("    property: \"%1\" with %2\n")
                  .arg(handle->targetProperty().text(), handle->describeSource());
  }
  return text;
}

}  // namespace sarvik
