/*
 * Shows the formatted text of the live value that the gauge's `value` is bound to, or else the
 * given text; empty or non-numeric text gives "".
 */
#include "dashboard/charts/gauge_label.h"

#include "dashboard/contracts/idata_map.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/values/value.h"
#include "runtime/objects/named_class.h"

namespace sarvik {

QString formatGaugeLabel(Object& gauge, const QString& text) {
  if (text.isEmpty() || std::isnan(Value(text).toNumber())) return QStringLiteral("");
  const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(&gauge, "value"_n);
  Object* source = binding ? binding->source() : nullptr;
  static const NamedClass numberMap("NumberMap");
  // A NumberMap as source is replaced by the live value it maps.
  if (numberMap.has(source)) source = dynamic_cast<IDataMap&>(*source).sarvikValue();
  const auto* value = dynamic_cast<SarvikValue*>(source);
  return value ? value->formatedValue() : text;
}

}  // namespace sarvik
