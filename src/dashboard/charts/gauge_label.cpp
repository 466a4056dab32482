#include "dashboard/charts/gauge_label.h"

#include "dashboard/contracts/idata_map.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "runtime/objects/live_classes.h"

namespace sarvik {

QString formatGaugeLabel(Object& gauge, const QString& text) {
  static const NamedClass numberMap("NumberMap");
  if (text.isEmpty() || std::isnan(Value(text).toNumber())) return QStringLiteral("");
  const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(&gauge, "value"_n);
  Object* source = binding ? binding->source() : nullptr;
  if (numberMap.has(source)) source = dynamic_cast<IDataMap&>(*source).sarvikValue();
  return live::value.has(source) ? source->get("formatedValue"_n).toText() : text;
}

}  // namespace sarvik
