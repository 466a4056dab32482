/*
 * Grows a tree over the rows, a level for each leading column, and answers a question by going
 * down it by the texts of the row's cells. A group is split by sortOut when a question first
 * reaches it, and later questions use the same split.
 */
#include "tables/grids/rows_by_cells.h"

#include <numeric>

namespace sarvik {

RowsByCells::RowsByCells(GridColumns columns, std::vector<Value> rows)
    : columns_(std::move(columns)), rows_(std::move(rows)) {
  all_.places.resize(rows_.size());
  std::iota(all_.places.begin(), all_.places.end(), 0);
}

void RowsByCells::sortOut(Group& group, const DataGridColumn& column) const {
  for (const int place : group.places) {
    std::unique_ptr<Group>& next = group.byNextCell[column.cellOf(rows_[size_t(place)]).toText()];
    if (!next) next = std::make_unique<Group>();
    next->places.push_back(place);
  }
}

int RowsByCells::mostAlike(const Value& row, int preferred) {
  Group* alike = &all_;
  for (const Ref<DataGridColumn>& column : columns_) {
    if (alike->byNextCell.empty()) sortOut(*alike, *column);
    const auto next = alike->byNextCell.find(column->cellOf(row).toText());
    if (next == alike->byNextCell.end()) break;
    alike = next->second.get();
    if (alike->places.size() == 1) break;
  }
  if (alike == &all_) return -1;
  // sortOut hands places on in order, so they still ascend as the binary search needs, and the
  // front is the first row.
  return std::ranges::binary_search(alike->places, preferred) ? preferred : alike->places.front();
}

}  // namespace sarvik
