/*
 * Finds the live value behind the `value` binding of a widget, for asking it or listening to it.
 * Without one, nothing is awaited and no listener is added.
 */
#include "dashboard/documents/live_source.h"

#include "dashboard/contracts/idata_map.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/values/value.h"

namespace sarvik {

SarvikValue* liveValueOf(const Object& widget) {
  const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(&widget, "value"_n);
  Object* source = binding ? binding->source() : nullptr;
  // A map is asked for the value it reads; when that is no live one, the result is null.
  if (const auto* map = dynamic_cast<const IDataMap*>(source))
    return dynamic_cast<SarvikValue*>(map->sarvikValue());
  return dynamic_cast<SarvikValue*>(source);
}

bool awaitsLiveValue(const Object& widget) {
  const SarvikValue* value = liveValueOf(widget);
  return value && value->awaitsReading();
}

void hearLiveValueOf(const Object& widget, const Listener& listener) {
  if (SarvikValue* value = liveValueOf(widget)) value->addEventListener("valueChanged"_n, listener);
}

}  // namespace sarvik
