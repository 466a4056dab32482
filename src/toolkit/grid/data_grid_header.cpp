/*
 * Draws the header row of a data grid and turns the pointer into sorting, moving and resizing. A
 * press starts a resize near a column's edge, or else a drag; both follow the pointer and set
 * wasDragged_, by which clicked() tells a sort from the end of a drag. Columns, places and the
 * sort are asked of the grid, which is the parent. The marks for the pointer, the press and the
 * drop target are kept here as column indices, with -1 for none.
 */
#include "toolkit/grid/data_grid_header.h"

#include "toolkit/controls/border.h"
#include "toolkit/grid/data_grid.h"
#include "toolkit/grid/data_grid_item_renderer.h"
#include "toolkit/input/follow_pointer.h"
#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(DataGridHeader, DataGridRow, "mx.controls.dataGridClasses");
KV_REGISTER(KvSkinedDataGridHeader, DataGridHeader, "com.tolvane.sarvik.components.skined");

DataGridHeader::DataGridHeader() {
  marks_->setMouseEnabled(false);
  addEventListener("mouseMove"_n, {this, &DataGridHeader::pointerMoved});
  addEventListener("rollOut"_n, {this, &DataGridHeader::pointerLeft});
  addEventListener("removedFromStage"_n, {this, &DataGridHeader::pointerLeft});
  addEventListener("mouseDown"_n, {this, &DataGridHeader::pressed});
  addEventListener("click"_n, {this, &DataGridHeader::clicked});
}

DataGrid* DataGridHeader::grid() const {
  return dynamic_cast<DataGrid*>(parent());
}

// --- cells and look ---

Value DataGridHeader::rendererFor(const DataGrid&, const DataGridColumn& column) const {
  return column.headerRenderer().isNone() ? DataGridItemRenderer::staticClass() : column.headerRenderer();
}

void DataGridHeader::dropCells() {
  for (int column = 0; column < cellCount(); ++column) dropCell(column);
}

double DataGridHeader::fit(double width) {
  setActualSize(width, height());
  placeCells(*grid());
  invalidateDisplay();
  double highest = 0;
  for (int column = 0; column < cellCount(); ++column)
    if (const Ref<Component> shown = cell(column)) {
      // Wrapped titles get their height from the new width, so cells are validated before they are
      // asked.
      shown->validateNow();
      highest = std::max(highest, shown->preferredHeight());
    }
  return highest;
}

void DataGridHeader::gridStyleChanged(Name name) {
  styleChanged(name);
  notifyStyleChangeInChildren({}, true);
}

void DataGridHeader::styleChanged(Name name) {
  DataGridRow::styleChanged(name);
  ground_.hostStyleChanged(*this, name);
  invalidateProperties();
  if (grid()) grid()->invalidateHeader();
}

void DataGridHeader::commitProperties() {
  DataGridRow::commitProperties();
  ground_.show(*this, getStyle("headerBackgroundSkin"_n), QStringLiteral("headerBackground"));
}

void DataGridHeader::updateDisplay(QSizeF size) {
  DataGridRow::updateDisplay(size);
  if (!grid() || !visible()) return;
  // The header is as wide as the rows, but its ground goes further: in a grid 300 wide with a
  // frame of 1 and the header at x 1, it is 298 wide.
  const double edge = grid()->ownSize().width() - frameThickness(*grid()) - x();  // behind the scroll bar too
  ground_.place({0, 0, std::max(size.width(), edge), size.height()});
  placeCells(*grid());
  addChromeAt(marks_, -1);
  marks_->drawing().clear();
  for (const Place& place : grid()->columnsInView()) drawMarks(marks_->drawing(), place, size);
}

void DataGridHeader::drawMarks(Drawing& drawing, const Place& place, QSizeF size) {
  const double left =
      place.isLocked ? place.left : std::max(place.left, grid()->columnLayout().lockedWidth());
  const QRectF area(QPointF(left, 0), QPointF(std::min(place.right(), size.width()), size.height()));
  if (place.index == pressed_)
    drawSelectionIndicator(drawing, area);
  else if (place.index == pointedAt_)
    drawHeaderIndicator(drawing, area);
  // The line shows where the column will land: moved from 3 to 1 it stands before the present 1,
  // from 1 to 3 after the present 3.
  if (place.index == dropTarget_ && dropTarget_ != pressed_)
    drawing.fillRect({dropTarget_ < pressed_ ? left : area.right() - 3, 0, 3, size.height()},
                     color("themeColor"_n));
  if (place.right() < size.width() && (flag("verticalGridLines"_n) || grid()->endsLockedPart(place)))
    drawing.fillRect({place.right() - 1, 0, 1, size.height()}, color("verticalGridLineColor"_n));

  const QPointF arrow(place.right() - arrowRoom + 2, std::round(size.height() / 2));
  if (place.column != grid()->sortedColumn() || !area.contains(arrow + QPointF(4, 0))) return;
  // y grows downwards, so 2 points the arrow down and -2 up.
  const double tip = grid()->sortsDescending() ? 2 : -2;
  const Component* title = cell(place.index);
  drawing.lineStyle(1.5, (title ? title : this)->color("color"_n));
  drawing.polyline({arrow + QPointF(-4, -tip), arrow + QPointF(0, tip), arrow + QPointF(4, -tip)});
  drawing.noLine();
}

