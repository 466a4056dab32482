/*
 * Gives gauge labels the format of the live value behind the gauge. The constructor installs
 * gaugeLabelFunction(), which first subscribes a component gauge to its live value and then leaves
 * the wording to formatGaugeLabel(). plainFactory() makes labels with that function set to null.
 */
#include "gauges/parts/gauge_label_renderer.h"

#include "behaviours/maps/typed_maps.h"
#include "dashboard/documents/live_source.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/values/value.h"

namespace sarvik {

KV_REGISTER(GaugeLabelRenderer, GaugeText, "com.tolvane.sarvik.components.gauges.renderers")
    .inheritedStyle("kvcolor", StyleType::Color);

GaugeLabelRenderer::GaugeLabelRenderer() {
  setLabelFunction(gaugeLabelFunction());
}

Ref<IFactory> GaugeLabelRenderer::plainFactory() {
  return make<ClassFactory>(staticClass(), Record::of({{"labelFunction"_n, nullptr}}));
}

QString formatGaugeLabel(Object& gauge, const QString& text) {
  if (text.isEmpty() || std::isnan(Value(text).toNumber())) return QStringLiteral("");
  const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(&gauge, "value"_n);
  const auto* map = binding ? dynamic_cast<const BaseDataMap*>(binding->source()) : nullptr;
  // A binding through a map other than a NumberMap has already turned the point into the wanted
  // text, so the live value's own format must not replace it.
  if (map && !dynamic_cast<const NumberMap*>(map)) return text;
  const SarvikValue* value = liveValueOf(gauge);
  return value ? value->formatedValue() : text;
}

Ref<Function> gaugeLabelFunction() {
  return make<Function>([](const Arguments& arguments) -> Value {
    if (arguments.size() < 2) return "";
    const QString text = fromValue<QString>(arguments[1]);
    // A first argument that is no object is replaced by an empty one, since formatGaugeLabel()
    // takes a reference.
    const Ref<Object> gauge = arguments[0].isObject() ? Ref(arguments[0].object()) : make<Object>();
    if (auto* component = dynamic_cast<Component*>(gauge.get()))
      hearLiveValueOf(*gauge, {component, &Component::invalidateProperties});
    return formatGaugeLabel(*gauge, text);
  });
}

}  // namespace sarvik
