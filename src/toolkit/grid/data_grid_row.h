#pragma once

#include "toolkit/grid/column_layout.h"
#include "toolkit/lists/list_row.h"

namespace sarvik {

class DataGrid;

// A line of cells under the columns of a grid. Only the columns in view have one.
class DataGridRow : public ListRow {
  KV_OBJECT(DataGridRow)

 public:
  void forgetContent() { filled_.clear(); }  // the cells are given it again when they are next placed
  void placeCells(DataGrid& grid);

 protected:
  virtual Value rendererFor(const DataGrid& grid, const DataGridColumn& column) const;
  virtual bool cutsCells(const DataGrid& grid) const;  // else the grid does, at its own edges

 private:
  void fillCell(DataGrid& grid, Component& cell, const ColumnLayout::Place& place);

  Ref<ListArea> scrollingPart_;
  std::vector<bool> filled_;  // by column
};

}  // namespace sarvik
