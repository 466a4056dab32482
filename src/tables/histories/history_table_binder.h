#pragma once

#include "tables/grids/grid_binder.h"

namespace sarvik {

// Each history that is bound to a history table is one more column.
class HistoryTableBinder : public GridBinder {
  KV_OBJECT(HistoryTableBinder)

 public:
  using GridBinder::GridBinder;

  bool bindToData(SarvikValue& value) override;
  void unbindFromData(const Value& item) override;
  QString determineDataDefinitionType() override { return enumText(DataType::Historic); }
};

}  // namespace sarvik
