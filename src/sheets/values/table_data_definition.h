#pragma once

#include "live/definitions/string_data_definition.h"

namespace sarvik {

// Of a value that comes out of a table: no server knows it, and it names nothing on one.
class TableDataDefinition : public SarvikStringDataDefinition {
  KV_OBJECT(TableDataDefinition)

 public:
  void updateDataDefinition() override { dispatch("dataDefinitionUpdated"_n); }
  void relativize(bool = false) override {}
  void unrelativize() override {}
  bool findAndReplace(const QString&, const QString&, int) override { return false; }
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;
};

}  // namespace sarvik
