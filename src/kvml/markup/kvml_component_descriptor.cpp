/*
 * Registers both descriptor classes; a descriptor counts as visual when its class is or extends
 * Component.
 */
#include "kvml/markup/kvml_component_descriptor.h"

#include "core/class_info.h"
#include "toolkit/component.h"

namespace sarvik {

KV_REGISTER(KVMLComponentDescriptor, Object, "");
KV_REGISTER(KVMLDeserializerResult, Object, "");

bool KVMLComponentDescriptor::isVisual() const {
  return type->isA(Component::staticClass());
}

}  // namespace sarvik
