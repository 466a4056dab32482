#pragma once

#include "tables/histories/history_merge.h"
#include "toolkit/grid/data_grid_column.h"

namespace sarvik {

// Keeps one column for each series of a history table. While their number stays, columns keep the width and
// the header that a document or a user gave them.
class SeriesColumns {
 public:
  struct Header {
    QString text;
    QString tooltip;
  };
  using HeaderOf = std::function<Header(const SarvikValueSeries&)>;

  static Ref<DataGridColumn> timeColumn(const Value& headerRenderer);

  void adjust(GridColumns& columns, const HistoryMerge::Fields& fields, const Value& headerRenderer,
              const HeaderOf& headerOf);

 private:
  struct Shown {
    WeakRef<DataGridColumn> column;
    WeakRef<SarvikValueSeries> series;
    QString text;  // what the series was called
  };

  bool hasStaleHeader(const DataGridColumn& column, const SarvikValueSeries* series) const;

  std::vector<Shown> shown_;
};

}  // namespace sarvik
