#pragma once

#include "sheets/model/table_data.h"
#include "tables/columns/header_styling.h"
#include "toolkit/grid/kv_skined_data_grid.h"

namespace sarvik {

// Shows one sheet of a table. The row that the user selects gives its cells to those dynamic properties of
// the container that are named after columns.
class KvTableDataGrid : public WithHeaderStyling<KvSkinedDataGrid> {
  KV_OBJECT(KvTableDataGrid)
  KV_MEMBER_THEN(int, sheetId, setSheetId, sheetChosen, 0)

 public:
  KvTableDataGrid();

  KvTableData* table() const { return table_; }
  void setTable(KvTableData* table);
  bool dynamicColumn() const { return dynamicColumn_; }  // the columns follow the sheet's
  void setDynamicColumn(bool dynamic);
  void setAddColumn(bool now);
  void setColumns(const Ref<List>& columns) override;

 protected:
  void commitProperties() override;
  void dataProviderChanged() override;
  ListSelection::Successor makeSuccessor() const override;
  bool isCellEditable(int index, int column) const override;
  void writeEdit(int index, int column, const QString& text) override;

 private:
  KvTableSheet* sheet() const { return table_ ? table_->sheet(sheetId_) : nullptr; }
  void sheetChosen();
  void refresh();
  void tableChanged(TableChangeEvent& event);
  void buildColumns();
  void rowSelected();

  Ref<KvTableData> table_;
  QSet<QString> affectedProperties_;  // the fields of all columns that it had at any selection
  bool dynamicColumn_ = false;
  bool cellsAreDue_ = false;  // the rows are new, and some columns are filled a frame later
};

}  // namespace sarvik
