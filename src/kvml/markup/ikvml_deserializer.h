#pragma once

#include "kvml/markup/kvml_component_descriptor.h"

namespace sarvik {

class KVMLReading;

// A reader of one kind of markup. The errors of a document leave it as they are thrown.
class IKVMLDeserializer : public Object {
  KV_OBJECT(IKVMLDeserializer)

 public:
  virtual Ref<KVMLDeserializerResult> deserialize(const QString& markup) = 0;
  // The same in steps, for large documents; none from a reader that reads in one go only.
  virtual std::unique_ptr<KVMLReading> begin(const QString& markup);
};

}  // namespace sarvik
