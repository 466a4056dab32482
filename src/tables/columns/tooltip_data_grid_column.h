#pragma once

#include "toolkit/grid/data_grid_column.h"

namespace sarvik {

// A column whose header has a tip, and colours of its own: the styles "fill" and "headerTextcolor".
class TooltipDataGridColumn : public DataGridColumn {
  KV_OBJECT(TooltipDataGridColumn)
  KV_MEMBER_THEN(QString, tooltip, setTooltip, changed)

 public:
  using DataGridColumn::DataGridColumn;
};

}  // namespace sarvik
