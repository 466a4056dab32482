#pragma once

#include "toolkit/grid/kv_skined_data_grid.h"

namespace sarvik {

// Alarm records in six columns. The selection stays with its alarms when a new list comes, wherever they
// stand in it.
class AlarmGrid : public KvSkinedDataGrid {
 public:
  AlarmGrid();

 protected:
  int successorOf(const Value& alarm, int oldIndex) const override;
  void drawRowBackground(Drawing& drawing, const ListRow& row) override;
};

}  // namespace sarvik
