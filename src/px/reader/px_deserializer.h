#pragma once

#include "kvml/markup/ikvml_deserializer.h"

namespace sarvik {

class Xml;

// Reads a station graphic, in one go: the first element under <content>, with all that it holds. A graphic
// without one has no root.
class PxDeserializer : public IKVMLDeserializer {
  KV_OBJECT(PxDeserializer)
  KV_MEMBER(bool, ignoreUnmappedClasses, setIgnoreUnmappedClasses, true)  // they become placeholders

 public:
  Ref<KVMLDeserializerResult> deserialize(const QString& markup) override;

 private:
  Ref<KVMLComponentDescriptor> readWidget(const Xml& element) const;
};

}  // namespace sarvik
