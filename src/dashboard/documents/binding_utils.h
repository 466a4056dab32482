#pragma once

#include "kvml/bindings/kvml_binding_utils.h"

namespace sarvik {

// The binding API with knowledge of value maps. A mapped binding has a map as its source, which a container
// lists besides; a map without bindings leaves its container.
class SarvikBindingUtils : public KVMLBindingUtils {
 public:
  static bool isMappedBinding(const BindingHandle* handle);
  // False when the binding is none of a map, and stays, or when the map is in no container; the binding is
  // then gone.
  static bool removeMappedBinding(Object* target, Name property);
  static bool removeMappedBindingByDescriptor(BindingHandle* handle);

  // Before an object is discarded: the mapped bindings elsewhere whose maps read it, or anything that it
  // leads to.
  static void cleanupExternalMappedBindingsForSingleTarget(Object* object);
  static void cleanupExternalMappedBindings(Object* root);

  // The property gets the source itself, once. The same source again changes nothing, none ends the binding
  // and leaves the value.
  static void checkSetBinding(Object* target, Name property, const Ref<Object>& source);
  // Returns the new binding, which is one made by code; none when there was none.
  static Ref<BindingHandle> changeBindingTargetProperty(Object* target, Name from, Name to);
};

}  // namespace sarvik
