#include "kvml/bindings/binding_registry.h"

#include <algorithm>

namespace sarvik {

BindingRegistry& BindingRegistry::declared() {
  static auto& registry = *new BindingRegistry;
  return registry;
}

BindingRegistry& BindingRegistry::codeMade() {
  static auto& registry = *new BindingRegistry;
  return registry;
}

BindingRegistry::Incoming::~Incoming() {
  for (const auto& handle : std::exchange(handles, {})) handle->end();
}

BindingRegistry::Outgoing::~Outgoing() {
  while (!handles.empty()) {
    BindingHandle* handle = handles.front();
    handles.pop_front();
    handle->end();
  }
}

const BindingRegistry::Handles& BindingRegistry::getBindingsForTarget(const Object* target) const {
  static const Handles none;
  const Incoming* incoming = byTarget_.find(target);
  return incoming ? incoming->handles : none;
}

BindingRegistry::Handles BindingRegistry::getBindingsForSource(const Object* source) const {
  const Outgoing* outgoing = bySource_.find(source);
  return outgoing ? Handles(outgoing->handles.begin(), outgoing->handles.end()) : Handles();
}

BindingHandle* BindingRegistry::find(const Object* target, Name property) const {
  for (const auto& handle : getBindingsForTarget(target))
    if (handle->targetProperty() == property) return handle;
  return nullptr;
}

void BindingRegistry::endBindingsOf(const Object* target, Handles& leftObjects) {
  const Handles handles = getBindingsForTarget(target);
  for (auto handle = handles.rbegin(); handle != handles.rend(); ++handle) {
    (*handle)->end();
    if ((*handle)->hasLeftObject()) leftObjects.push_back(*handle);
  }
}

void BindingRegistry::enter(BindingHandle& handle) {
  Object* target = handle.target();
  if (!target) return;
  if (BindingHandle* replaced = find(target, handle.targetProperty())) replaced->end();
  byTarget_[target].handles.emplace_back(&handle);
  if (Object* source = handle.source()) {
    auto& list = bySource_[source].handles;
    handle.place_ = list.insert(list.end(), &handle);
  }
}

void BindingRegistry::leave(BindingHandle& handle) {
  Object* target = handle.target();
  if (Incoming* incoming = target ? byTarget_.find(target) : nullptr) {
    std::erase(incoming->handles, &handle);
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
    text += QStringLiteral("Bindings for object: \"%1\":\n").arg(target->describe());
    for (const auto& handle : getBindingsForTarget(target))
      text += QStringLiteral("    property: \"%1\" with %2\n")
                  .arg(handle->targetProperty().text(), handle->describeSource());
  }
  return text;
}

}  // namespace sarvik