void DataGridHeader::drawHeaderIndicator(Drawing& drawing, const QRectF& cell) {
  drawing.fillRect(cell, color("themeColor"_n), 0.08);
}

void DataGridHeader::drawSelectionIndicator(Drawing& drawing, const QRectF& cell) {
  drawing.fillRect(cell, color("themeColor"_n), 0.2);
}

// --- the user ---

std::optional<DataGridHeader::Place> DataGridHeader::placeAt(double x) const {
  if (!grid()) return {};
  // Locked places come first and so win over those scrolled under them. Past the last column there
  // is none.
  for (const Place& place : grid()->columnsInView())
    if (x < place.right()) return place;
  return {};
}

std::optional<DataGridHeader::Place> DataGridHeader::edgeAt(double x) const {
  const double reach = Stage::instance().isPointerAFinger() ? 10 : 4;
  // Looks from one reach further left, so both sides of an edge find the column that ends there:
  // with an edge at 100 and a reach of 4, both 97 and 103 do. The header's own right border is not
  // such an edge.
  const std::optional<Place> place = placeAt(x - reach);
  const bool isNear = place && place->right() <= x + reach && place->right() < width();
  return isNear && place->column->resizable() ? place : std::nullopt;
}

void DataGridHeader::setMarked(int& mark, int index) {
  if (std::exchange(mark, index) != index) invalidateDisplay();
}

void DataGridHeader::pointerMoved() {
  const bool isOnEdge = edgeAt(mouseX()).has_value();
  const std::optional<Place> place = placeAt(mouseX());
  setMarked(pointedAt_, place && !isOnEdge && place->column->sortable() ? place->index : -1);
  if (isOnEdge)
    cursor_.show(Qt::SplitHCursor);
  else
    cursor_.remove();
}

void DataGridHeader::pointerLeft() {
  cursor_.remove();
  setMarked(pointedAt_, -1);
}

void DataGridHeader::pressed(PointerEvent& event) {
  // The click comes after the release, so the flag stays as it is until the next press.
  wasDragged_ = false;
  if (const std::optional<Place> edge = edgeAt(mouseX())) {
    event.preventDefault();
    return resize(*edge);
  }
  const std::optional<Place> place = placeAt(mouseX());
  if (!place) return;
  if (place->column->draggable()) event.preventDefault();
  drag(*place);
}

void DataGridHeader::resize(const Place& place) {
  followPointer(*this, [this, place](QPointF way) {
    // Less than 2 pixels still pass for a click. Once passed, the limit no longer applies, so the
    // old width can be reached again.
    if (!grid() || (!wasDragged_ && std::abs(way.x()) < 2)) return;
    wasDragged_ = true;
    // The way counts from the press, so it is added to the width of that moment: 120 and 15 give
    // 135.
    grid()->resizeColumn(*place.column, place.width + way.x());
  });
}

void DataGridHeader::drag(const Place& place) {
  if (place.column->sortable() || place.column->draggable()) setMarked(pressed_, place.index);
  const auto moved = [this, place](QPointF way) {
    constexpr double dragDistance = 12;
    // Stays set when the pointer comes back, and is set for a column that cannot be dragged as
    // well, so that the click does not sort it.
    wasDragged_ |= std::abs(way.x()) > dragDistance;
    if (!wasDragged_ || !place.column->draggable()) return;
    if (const std::optional<Place> target = placeAt(mouseX())) setMarked(dropTarget_, target->index);
  };
  followPointer(*this, moved, [this, place] {
    // Read before the marks are cleared, which in turn happens before shiftColumn(), whose
    // listeners may change the columns.
    const int target = dropTarget_;
    setMarked(pressed_, -1);
    setMarked(dropTarget_, -1);
    if (grid() && target >= 0) grid()->shiftColumn(place.index, target);
  });
}

void DataGridHeader::clicked() {
  // A place is found only with a grid, so grid() needs no test here.
  if (const std::optional<Place> place = placeAt(mouseX()); place && !wasDragged_)
    grid()->releaseHeader(place->index);
}

}  // namespace sarvik
