#pragma once

#include "connectors/skyspark/zinc_record.h"
#include "core/observable_list.h"

namespace sarvik {

// The rows and columns that a sheet takes of a Zinc grid. All cells are texts. Each row has its place under
// "indexNumber" and a "dis": its own, or the display text of its record, for which a column follows "id".
struct ZincTable {
  struct Options {
    QString columnNameField;      // the tag of a column that names it in the sheet
    bool includeMetaDis = false;  // a column of refs is followed by one of their display texts
  };

  ZincTable(const SGrid& grid, const Options& options);

  Ref<ObservableList> rows;
  Ref<ObservableList> columns;
};

}  // namespace sarvik
