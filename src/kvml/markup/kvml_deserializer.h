#pragma once

#include "core/class_info.h"
#include "kvml/markup/ikvml_deserializer.h"

namespace sarvik {

class Xml;

// Reads dashboards.
class KVMLDeserializer : public IKVMLDeserializer {
  KV_OBJECT(KVMLDeserializer)

 public:
  // Elements that no class stands for become placeholders instead of errors.
  bool ignoreUnmappedClasses() const { return ignoreUnmappedClasses_; }
  void setIgnoreUnmappedClasses(bool ignore) { ignoreUnmappedClasses_ = ignore; }

  Ref<KVMLDeserializerResult> deserialize(const QString& markup) override;
  Ref<KVMLDeserializerResult> deserializeTree(Xml& document);
  std::unique_ptr<KVMLReading> begin(const QString& markup) override;

  // Whether a visual element is left out with all that it holds.
  virtual bool isDropped(const Xml&) const { return false; }
  // The value of a style that is given as an attribute. Undefined leaves the style out.
  virtual Value attributeStyle(Name style, StyleType type, const QString& text) const;

 private:
  bool ignoreUnmappedClasses_ = false;
};

}  // namespace sarvik
