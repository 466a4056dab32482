#pragma once

#include <unordered_map>

#include "toolkit/grid/data_grid_column.h"

namespace sarvik {

// Finds among many rows the one that begins like another: the first of those with the most leading cells in
// common. Rows are sorted out only as far as questions reach, so that thousands of questions cost little more
// than one.
class RowsByCells {
 public:
  RowsByCells(GridColumns columns, std::vector<Value> rows);

  int mostAlike(const Value& row, int preferred);  // the preferred one if it is as alike; -1 for none

 private:
  struct Group {
    std::vector<int> places;  // ascending
    std::unordered_map<QString, std::unique_ptr<Group>> byNextCell;
  };
  void sortOut(Group& group, const DataGridColumn& column) const;

  GridColumns columns_;
  std::vector<Value> rows_;
  Group all_;
};

}  // namespace sarvik
