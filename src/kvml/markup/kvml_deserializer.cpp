/*
 * Reads markup in one go by running the same KVMLReading that begin() hands out for reading in
 * steps, so both ways give equal descriptors.
 */
#include "kvml/markup/kvml_deserializer.h"

#include "core/class_info.h"
#include "kvml/markup/kvml_reading.h"
#include "kvml/markup/text_values.h"

namespace sarvik {

KV_REGISTER(IKVMLDeserializer, Object, "");
KV_REGISTER(KVMLDeserializer, IKVMLDeserializer, "");

std::unique_ptr<KVMLReading> IKVMLDeserializer::begin(const QString&) {
  return nullptr;
}

std::unique_ptr<KVMLReading> KVMLDeserializer::begin(const QString& markup) {
  return std::make_unique<KVMLReading>(*this, markup);
}

Ref<KVMLDeserializerResult> KVMLDeserializer::deserialize(const QString& markup) {
  return deserializeTree(*Xml::parse(markup));
}

Ref<KVMLDeserializerResult> KVMLDeserializer::deserializeTree(Xml& document) {
  KVMLReading reading(*this, Ref<Xml>(&document));
  // The result is complete only once step() returns false.
  while (reading.step()) {
  }
  return reading.result();
}

// The style's name plays no part here; a derived reader can decide by it.
Value KVMLDeserializer::attributeStyle(Name, StyleType type, const QString& text) const {
  return styleFromText(type, text);
}

}  // namespace sarvik
