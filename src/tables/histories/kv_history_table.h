#pragma once

#include "tables/histories/series_columns.h"
#include "tables/histories/series_watch.h"
#include "toolkit/grid/data_grid.h"

namespace sarvik {

// Histories side by side, all in one grid: a row for each sample time, a column for each series.
// `dataProvider` is written as the list of series, and reads as the rows.
class KvHistoryTable : public DataGrid {
  KV_OBJECT(KvHistoryTable)

 public:
  KvHistoryTable();

  // The rows; none without a list. getFields() says under which key each series has its cells.
  static Ref<ObservableList> buildTableDataProvider(const ObservableList* series,
                                                    const HistoryMerge::Formatter& formatter = {});
  static HistoryMerge::Fields getFields(const ObservableList* series);
  static QString getSeriesHash(const SarvikValueSeries& series);

  void setDataProvider(const Value& series) override;
  void setColumns(const Ref<List>& columns) override;

 protected:
  void commitProperties() override;
  int successorOf(const Value& row, int) const override {
    return HistoryMerge::indexOfSameTime(row, items());
  }
  virtual QString createHeaderText(const SarvikValueSeries& series) const { return series.displayName(); }
  virtual QString createHeaderTooltipText(const SarvikValueSeries& series) const { return series.path(); }

 private:
  void rebuild();
  void adjustColumns();
  void renamed(int index);
  void headerShifted(HeaderShiftEvent& event);

  Ref<SeriesWatch> series_;
  SeriesColumns seriesColumns_;
  bool columnsAreNew_ = false;
};

}  // namespace sarvik
