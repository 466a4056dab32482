#pragma once

#include "live/definitions/data_definition.h"

namespace sarvik {

// What is carried when points are dragged from a tree: one definition, and the nodes that it is meant for.
class SarvikDataDefinitionNodes : public Object {
  KV_OBJECT(SarvikDataDefinitionNodes)
  KV_MEMBER(QString, sortName, setSortName, "")
  KV_MEMBER(Ref<SarvikDataDefinition>, dataDefinition, setDataDefinition)
  KV_MEMBER(Ref<ObservableList>, sarvikNodes, setSarvikNodes, make<ObservableList>())

 public:
  explicit SarvikDataDefinitionNodes(Ref<SarvikDataDefinition> definition = {});
};

}  // namespace sarvik
