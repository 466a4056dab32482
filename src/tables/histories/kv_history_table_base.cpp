/*
 * Merges the samples of several series into rows by time and shows one page of rows and columns at
 * a time. Setters mark the data or the page as stale and ask for a property pass.
 * commitProperties() then merges fields, columns and timeline if the data are stale, counts the
 * pages and fills the grid, in that order, with cells for the visible page alone. After a merge,
 * columns_ and fields_ pair up by index, and paging relies on that.
 */
#include "tables/histories/kv_history_table_base.h"

#include "runtime/objects/list_items.h"
#include "tables/columns/header_renderers.h"

namespace sarvik {

using PagedTable = KvHistoryTableBase;

// The page counts are read-only because countPages() derives them, and the timeline is transient
// because mergeData() builds it again from the series.
KV_REGISTER(KvHistoryTableBase, VBox, "com.tolvane.sarvik.components")
    .member("columnsNumPages")
    .readOnly()
    .member("rowsNumPages")
    .readOnly()
    .member("timeline")
    .transient()
    .property("dataProvider", &PagedTable::dataProvider, &PagedTable::setDataProvider)
    .property("dateFormat", &PagedTable::dateFormat, &PagedTable::setDateFormat)
    .property("displayLocalTime", &PagedTable::displayLocalTime, &PagedTable::setDisplayLocalTime)
    .property("visibleNumberOfColumns", &PagedTable::visibleNumberOfColumns,
              &PagedTable::setVisibleNumberOfColumns)
    .property("visibleNumberOfRows", &PagedTable::visibleNumberOfRows, &PagedTable::setVisibleNumberOfRows)
    .property("columnsPageIndex", &PagedTable::columnsPageIndex, &PagedTable::setColumnsPageIndex)
    .property("rowsPageIndex", &PagedTable::rowsPageIndex, &PagedTable::setRowsPageIndex)
    .property("columns", &PagedTable::columns, &PagedTable::setColumns)
    .property("dataGrid", &PagedTable::dataGrid, &PagedTable::setDataGrid)
    .property("hSlider", &PagedTable::hSlider)
    .property("vSlider", &PagedTable::vSlider)
    .property("hSliderLabel", &PagedTable::hSliderLabel)
    .property("vSliderLabel", &PagedTable::vSliderLabel)
    .method("getColumnByDataProvider", &PagedTable::getColumnByDataProvider)
    .style("verticalGap", StyleType::Number, 0);

namespace {

// Rounds up: 2500 samples at 1000 a page give 3499 / 1000 = 3 pages, and no samples give 0. The
// page size must not be 0, which the setters ensure by refusing small counts.
int pagesFor(size_t count, int pageSize) {
  return int((count + pageSize - 1) / pageSize);
}

// What stands on a page; nothing on one beyond the end.
template <class T>
std::span<const T> pageOf(const std::vector<T>& all, int page, int pageSize) {
  // The start is capped at the size because subspan() must not begin beyond the end. With 2500
  // items at 1000 a page, page 2 starts at 2000 and holds 500, while page 3 starts at 2500 and is
  // empty.
  const size_t first = std::min(all.size(), size_t(std::max(page, 0)) * pageSize);
  return std::span(all).subspan(first, std::min<size_t>(pageSize, all.size() - first));
}

}  // namespace

KvHistoryTableBase::KvHistoryTableBase()
    : series_(make<SeriesWatch>(
          SeriesWatch::Reactions{[this] { dataChanged(); }, [this](int index) { renamed(index); }})),
      columnStrip_(make<PageStrip>(RuleDirection::Horizontal, *this,
                                   PageStrip::Pages{[this](int page) { return columnPageText(page); },
                                                    [this](int page) { setColumnsPageIndex(page); }})),
      rowStrip_(make<PageStrip>(RuleDirection::Vertical, *this,
                                PageStrip::Pages{[this](int page) { return rowPageText(page); },
                                                 [this](int page) { setRowsPageIndex(page); }})) {
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
}

// --- settings ---

void KvHistoryTableBase::dataChanged() {
  // One flag is enough here, since mergeData() marks the page as stale too.
  dataAreStale_ = true;
  invalidateProperties();
}

void KvHistoryTableBase::pagesChanged() {
  pageIsStale_ = true;
  invalidateProperties();
}

void KvHistoryTableBase::setDataProvider(ObservableList* series) {
  // Holds a reference to the old list, so that it can still be announced after the watch has let
  // go of it.
  const Ref<ObservableList> old = dataProvider();
  if (old == series) return;
  series_->setList(series);
  dataChanged();
  announce("dataProvider"_n, old, series);
}

void KvHistoryTableBase::setDateFormat(const QString& format) {
  assign(dateFormat_, format, "dateFormat"_n, [this] {
    // Only the exact text "UTC" switches local time off; every other format switches it on.
    setDisplayLocalTime(dateFormat_ != u"UTC");
    for (const Value& item : itemsOf(dataProvider()))
      if (auto* series = item.as<SarvikValueSeries>()) series->setDateFormat(dateFormat_);
  });
}

void KvHistoryTableBase::setDisplayLocalTime(bool local) {
  assign(displayLocalTime_, local, "displayLocalTime"_n);
  // The choice of zone goes into the rows when the timeline is built, so a new page alone would
  // not show it.
  dataChanged();
}

void KvHistoryTableBase::setColumns(const Value& columns) {
  columns_ = columnsIn(make<List>(itemsOf(columns.object())));
  // Without data the columns just wait. The first merge keeps their widths and headers if there
  // are as many of them as series.
  if (dataProvider()) dataChanged();
}

void KvHistoryTableBase::setVisibleNumberOfColumns(int count) {
  if (count > 1)
    assign(visibleNumberOfColumns_, count, "visibleNumberOfColumns"_n, [this] { pagesChanged(); });
}

void KvHistoryTableBase::setVisibleNumberOfRows(int count) {
  if (count > 4) assign(visibleNumberOfRows_, count, "visibleNumberOfRows"_n, [this] { pagesChanged(); });
}

void KvHistoryTableBase::setColumnsPageIndex(int page) {
  // A negative page becomes 0 here, whereas setRowsPageIndex() ignores it.
  assign(columnsPageIndex_, std::max(page, 0), "columnsPageIndex"_n, [this] {
    if (dataGrid_) dataGrid_->setHorizontalScrollPosition(0);
    pagesChanged();
  });
}

void KvHistoryTableBase::setRowsPageIndex(int page) {
  if (page < 0) return;
  assign(rowsPageIndex_, page, "rowsPageIndex"_n, [this] {
    if (!dataGrid_) return;
    dataGrid_->setVerticalScrollPosition(0);
    // Without this, showPage() would try to carry the selection of the old page over to the new
    // one.
    dataGrid_->setSelectedIndex(-1);
  });
  pagesChanged();
}

// --- children ---

Value KvHistoryTableBase::getHeaderRendererFactory() const {
  return KvDataGridItemRenderer::staticClass();
}

void KvHistoryTableBase::createChildren() {
  VBox::createChildren();
  gridContainer_ = add(make<HBox>());
  gridContainer_->setPercentWidth(100);
  gridContainer_->setPercentHeight(100);
  gridContainer_->setMinWidth(0);
  gridContainer_->setMinHeight(0);
  gridContainer_->setHorizontalScrollPolicy("off");
  gridContainer_->setVerticalScrollPolicy("off");
  gridContainer_->setStyle("horizontalGap"_n, 0);
  // The row strip goes in before placeGrid() adds the grid, which puts it first in the box. A grid
  // set later is also added at the end, so this order holds.
  gridContainer_->addChild(rowStrip_);
  addChild(columnStrip_);
  placeGrid();
}

void KvHistoryTableBase::setDataGrid(DataGrid* grid) {
  if (grid && !canHold(*grid)) return;
  // The capture takes the old grid before assign() stores the new one. Before createChildren() has
  // run there is no container, so the new grid is only stored and gets placed later.
  assign(dataGrid_, grid, "dataGrid"_n, [this, old = dataGrid_] {
    if (old) old->removeEventListener("headerShift"_n, {this, &KvHistoryTableBase::headerShifted});
    if (!gridContainer_) return;
    gridContainer_->removeChild(old);
    placeGrid();
  });
}

void KvHistoryTableBase::placeGrid() {
  if (!dataGrid_) dataGrid_ = make<DataGrid>();
  const GridColumns& given = dataGrid_->columnList();
  // The first column of a given grid becomes the time column, and showPage() replaces the others.
  // A grid without columns gets the default one. Subclasses may swap the column in
  // takeAsTimeColumn(), so use timeColumn_ from here on and not the one passed in.
  timeColumn_ = takeAsTimeColumn(*(given.empty() ? SeriesColumns::timeColumn({}) : given.front()));
  timeColumn_->setSortable(false);
  dataGrid_->setShowsDerivedRows(true);
  dataGrid_->setPercentWidth(100);
  dataGrid_->setPercentHeight(100);
  dataGrid_->setHorizontalScrollPolicy("auto");
  dataGrid_->addEventListener("headerShift"_n, {this, &KvHistoryTableBase::headerShifted});
  gridContainer_->addChild(dataGrid_);
  // A new grid needs only its page filled; the merged fields, columns and timeline stay valid.
  pagesChanged();
}

// --- the merge ---

QString KvHistoryTableBase::getSeriesHash(const SarvikValueSeries& series) {
  return QString(series.absoluteNodeOrd() + series.name()).replace(u'.', u'_');
}

DataGridColumn* KvHistoryTableBase::getColumnByDataProvider(SarvikValueSeries* series) const {
  if (!series) return nullptr;
  Name key = getSeriesHash(*series);
  // The key from the last merge wins over a fresh hash. A name that arrived since then changes the
  // hash, while the column still bears the old key until the next merge.
  for (const HistoryMerge::Field& field : fields_)
    if (field.series == series) key = field.key;
  const auto found =
      std::ranges::find_if(columns_, [key](const auto& column) { return column->field() == key; });
  return found == columns_.end() ? nullptr : found->get();
}

Ref<ObservableList> KvHistoryTableBase::buildTimeline(const ObservableList* series) const {
  if (!series) return nullptr;
  return make<ObservableList>(HistoryMerge::timeRows(HistoryMerge::fieldsOf(series, getSeriesHash),
                                                     [this](const auto&) { return !displayLocalTime_; }));
}

Ref<ObservableList> KvHistoryTableBase::buildTableDataProvider(const ObservableList* series,
                                                               const HistoryMerge::Formatter& formatter,
                                                               const ObservableList* timeRows) const {
  if (!series) return nullptr;
  // Unlike showPage(), this fills the cells of every series in all rows, and it leaves the grid
  // and its pages alone.
  std::vector<Value> rows = timeRows ? timeRows->toArray() : buildTimeline(series)->toArray();
  HistoryMerge::fillCells(rows, HistoryMerge::fieldsOf(series, getSeriesHash), formatter);
  return make<ObservableList>(std::move(rows));
}

// --- the pass ---

void KvHistoryTableBase::commitProperties() {
  VBox::commitProperties();
  // Until the children exist, the stale flags stay set, so a later pass does the work.
  if (!gridContainer_) return;
  // The flag is cleared before the merge, so a change reported during it is not lost.
  if (std::exchange(dataAreStale_, false)) mergeData();
  if (!pageIsStale_) return;
  countPages();
  // Cleared only after countPages(), because setting a page index back to 0 there marks the page
  // as stale again. The page shown next already uses the corrected index.
  pageIsStale_ = false;
  showPage();
}

void KvHistoryTableBase::mergeData() {
  fields_ = HistoryMerge::fieldsOf(dataProvider(), getSeriesHash);
  // Makes columns_ as long as fields_, so that the same page cut from both names the same series.
  seriesColumns_.adjust(columns_, fields_, getHeaderRendererFactory(), [](const SarvikValueSeries& series) {
    return SeriesColumns::Header{series.displayName(), series.path()};
  });
  setTimeline(buildTimeline(dataProvider()));
  pageIsStale_ = true;
}

void KvHistoryTableBase::countPages() {
  // There is at least one page of columns, even without series. If 25 series at 10 a page shrink
  // to 15, the count falls from 3 to 2, and a page index of 2 goes back to 0.
  setColumnsNumPages(std::max(1, pagesFor(fields_.size(), visibleNumberOfColumns_)));
  if (columnsPageIndex_ >= columnsNumPages_) setColumnsPageIndex(0);
  setRowsNumPages(timeline_ ? pagesFor(timeline_->source()->size(), visibleNumberOfRows_) : 1);
  // An empty timeline has 0 pages, so index 0 would already count as beyond the end. The first
  // test keeps the setter from being called for it.
  if (rowsPageIndex_ > 0 && rowsPageIndex_ >= rowsNumPages_) setRowsPageIndex(0);
}

void KvHistoryTableBase::showPage() {
  const Ref<DataGrid> grid = dataGrid_;
  // The time column leads every page, so a series column stands one place further right in the
  // grid than on its page; headerShifted() reckons with that.
  GridColumns shown{timeColumn_};
  if (dataProvider())
    std::ranges::copy(pageOf(columns_, columnsPageIndex_, visibleNumberOfColumns_),
                      std::back_inserter(shown));
  grid->setColumns(listOf(shown));

  Ref<ObservableList> rows;
  if (timeline_) {
    const auto times = pageOf(timeline_->source()->items(), rowsPageIndex_, visibleNumberOfRows_);
    rows = make<ObservableList>(std::vector(times.begin(), times.end()));
    // Only the fields of the visible column page are merged into only the visible rows, so the
    // cost follows the page size and not the whole history.
    HistoryMerge::fillCells(rows->source()->items(),
                            pageOf(fields_, columnsPageIndex_, visibleNumberOfColumns_));
  }
  // The selection is read before the rows are replaced and set again afterwards, because its rows
  // must be looked up by time in the new list.
  const Ref<List> selected = grid->selectedItems();
  grid->setDataProvider(rows);
  selectTimesOf(*selected);
  columnStrip_->show(columnsPageIndex_, columnsNumPages_, columnPageText(columnsPageIndex_));
  rowStrip_->show(rowsPageIndex_, rowsNumPages_, rowPageText(rowsPageIndex_));
}

// New samples may have moved their rows.
void KvHistoryTableBase::selectTimesOf(const List& rows) {
  if (rows.size() == 0) return;
  const auto indices = make<List>();
  for (const Value& row : rows) indices->add(HistoryMerge::indexOfSameTime(row, dataGrid_->items()));
  dataGrid_->setSelectedIndices(indices);
}

QString KvHistoryTableBase::columnPageText(int page) const {
  // Page 2 of 25 series at 10 a page has 20 before it and reads "Columns (21-25)". The product is
  // 64 bits wide, so a large index does not overflow.
  const qint64 before = qint64(page) * visibleNumberOfColumns_;
  return QStringLiteral("Columns (%1-%2)")
      .arg(before + 1)
      .arg(std::min<qint64>(fields_.size(), before + visibleNumberOfColumns_));
}

QString KvHistoryTableBase::rowPageText(int page) const {
  if (!timeline_) return "";
  // Reads the timeline and not the grid, because the slider also asks for the text of pages that
  // are not on show.
  const auto rows = pageOf(timeline_->source()->items(), page, visibleNumberOfRows_);
  if (rows.empty()) return "";
  return labelOf(rows.front(), "formattedTimestamp") + " - " + labelOf(rows.back(), "formattedTimestamp");
}

// --- changes ---

void KvHistoryTableBase::renamed(int index) {
  const auto* series = itemAt(dataProvider(), index).as<SarvikValueSeries>();
  // The list may already be longer than columns_ when no merge has run since a series was added.
  if (series && index < std::ssize(columns_)) columns_[index]->setHeaderText(series->displayName());
}

void KvHistoryTableBase::headerShifted(HeaderShiftEvent& event) {
  if (event.newIndex == 0 || event.oldIndex == 0)
    return dataGrid_->moveColumn(event.newIndex, event.oldIndex);
  // Turns grid places into places in columns_, less one for the time column. On page 1 with 10
  // columns the offset is 9, so a move from 3 to 5 in the grid is one from 12 to 14 here.
  const qint64 offset = qint64(columnsPageIndex_) * visibleNumberOfColumns_ - 1;
  const qint64 from = offset + event.oldIndex, to = offset + event.newIndex;
  if (std::min(from, to) < 0 || std::max(from, to) >= std::ssize(columns_)) return;
  const Ref<DataGridColumn> column = columns_[from];
  columns_.erase(columns_.begin() + from);
  columns_.insert(columns_.begin() + to, column);
  // The series must make the same move as its column. The list change asks for a merge, which then
  // finds as many columns as series and so keeps their widths.
  series_->move(int(from), int(to));
}

}  // namespace sarvik
