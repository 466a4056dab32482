/*
 * Lays out one line of cells for the columns in view and gives them their content. placeCells()
 * first drops the cells of columns that left the view, then obtains, fills and places one for each
 * column still there. Locked columns sit in the row itself, the others in a clipping part to their
 * right.
 */
#include "toolkit/grid/data_grid_row.h"

#include "toolkit/grid/data_grid.h"
#include "toolkit/grid/data_grid_item_renderer.h"

namespace sarvik {

KV_REGISTER(DataGridRow, ListRow, "mx.controls.dataGridClasses");

void DataGridRow::placeCells(DataGrid& grid) {
  const std::vector<ColumnLayout::Place> places = grid.columnsInView();
  for (int column = 0; column < cellCount(); ++column)
    if (cell(column) && !std::ranges::count(places, column, &ColumnLayout::Place::index)) dropCell(column);

  const double lockedWidth = grid.columnLayout().lockedWidth();
  // The part is made once, when first needed, and stays; with no locked columns left it simply
  // begins at 0.
  if (!scrollingPart_ && cutsCells(grid)) scrollingPart_ = addChrome(make<ListArea>());
  if (scrollingPart_) scrollingPart_->place({lockedWidth, 0, std::max(0.0, width() - lockedWidth), height()});

  for (const ColumnLayout::Place& place : places) {
    ListArea* holder = place.isLocked ? nullptr : scrollingPart_.get();
    const Ref<Component> before = cell(place.index);
    const Ref<Component> shown = useCell(place.index, rendererFor(grid, *place.column), holder);
    if (!shown) continue;
    if (place.index >= std::ssize(filled_)) filled_.resize(place.index + 1);
    // Only a new renderer or a forgotten content leads to filling, so scrolling sideways merely
    // moves the cells that stay.
    if (shown != before || !filled_[place.index]) {
      filled_[place.index] = true;
      fillCell(grid, *shown, place);
    }
    shown->setWidth(place.width);
    shown->setActualSize(place.width, height());
    // Inside the scrolling part positions count from its own edge: with 100 locked, a column at
    // 150 goes to 50.
    shown->move(place.left - (holder ? lockedWidth : 0), 0);
  }
}

Value DataGridRow::rendererFor(const DataGrid& grid, const DataGridColumn& column) const {
  if (!column.itemRenderer().isNone()) return column.itemRenderer();
  return grid.itemRenderer().isNone() ? Value(DataGridItemRenderer::staticClass()) : grid.itemRenderer();
}

void DataGridRow::fillCell(DataGrid& grid, Component& cell, const ColumnLayout::Place& place) {
  const bool isHeader = index() < 0;
  auto data = make<DataGridListData>();
  data->label = isHeader ? place.column->title() : place.column->itemToLabel(item());
  data->rowIndex = index();
  data->columnIndex = place.index;
  data->column = place.column;
  data->owner = &grid;
  giveItem(cell, isHeader ? Value(place.column) : item(), data);
  // The column becomes the cell's style name, so its styles can reach the renderer.
  cell.setStyleName(place.column);
}

bool DataGridRow::cutsCells(const DataGrid& grid) const {
  return grid.columnLayout().lockedWidth() > 0;
}

}  // namespace sarvik
