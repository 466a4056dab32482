/*
 * Shows several histories in one grid, with the time in front and a column for each series behind
 * it. A new list, or the first reaction of the watch on it, rebuilds both columns and rows; a
 * rename changes just one header. Columns and cells find each other through the keys of getFields,
 * so both must be made from the same list. The series at index i belongs to column i + 1.
 */
#include "tables/histories/kv_history_table.h"

#include "runtime/objects/list_items.h"
#include "tables/columns/header_renderers.h"
#include "tables/histories/history_table_binder.h"

namespace sarvik {

KV_REGISTER(KvHistoryTable, DataGrid, "com.tolvane.sarvik.components")
    .element("components", "KvHistoryTable")
    .feature(DataBinder{.makeBinder = binderOf<HistoryTableBinder>(),
                        .acceptedDataType = DataType::Historic,
                        .replaceable = true,
                        .deprecated = true})
    .feature(InspectableClass{})
    .feature(MetadataContext::DataGridsContext)
    .property("dataProvider", &KvHistoryTable::dataProvider, &KvHistoryTable::setDataProvider)
    .bindingOnly()
    .everyWrite();

KvHistoryTable::KvHistoryTable()
    : series_(make<SeriesWatch>(
          SeriesWatch::Reactions{[this] { rebuild(); }, [this](int index) { renamed(index); }})) {
  setHorizontalScrollPolicy("auto");
  // Calls the base class, since setColumns of this class would mark the columns as newly given.
  DataGrid::setColumns(listOf(GridColumns{SeriesColumns::timeColumn({})}));
  addEventListener("headerShift"_n, {this, &KvHistoryTable::headerShifted});
}

QString KvHistoryTable::getSeriesHash(const SarvikValueSeries& series) {
  return series.absoluteNodeOrd() + series.name();
}

HistoryMerge::Fields KvHistoryTable::getFields(const ObservableList* series) {
  return HistoryMerge::fieldsOf(series, getSeriesHash);
}

Ref<ObservableList> KvHistoryTable::buildTableDataProvider(const ObservableList* series,
                                                           const HistoryMerge::Formatter& formatter) {
  if (!series) return nullptr;
  const HistoryMerge::Fields fields = getFields(series);
  std::vector<Value> rows = HistoryMerge::timeRows(
      fields, [](const SarvikValueSeries& each) { return each.dateFormat() == u"UTC"; });
  HistoryMerge::fillCells(rows, fields, formatter);
  return make<ObservableList>(std::move(rows));
}

void KvHistoryTable::setDataProvider(const Value& series) {
  // None clears the table, while a value of another kind than a list is ignored and leaves it as
  // it was.
  if (!series.isNone() && !series.as<ObservableList>()) return;
  series_->setList(series.as<ObservableList>());
  rebuild();
}

// A document may give its columns after the series.
void KvHistoryTable::setColumns(const Ref<List>& columns) {
  DataGrid::setColumns(columns);
  columnsAreNew_ = true;
  invalidateProperties();
}

void KvHistoryTable::commitProperties() {
  // The flag is lowered even without a list, because rebuild adjusts the columns anyway once one
  // is set.
  if (std::exchange(columnsAreNew_, false) && series_->list()) adjustColumns();
  DataGrid::commitProperties();
}

void KvHistoryTable::rebuild() {
  // Keeps the table alive to the end of the rebuild, even if a call below drops the last other
  // reference.
  const Ref<KvHistoryTable> kept = this;
  adjustColumns();
  // The base class takes the finished rows; setDataProvider of this class expects series and would
  // rebuild again.
  DataGrid::setDataProvider(buildTableDataProvider(series_->list()));
}

void KvHistoryTable::adjustColumns() {
  GridColumns columns = columnList();
  const Ref<DataGridColumn> time = columns.empty() ? SeriesColumns::timeColumn({}) : columns.front();
  time->setSortable(false);
  // The first column is taken as the time and set aside, so that the series are matched with the
  // others only.
  std::erase(columns, time);
  seriesColumns_.adjust(columns, getFields(series_->list()), KvDataGridItemRenderer::staticClass(),
                        [this](const SarvikValueSeries& series) -> SeriesColumns::Header {
                          return {createHeaderText(series), createHeaderTooltipText(series)};
                        });
  columns.insert(columns.begin(), time);
  // Through the base class again: raising columnsAreNew_ here would make each commit ask for
  // another.
  DataGrid::setColumns(listOf(columns));
}

void KvHistoryTable::renamed(int index) {
  const auto* series = sarvik::itemAt(series_->list(), index).as<SarvikValueSeries>();
  // Series 0 has column 1. An index whose column does not exist is ignored, such as 2 in a grid of
  // three columns.
  if (series && index + 1 < std::ssize(columnList()))
    columnList()[index + 1]->setHeaderText(createHeaderText(*series));
}

void KvHistoryTable::headerShifted(HeaderShiftEvent& event) {
  if (event.newIndex == 0 || event.oldIndex == 0) return moveColumn(event.newIndex, event.oldIndex);
  // Between series columns it is the series that move: a shift from column 3 to column 1 moves
  // series 2 to 0. A shift that involves the time column leaves their order alone.
  series_->move(event.oldIndex - 1, event.newIndex - 1);
}

}  // namespace sarvik
