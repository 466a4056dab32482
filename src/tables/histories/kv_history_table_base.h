#pragma once

#include "tables/histories/page_strip.h"
#include "tables/histories/series_columns.h"
#include "tables/histories/series_watch.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/grid/data_grid.h"

namespace sarvik {

// Histories side by side, in pages: the inner grid shows so many series and so many sample times, and two
// sliders choose which. All changes of a frame cost one pass, and turning a page merges only that page.
class KvHistoryTableBase : public VBox {
  KV_OBJECT(KvHistoryTableBase)
  KV_MEMBER(int, columnsNumPages, setColumnsNumPages, 1)
  KV_MEMBER(int, rowsNumPages, setRowsNumPages, 1)
  KV_MEMBER_THEN(Ref<ObservableList>, timeline, setTimeline, pagesChanged)  // a row for each sample time

 public:
  KvHistoryTableBase();

  ObservableList* dataProvider() const { return series_->list(); }  // of SarvikValueSeries
  void setDataProvider(ObservableList* series);
  const QString& dateFormat() const { return dateFormat_; }  // goes on to the series
  void setDateFormat(const QString& format);
  bool displayLocalTime() const { return displayLocalTime_; }
  void setDisplayLocalTime(bool local);
  Ref<List> columns() const { return listOf(columns_); }  // one for each series
  void setColumns(const Value& columns);
  // One that is given brings the time column as its first.
  DataGrid* dataGrid() const { return dataGrid_; }
  void setDataGrid(DataGrid* grid);

  // --- pages ---
  int visibleNumberOfColumns() const { return visibleNumberOfColumns_; }
  void setVisibleNumberOfColumns(int count);  // 2 at least
  int visibleNumberOfRows() const { return visibleNumberOfRows_; }
  void setVisibleNumberOfRows(int count);  // 5 at least
  int columnsPageIndex() const { return columnsPageIndex_; }
  void setColumnsPageIndex(int page);
  int rowsPageIndex() const { return rowsPageIndex_; }
  void setRowsPageIndex(int page);
  Slider* hSlider() const { return &columnStrip_->slider(); }
  Slider* vSlider() const { return &rowStrip_->slider(); }
  Label* hSliderLabel() const { return &columnStrip_->caption(); }
  Label* vSliderLabel() const { return &rowStrip_->caption(); }

  // --- the merge ---
  static QString getSeriesHash(const SarvikValueSeries& series);
  DataGridColumn* getColumnByDataProvider(SarvikValueSeries* series) const;
  Ref<ObservableList> buildTimeline(const ObservableList* series) const;
  Ref<ObservableList> buildTableDataProvider(const ObservableList* series,
                                             const HistoryMerge::Formatter& formatter = {},
                                             const ObservableList* timeRows = nullptr) const;

 protected:
  void createChildren() override;
  void commitProperties() override;
  virtual Value getHeaderRendererFactory() const;
  virtual Ref<DataGridColumn> takeAsTimeColumn(DataGridColumn& column) const { return &column; }

 private:
  void dataChanged();
  void pagesChanged();
  void placeGrid();
  void mergeData();
  void countPages();
  void showPage();
  void selectTimesOf(const List& rows);
  QString columnPageText(int page) const;
  QString rowPageText(int page) const;
  void renamed(int index);
  void headerShifted(HeaderShiftEvent& event);

  Ref<SeriesWatch> series_;
  HistoryMerge::Fields fields_;  // as the last merge found them
  SeriesColumns seriesColumns_;
  GridColumns columns_;
  Ref<DataGridColumn> timeColumn_;
  Ref<DataGrid> dataGrid_;
  Ref<HBox> gridContainer_;
  Ref<PageStrip> columnStrip_, rowStrip_;
  QString dateFormat_ = QStringLiteral("local");
  int visibleNumberOfColumns_ = 10, visibleNumberOfRows_ = 1000;
  int columnsPageIndex_ = 0, rowsPageIndex_ = 0;
  bool displayLocalTime_ = true;
  bool dataAreStale_ = false;
  bool pageIsStale_ = true;
};

}  // namespace sarvik
