#pragma once

#include "kvml/bindings/binding_handle.h"

namespace sarvik {

// The one road by which code makes, finds and removes bindings. What is made elsewhere is lost when the
// document is saved.
class KVMLBindingUtils {
 public:
  // Without a source property the target gets the source itself, once. A binding that code made for the same
  // property before ends. Numbers, texts and Booleans are no sources.
  static Ref<BindingHandle> bindProperty(Object* target, Name property, const Value& source,
                                         Name sourceProperty = {});
  static Ref<BindingHandle> bindStyle(Object* target, Name style, const Value& source,
                                      Name sourceProperty = {});

  // The target keeps its last value. Without a binding nothing happens.
  static void unbindProperty(Object* target, Name property);
  static void unbindPropertyByDescriptor(BindingHandle* handle);
  static void removeBindingsFor(Object* target);

  // Where code and markup bind the same property, the code-made binding is the one found.
  static BindingHandle* getBindingDescriptor(const Object* target, Name property);
  static std::vector<Ref<BindingHandle>> getAllBindingDescriptors(const Object* target);  // one a property
  static std::vector<Ref<BindingHandle>> getAllBindingDescriptorsForSource(const Object* source);
  static bool isBindingSource(const Object* object);

  static QString toString();  // all bindings, for diagnostics
};

}  // namespace sarvik
