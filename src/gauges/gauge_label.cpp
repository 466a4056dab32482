/*
 * Turns a gauge's number into its label by following the binding of "value" back to the live
 * value.
 */
#include "gauges/gauge_label.h"

#include "behaviours/maps/typed_maps.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/values/value.h"

namespace sarvik {

QString formatGaugeLabel(Object& gauge, const QString& text) {
  if (text.isEmpty() || std::isnan(Value(text).toNumber())) return QStringLiteral("");
  const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(&gauge, "value"_n);
  Object* source = binding ? binding->source() : nullptr;
  // A binding that runs through a map has the map as its source, with the live value one step
  // behind.
  if (const auto* map = dynamic_cast<NumberMap*>(source)) source = map->sarvikValue();
  const auto* value = dynamic_cast<SarvikValue*>(source);
  return value ? value->formatedValue() : text;
}

}  // namespace sarvik
