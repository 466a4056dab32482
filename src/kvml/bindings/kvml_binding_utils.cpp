/*
 * Makes, finds and ends bindings on behalf of code, over two registries: one for declared bindings
 * and one for code-made ones. New bindings go through bind(), which replaces an earlier code-made
 * binding of the same property but leaves a declared one in place. Lookups by target therefore let
 * the code-made binding hide the declared one, while removal by target ends both.
 */
#include "kvml/bindings/kvml_binding_utils.h"

#include "core/error.h"
#include "kvml/bindings/binding_registry.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

namespace {
Ref<BindingHandle> bind(BindingHandle::Kind kind, Object* target, Name property, const Value& source,
                        Name sourceProperty) {
  // Checked before the old binding is ended, so a refused call changes nothing.
  if (source.isSimple()) throw Error(QStringLiteral("Binding to a primitive type is not supported"));
  if (BindingHandle* replaced = BindingRegistry::codeMade().find(target, property)) replaced->end();
  auto handle = make<BindingHandle>(kind, property, sourceProperty);
  // The handle is entered after follow() has succeeded; if that throws, no registry lists a
  // half-made binding.
  handle->follow(target, source);
  handle->enter(target, source.object());
  return handle;
}
}  // namespace

Ref<BindingHandle> KVMLBindingUtils::bindProperty(Object* target, Name property, const Value& source,
                                                  Name sourceProperty) {
  return bind(BindingHandle::Kind::Property, target, property, source, sourceProperty);
}

Ref<BindingHandle> KVMLBindingUtils::bindStyle(Object* target, Name style, const Value& source,
                                               Name sourceProperty) {
  if (!dynamic_cast<IStyleClient*>(target))
    throw Error(
        QStringLiteral("%1 is neither a visual component nor a style declaration").arg(target->toText()));
  return bind(BindingHandle::Kind::Style, target, style, source, sourceProperty);
}

void KVMLBindingUtils::unbindProperty(Object* target, Name property) {
  // Ends one binding a call: where code and markup both bind the property, the code-made one goes
  // first and the declared one stays.
  unbindPropertyByDescriptor(getBindingDescriptor(target, property));
}

void KVMLBindingUtils::unbindPropertyByDescriptor(BindingHandle* handle) {
  if (handle) handle->end();
}

void KVMLBindingUtils::removeBindingsFor(Object* target) {
  // getBindingsForTarget() returns a list of its own with strong references, so end() may change
  // the registry during the loop.
  for (auto* registry : {&BindingRegistry::declared(), &BindingRegistry::codeMade()})
    for (const auto& handle : registry->getBindingsForTarget(target)) handle->end();
}

BindingHandle* KVMLBindingUtils::getBindingDescriptor(const Object* target, Name property) {
  BindingHandle* handle = BindingRegistry::codeMade().find(target, property);
  return handle ? handle : BindingRegistry::declared().find(target, property);
}

std::vector<Ref<BindingHandle>> KVMLBindingUtils::getAllBindingDescriptors(const Object* target) {
  const auto& codeMade = BindingRegistry::codeMade();
  std::vector<Ref<BindingHandle>> handles;
  // With width and height declared and height also bound by code, the result is the declared
  // width, then the code-made height.
  for (const auto& handle : BindingRegistry::declared().getBindingsForTarget(target))
    if (!codeMade.find(target, handle->targetProperty())) handles.push_back(handle);
  for (const auto& handle : codeMade.getBindingsForTarget(target)) handles.push_back(handle);
  return handles;
}

std::vector<Ref<BindingHandle>> KVMLBindingUtils::getAllBindingDescriptorsForSource(const Object* source) {
  // Nothing is hidden here: a source that feeds one property through both registries is listed
  // with both bindings.
  auto handles = BindingRegistry::declared().getBindingsForSource(source);
  for (const auto& handle : BindingRegistry::codeMade().getBindingsForSource(source))
    handles.push_back(handle);
  return handles;
}

bool KVMLBindingUtils::isBindingSource(const Object* object) {
  return BindingRegistry::declared().isBindingSource(object) ||
         BindingRegistry::codeMade().isBindingSource(object);
}

QString KVMLBindingUtils::toString() {
  return QStringLiteral("-- RUNTIME BINDINGS --\n") + BindingRegistry::codeMade().toText() +
         QStringLiteral("\n\n-- STATIC BINDINGS --\n") + BindingRegistry::declared().toText();
}

}  // namespace sarvik
