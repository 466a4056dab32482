#pragma once

#include "kvml/markup/kvml_deserializer.h"
#include "kvml/stage_container.h"

namespace sarvik {

// Reads dashboards, without what older editors left in them: their maximized panel, and constraints of "NaN".
class SarvikDeserializer : public KVMLDeserializer {
  KV_OBJECT(SarvikDeserializer)

 public:
  bool isDropped(const Xml& element) const override;
  Value attributeStyle(Name style, StyleType type, const QString& text) const override;
};

// All that can be reached from the runtime's stage, included documents too.
std::vector<Ref<Object>> traverseAllObjects(IKVMLRuntime& runtime);

// Makes it a stage for the product's documents: how they are read, and how they are taken apart.
void equipForDashboards(StageContainer& stage);

}  // namespace sarvik
