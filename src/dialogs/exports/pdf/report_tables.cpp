/*
 * Turns point lists and history tables into PDF tables of three columns, read from their data
 * rather than from what is on screen. Both public functions recognize the same widgets, so a null
 * table for a widget reported as one means that it has no data.
 */
#include "dialogs/exports/pdf/report_tables.h"

#include "live/values/value.h"
#include "runtime/objects/list_items.h"
#include "tables/grids/kv_value_list.h"
#include "tables/histories/kv_history_table.h"
#include "tables/histories/kv_history_table2.h"

namespace sarvik {

namespace {

std::shared_ptr<PdfTable> tableOfPoints(const KvValueList& list, double width) {
  if (!list.rawData()) return nullptr;
  auto table = std::make_shared<PdfTable>(QStringList{"Name", "Property", "Value"}, width);
  for (const Value& item : itemsOf(list.rawData())) {
    const auto* group = item.as<SarvikValueCollection>();
    if (!group) continue;
    QString name = group->groupName();
    for (const Value& member : group->toArray())
      if (const auto* value = member.as<SarvikValue>())
        table->addRow({std::exchange(name, {}), value->formatedName(), value->formatedValue()});
  }
  return table;
}

std::shared_ptr<PdfTable> tableOfHistories(const DataGrid& grid, double width) {
  // These columns are left out because each record's time has a column of its own.
  static const QStringList timeFields{"timestamp", "timestampNumeric", "formattedTimestamp"};
  std::vector<std::pair<Name, QString>> fields;
  for (const Ref<DataGridColumn>& column : grid.columnList())
    if (!timeFields.contains(column->dataField()))
      fields.emplace_back(column->dataField(), column->headerText());

  auto table = std::make_shared<PdfTable>(QStringList{"Date Time", "Property", "Value"}, width);
  for (int index = 0; index < grid.itemCount(); ++index) {
    const Ref<Record> record = grid.itemAt(index).as<Record>();
    if (!record) continue;
    QString time = fromValue<QString>(record->get("formattedTimestamp"_n));
    // One row for each cell that has a value: a record with three fields, one of them none, gives
    // two rows, the first with the time.
    for (const auto& [field, header] : fields)
      if (const Value cell = record->get(field); !cell.isNone())
        table->addRow({std::exchange(time, {}), header, cell.toText()});
  }
  // Without rows there is no table, and planTab leaves the tab out. A point list with data but no
  // values still gets its page.
  return table->rowCount() > 0 ? table : nullptr;
}

const DataGrid* gridOfHistories(const Node& widget) {
  const auto* paged = dynamic_cast<const KvHistoryTable2*>(&widget);
  return paged ? paged->dataGrid() : dynamic_cast<const KvHistoryTable*>(&widget);
}

}  // namespace

bool isReportedAsTable(const Node& widget) {
  return dynamic_cast<const KvValueList*>(&widget) || gridOfHistories(widget);
}

std::shared_ptr<PdfTable> reportTableOf(const Node& widget, double width) {
  if (const auto* list = dynamic_cast<const KvValueList*>(&widget)) return tableOfPoints(*list, width);
  const DataGrid* grid = gridOfHistories(widget);
  return grid ? tableOfHistories(*grid, width) : nullptr;
}

}  // namespace sarvik
