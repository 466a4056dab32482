/*
 * Shows the rows of one sheet under columns that were given or are built from the sheet. A new
 * table or sheet id arrives in sheetChosen() and a change within the table in tableChanged(); both
 * go through refresh(), which hands the sheet's rows to the grid. A selected row is copied into
 * the container's dynamic properties, and typed text is checked before the base grid writes it.
 */
#include "tables/grids/kv_table_data_grid.h"

#include "connectors/notices.h"
#include "core/listening.h"
#include "dashboard/contracts/idynamic_property.h"
#include "dashboard/contracts/imodel_container.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/walks/parent_search.h"
#include "inspector/facade/property_inspector_manager.h"
#include "runtime/application_mode.h"
#include "runtime/objects/list_items.h"
#include "sheets/model/table_sheet.h"
#include "tables/columns/tooltip_data_grid_column.h"
#include "tables/grids/rows_by_cells.h"

namespace sarvik {

// "addColumn" is a command in the form of a property: it reads as false, and writing true adds one
// column.
KV_REGISTER(KvTableDataGrid, KvSkinedDataGrid, "com.tolvane.sarvik.components")
    .element("components", "KvTableDataGrid")
    .feature(DataBinder{})
    .feature(InspectableClass{})
    .feature(MetadataContext::DataGridsContext)
    .property("table", &KvTableDataGrid::table, &KvTableDataGrid::setTable)
    .property("dynamicColumn", &KvTableDataGrid::dynamicColumn, &KvTableDataGrid::setDynamicColumn)
    .property(
        "addColumn", [](const KvTableDataGrid&) { return false; }, &KvTableDataGrid::setAddColumn)
    .bindingOnly()
    .include(addHeaderStyling);

KvTableDataGrid::KvTableDataGrid() {
  setHorizontalScrollPolicy("auto");
  setShowsDerivedRows(true);
  // The high priority lets this run before ordinary listeners of "change", which then find the
  // dynamic properties filled.
  addEventListener("change"_n, {this, &KvTableDataGrid::rowSelected}, false, 9999);
}

void KvTableDataGrid::setTable(KvTableData* table) {
  // The listeners move first, while table_ still names the old table.
  moveListeners(table_, table, {{TableChangeEvent::CHANGED, {this, &KvTableDataGrid::tableChanged}}});
  assign(table_, table, "table"_n, [this] { sheetChosen(); });
}

void KvTableDataGrid::setDynamicColumn(bool dynamic) {
  assign(dynamicColumn_, dynamic, "dynamicColumn"_n);
  // Switching it off leaves the present columns as they are.
  if (dynamic) buildColumns();
}

void KvTableDataGrid::setAddColumn(bool now) {
  if (!now) return;
  const Ref<List> all = columns();
  all->add(make<TooltipDataGridColumn>());
  setColumns(all);
  IPropertyInspector& inspector = PropertyInspectorManager::propertyInspector();
  inspector.setData(inspector.initialData());
}

void KvTableDataGrid::setColumns(const Ref<List>& columns) {
  // A renderer that a column brings is kept; the others get the one that draws tips and column
  // colours.
  for (const Ref<DataGridColumn>& column : columnsIn(columns))
    if (column->headerRenderer().isNone()) column->setHeaderRenderer(getHeaderRendererFactory());
  KvSkinedDataGrid::setColumns(columns);
}

void KvTableDataGrid::sheetChosen() {
  refresh();
  // The first column decides. Columns from an earlier buildColumns() count as its own too, so
  // without dynamicColumn they stay when another sheet is chosen.
  const bool hasOwnColumns =
      !columnList().empty() && columnList()[0]->isA(TooltipDataGridColumn::staticClass());
  if (dynamicColumn_ || !hasOwnColumns) buildColumns();
}

void KvTableDataGrid::refresh() {
  const Ref<KvTableSheet> shown = sheet();
  setDataProvider(shown ? shown->rows() : nullptr);
  // Numbers of columns are compared, not names: going from 3 to 4 rebuilds them, while an equal
  // number keeps the column objects with their widths.
  if (shown && dynamicColumn_ && std::ssize(columnList()) != shown->columns()->length()) buildColumns();
}

void KvTableDataGrid::dataProviderChanged() {
  cellsAreDue_ = true;
  KvSkinedDataGrid::dataProviderChanged();
}

// Joined cells, and those of formulas over them. Cells that go by the position would change with every sort.
static bool comesAfterTheRows(const KvTableColumn* column, const KvTableSheet& sheet) {
  int joined = 0;
  for (const Ref<KvTableColumn>& each : sheet.computedColumns()) {
    if (each->type() != KvTableColumn::Type::Binding) continue;
    // One binding without a join settles it for the whole sheet. With a joined binding and a
    // formula column, sorting by either counts; add a binding without a join and neither does.
    if (!each->useJoin()) return false;
    ++joined;
  }
  return joined > 0 && column && column->isComputed();
}

void KvTableDataGrid::tableChanged(TableChangeEvent& event) {
  const bool isShown = event.sheetid() == sheetId();
  // This is read before refresh(), which may set a new provider and so raise the flag again for a
  // later event. Events of other sheets leave the flag alone.
  const bool hasNewCells = isShown && (std::exchange(cellsAreDue_, false) ||
                                       event.changeType() == TableChangeEvent::CHANGED_COLUMNS);
  refresh();
  const Ref<DataGridColumn> sorted = sortedColumn();
  // While a cell is being edited nothing is sorted, as the row would move away under the editor.
  if (!hasNewCells || !sorted || !sheet() || itemEditor()) return;
  if (comesAfterTheRows(sheet()->getColumn(sorted->dataField()), *sheet()))
    sortBy(*sorted, sortsDescending());
}

void KvTableDataGrid::buildColumns() {
  auto built = make<List>();
  if (sheet())
    for (const Ref<KvTableColumn>& source : sheet()->allColumns()) {
      // The column carries the source's name as its field, because sheet()->getColumn() is later
      // asked by that field; dis() is just the heading.
      auto column = make<TooltipDataGridColumn>(source->name());
      column->setHeaderText(source->dis());
      built->add(column);
    }
  setColumns(built);
}

void KvTableDataGrid::commitProperties() {
  KvSkinedDataGrid::commitProperties();
  commitHeaderStyling(*this, *this);
}

// A refill has put a row where one begins like it, as names stand before values.
ListSelection::Successor KvTableDataGrid::makeSuccessor() const {
  GridColumns columns = columnList();
  // A row number tells where a row stands and not what it holds, so after a sort it would speak
  // for the wrong row.
  std::erase_if(columns, [](const Ref<DataGridColumn>& column) { return column->field() == "row"_n; });
  // The function shares one RowsByCells among its copies, so asking for several rows builds it
  // once.
  return [rows = std::make_shared<RowsByCells>(std::move(columns), items().toArray())](
             const Value& row, int oldIndex) { return rows->mostAlike(row, oldIndex); };
}

// Row numbers and computed cells are not the user's.
bool KvTableDataGrid::isCellEditable(int index, int column) const {
  if (!KvSkinedDataGrid::isCellEditable(index, column)) return false;
  const KvTableColumn* source = sheet() ? sheet()->getColumn(columnList()[column]->dataField()) : nullptr;
  // A column that the sheet does not know has no source, and the base class's yes stands.
  return !source || !source->readOnly();
}

// Formulas and charts would count "0,5" as 5 and "abc" as 0. An emptied cell takes any text.
void KvTableDataGrid::writeEdit(int index, int column, const QString& text) {
  const bool isNumber = text.trimmed().isEmpty() || std::isfinite(Value(text).toNumber());
  // In a column of numbers, "abc" typed over 21.5 is refused and the cell keeps 21.5; typed into
  // an empty cell it is written.
  if (isNumber || textToEdit(index, column).isEmpty() || !columnList()[column]->holdsNumbers(items()))
    return KvSkinedDataGrid::writeEdit(index, column, text);
  Notices::instance().notify(QStringLiteral("Enter a number, such as 21.5."),
                             QStringLiteral("\"%1\" was not taken").arg(text), Notices::Kind::Warning);
}

void KvTableDataGrid::rowSelected() {
  const GridColumns shown = columnList();
  // Fields are gathered even in edit mode and never dropped, so a property named after a column
  // that has since gone is still emptied below.
  for (const Ref<DataGridColumn>& column : shown) affectedProperties_.insert(column->dataField());
  const auto* container = findParentOfType<IModelContainer>(this);
  if (!container || isEditMode()) return;
  const Value row = selectedItem();
  for (const Value& item : itemsOf(container->dynamicProperties())) {
    auto* property = item.as<IDynamicProperty>();
    if (!property || !affectedProperties_.contains(property->name())) continue;
    // Emptied first, so it stays null when no row is selected or its column is no longer shown.
    // With columns "a" and "b", a row whose "a" is 5 sets the property "a" to null and then to 5,
    // and a property "c" is not touched.
    property->setValue(nullptr);
    for (const Ref<DataGridColumn>& column : shown)
      if (!row.isNone() && column->dataField() == property->name()) property->setValue(column->cellOf(row));
  }
}

}  // namespace sarvik
