/*
 * Shows the rows of a list in columns, under a header that sorts, moves and resizes them. Setting,
 * generating and moving columns go through takeColumns(), which binds them to the grid and asks
 * for new passes. In those, commitProperties() may generate columns, prepareLayout() places them
 * and fits the header, and updateDisplay() puts the header above the rows. The chosen sort is kept
 * as a field and a direction, to be applied again when the data provider changes.
 */
#include "toolkit/grid/data_grid.h"

#include "core/stored_unless.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/grid/header_background_skins.h"
#include "toolkit/input/input_events.h"
#include "toolkit/lengths.h"
#include "toolkit/stage.h"
#include "toolkit/styles/built_in_styles.h"

namespace sarvik {

KV_REGISTER(HeaderShiftEvent, Event, "mx.events")
    .property("oldIndex", &HeaderShiftEvent::oldIndex)
    .property("newIndex", &HeaderShiftEvent::newIndex);

KV_REGISTER(DataGrid, ListBase, "mx.controls")
    .element("mx", "DataGrid")
    .property("columns", &DataGrid::columns, &DataGrid::setColumns)
    .changes("columnsChanged")
    .with(storedUnless<DataGrid>(&DataGrid::hasGeneratedColumns))
    .property("dataProvider", &DataGrid::dataProvider, &DataGrid::setDataProvider)
    .type("Object")
    .with(storedUnless<DataGrid>(&DataGrid::showsDerivedRows))
    .style("headerStyleName", StyleType::Text, "dataGridStyles")
    .style("headerColors", StyleType::List)
    .style("headerBackgroundSkin", StyleType::Class, DataGridHeaderBackgroundSkin::staticClass())
    .style("verticalGridLines", StyleType::Boolean, true)
    .style("verticalGridLineColor", StyleType::Color, 0xDFE5EA)
    .style("horizontalGridLines", StyleType::Boolean, true)
    .style("horizontalGridLineColor", StyleType::Color, 0xE9EDF0)
    .style("paddingLeft", StyleType::Number, 4)
    .style("paddingRight", StyleType::Number, 4)
    .event("headerRelease")
    .event("headerShift");

static const BuiltInStyles boldHeaders(".dataGridStyles", {{"fontWeight", "bold"}});

static Name fieldOf(const Ref<DataGridColumn>& column) {
  return column->field();
}

// --- columns ---

void DataGrid::setColumns(const Ref<List>& columns) {
  // Cleared even if the list turns out to be the same: the owner's columns are not generated anew,
  // unless there are none.
  columnsAreGenerated_ = false;
  takeColumns(columnsIn(columns));
}

void DataGrid::takeColumns(GridColumns columns) {
  if (columns == columns_) return;
  endEdit(false);
  // Old columns let go before the new ones are bound, since a column may be in both lists and
  // would otherwise end up without a grid. One that another grid has taken in the meantime keeps
  // that grid.
  for (const Ref<DataGridColumn>& old : std::exchange(columns_, std::move(columns)))
    if (old->grid() == this) old->setGrid(nullptr);
  for (const Ref<DataGridColumn>& column : columns_) column->setGrid(this);
  invalidateProperties();
  invalidateColumns();
  dispatch("columnsChanged"_n);
}

void DataGrid::generateColumns() {
  const Value row = itemAt(0);
  // A row that is no object gets a single column with an empty field, whose cells are the rows
  // themselves.
  const std::vector<Name> fields = row.isObject() ? row.object()->keys() : std::vector<Name>(1);
  // The same fields in the same order keep the present columns, and with them the widths and
  // styles set since.
  if (std::ranges::equal(fields, columns_, {}, {}, fieldOf)) return;
  GridColumns columns;
  for (const Name field : fields) columns.push_back(make<DataGridColumn>(field.text()));
  columnsAreGenerated_ = true;
  takeColumns(std::move(columns));
}

DataGridColumn* DataGrid::columnAt(int index) const {
  return index >= 0 && index < std::ssize(columns_) ? columns_[index].get() : nullptr;
}

void DataGrid::moveColumn(int from, int to) {
  if (!columnAt(from) || !columnAt(to)) return;
  GridColumns columns = columns_;
  // Of A, B, C, moving 0 to 2 leaves B, C and then puts A at 2, which gives B, C, A.
  columns.erase(columns.begin() + from);
  columns.insert(columns.begin() + to, columns_[from]);
  // Otherwise the next generateColumns() would find another order than that of the row's fields
  // and undo the move.
  columnsAreGenerated_ = false;
  takeColumns(std::move(columns));
}

void DataGrid::shiftColumn(int from, int to) {
  if (from == to || !columnAt(from) || !columnAt(to)) return;
  const Ref<DataGrid> kept = this;
  moveColumn(from, to);
  dispatchEvent(*make<HeaderShiftEvent>(from, to));
}

// The columns before it stay as they are, so that its edge follows the pointer.
void DataGrid::resizeColumn(DataGridColumn& column, double width) {
  // Columns without a width would share anew whatever this one gives or takes, so those before it
  // get their present width for good. The loop runs over a copy because each setWidth() reports
  // back to this grid.
  for (const ColumnLayout::Place& place : std::vector(layout_.places())) {
    if (place.column == &column) break;
    place.column->setWidth(place.width);
  }
  column.setWidth(std::max(width, column.minWidth()));
}

void DataGrid::invalidateColumns() {
  refreshRows();
  invalidateHeader();
}

void DataGrid::invalidateHeader() {
  headerIsStale_ = true;
  invalidateLayout();
}

void DataGrid::columnRenderersChanged(DataGridColumn*) {
  remakeCells();
}

void DataGrid::remakeCells() {
  if (header_) header_->dropCells();
  remakeRows();
  invalidateHeader();
}

std::vector<ColumnLayout::Place> DataGrid::columnsInView() const {
  return layout_.inView(horizontalScrollPosition(), rowsRect().width());
}

// --- sorting ---

DataGridColumn* DataGrid::sortedColumn() const {
  if (!sortField_) return nullptr;
  // Found by field, so that the sort outlives a replaced column. Of several columns with that
  // field the first one counts.
  const auto found = std::ranges::find(columns_, *sortField_, fieldOf);
  return found != columns_.end() && (*found)->sortable() ? found->get() : nullptr;
}

void DataGrid::releaseHeader(int index) {
  const Ref<DataGrid> kept = this;
  const Ref<DataGridColumn> column = columnAt(index);
  if (!column || !tell("headerRelease"_n, -1, index) || !column->sortable()) return;
  // The first click sorts upwards, a second on the same column downwards, a third upwards again.
  sortBy(*column, sortField_ == column->field() && !sortsDescending_);
}

void DataGrid::sortBy(const DataGridColumn& column, bool descending) {
  // Sorting moves rows, and an open edit knows its row by index.
  endEdit(true);
  sortField_ = column.field();
  sortsDescending_ = descending;
  invalidateHeader();
  const Ref<ObservableList> rows = &items();
  applySort(*rows);
}

void DataGrid::applySort(ObservableList& rows) const {
  const DataGridColumn* column = sortedColumn();
  if (!column) return;
  if (const Ref<Function> compare = column->sortCompareFunction())
    rows.setCompare([compare, descending = sortsDescending_](const Value& a, const Value& b) {
      // Descending order swaps the arguments instead of negating the result. Only the sign counts:
      // 0.4 becomes 1 rather than being cut to 0, and NaN becomes 0.
      const double order = compare->invoke(descending ? Arguments{b, a} : Arguments{a, b}).toNumber();
      return int(order > 0) - int(order < 0);
    });
  else
    rows.setSort({{.name = column->field(),
                   .descending = sortsDescending_,
                   .caseInsensitive = true,
                   .numeric = column->holdsNumbers(rows)}});
  rows.refresh();
}

void DataGrid::dataProviderChanged() {
  if (const Ref<ObservableList> rows = dataProvider().as<ObservableList>()) applySort(*rows);
  ListBase::dataProviderChanged();
}

// --- passes ---

void DataGrid::createChildren() {
  ListBase::createChildren();
  header_ = makeHeader();
  header_->setStyleName(this);
  addChrome(header_);
}

void DataGrid::setEnabled(bool enabled) {
  ListBase::setEnabled(enabled);
  if (header_) header_->gridStyleChanged({});
}

void DataGrid::styleChanged(Name name) {
  ListBase::styleChanged(name);
  if (header_) header_->gridStyleChanged(name);
}

void DataGrid::commitProperties() {
  ListBase::commitProperties();
  // Without rows there are no fields to read, so generated columns stay until there is a row
  // again.
  if ((columns_.empty() || columnsAreGenerated_) && itemCount() > 0) generateColumns();
}

void DataGrid::measure() {
  ListBase::measure();
  const Edges edges = borderMetrics();
  double width = 0;
  // A column without a width counts with usualWidth: one such and one of 150, between borders of
  // 1, ask for 252. If nothing is visible, the base class's measure stands.
  for (const Ref<DataGridColumn>& column : columns_) width += column->visible() ? column->width() : 0;
  if (width > 0) setMeasured(width + edges.left + edges.right, measuredHeight());
}

double DataGrid::headerRoom() const {
  if (!showHeaders_) return 0;
  // An unset height is NaN and fails this test; the room then follows the texts, so a text height
  // of 30 with rows of 20 gives 36.
  if (headerHeight_ >= 0) return limitedLength(headerHeight_);
  return std::max(usualRowHeight() + 2, headerTextHeight_ + 6);
}

void DataGrid::prepareLayout() {
  const std::vector<ColumnLayout::Place> before = layout_.places();
  const double width = rowsRect().width();
  layout_.arrange(columns_, lockedColumnCount_, width, horizontalScrollPolicy() != u"off");
  if (!header_) return;
  header_->showSilently(showHeaders_);
  if (!showHeaders_ || (!headerIsStale_ && before == layout_.places())) return;
  header_->forgetContent();
  const double height = header_->fit(width);
  headerIsStale_ = false;
  // A new text height changes headerRoom(), hence the size pass. An equal one asks for nothing,
  // which lets the passes come to rest.
  if (std::exchange(headerTextHeight_, height) != height) invalidateSize();
}

void DataGrid::updateDisplay(QSizeF size) {
  ListBase::updateDisplay(size);
  if (!header_) return;
  const QRectF rows = rowsRect();
  header_->move(rows.x(), rows.y() - headerRoom());
  header_->setActualSize(rows.width(), std::min(headerRoom(), size.height()));
  if (std::exchange(headerScrollPosition_, horizontalScrollPosition()) != horizontalScrollPosition())
    header_->invalidateDisplay();
}

bool DataGrid::endsLockedPart(const ColumnLayout::Place& place) const {
  // Locked places are not shifted by scrolling, so the last one's right edge equals the locked
  // width. If all columns fit, nothing passes under it.
  return place.isLocked && place.right() == layout_.lockedWidth() && layout_.width() > rowsRect().width();
}

void DataGrid::drawRowBackground(Drawing& drawing, const ListRow& row) {
  ListBase::drawRowBackground(drawing, row);
  const bool hasLines = flag("verticalGridLines"_n);
  const uint32_t lineColor = color("verticalGridLineColor"_n);
  for (const ColumnLayout::Place& place : columnsInView()) {
    // Cuts off what lies under the locked columns: with these 100 wide, a column from 60 to 140 is
    // painted from 100.
    const double left = place.isLocked ? place.left : std::max(place.left, layout_.lockedWidth());
    if (!place.column->getStyle("backgroundColor"_n).isNone())
      drawing.fillRect({left, 0, place.right() - left, row.height()},
                       place.column->color("backgroundColor"_n));
    if ((hasLines || endsLockedPart(place)) && place.right() < row.width())
      drawing.fillRect({place.right() - 1, 0, 1, row.height()}, lineColor);
  }
  if (flag("horizontalGridLines"_n))
    drawing.fillRect({0, row.height() - 1, row.width(), 1}, color("horizontalGridLineColor"_n));
}

// --- selecting and editing ---

// A finger has no keys to hold: where several rows can be selected, each tap turns one over.
void DataGrid::rowClicked(ListRow& row, PointerEvent& event) {
  if (allowMultipleSelection() && Stage::instance().isPointerAFinger()) event.modifiers.control = true;
  ListBase::rowClicked(row, event);
}

bool DataGrid::isCellEditable(int, int column) const {
  const DataGridColumn* edited = columnAt(column);
  return editable() && edited && edited->editable() && edited->visible();
}

// Its text stands where that of the cell does.
Ref<TextInput> DataGrid::makeItemEditor(int column) const {
  constexpr double border = 1;
  const Ref<TextInput> editor = ListBase::makeItemEditor(column);
  const DataGridColumn& edited = *columnAt(column);
  // The editor's border takes a pixel of its own, so a padding of 4 becomes 3. The column's
  // padding goes before the grid's.
  for (const Name side : {"paddingLeft"_n, "paddingRight"_n})
    editor->setStyle(side, std::max(0.0, edited.number(side, number(side)) - border));
  if (const Value align = edited.getStyle("textAlign"_n); !align.isNone())
    editor->setStyle("textAlign"_n, align);
  return editor;
}

QString DataGrid::textToEdit(int index, int column) const {
  return columnAt(column) ? labelOf(columnAt(column)->cellOf(itemAt(index)), {}) : QString();
}

void DataGrid::writeEdit(int index, int column, const QString& text) {
  // An unchanged text is not written back, so leaving the editor without a change leaves the row's
  // value untouched.
  if (columnAt(column) && text != textToEdit(index, column))
    writeField(index, columnAt(column)->field(), text);
}

}  // namespace sarvik
