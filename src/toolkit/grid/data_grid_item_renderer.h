#pragma once

#include "toolkit/lists/list_item_renderer.h"

namespace sarvik {

class DataGrid;
class DataGridColumn;

// What a grid tells the renderer of a cell or a header; a header's row is -1.
class DataGridListData : public ListData {
  KV_OBJECT(DataGridListData)

 public:
  QString dataField() const;

  Ref<Object> column;
};

// The text of one cell, or of one header, whose `data` is the column. A header takes the styles that the
// "headerStyleName" of its column and of the grid hold before all others. It stands over the cells of its
// column, though, unless it was given another alignment than the grid's.
class DataGridItemRenderer : public ListItemRenderer {
  KV_OBJECT(DataGridItemRenderer)

 public:
  Value getStyle(Name name) const override;
  void setListData(ListData* listData) override;

 protected:
  bool wraps() const override;
  QString dataTip(bool isCut) const override;
  Edges insets() const override;
  void updateDisplay(QSizeF size) override;

  DataGrid* grid() const;

 private:
  bool isHeader() const { return column_ && listData()->rowIndex < 0; }
  bool isAlignedByColumn(Name style, const Value& ofHeaders) const;

  DataGridColumn* column_ = nullptr;  // the list data hold it
};

}  // namespace sarvik
