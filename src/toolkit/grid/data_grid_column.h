#pragma once

#include "core/factory.h"
#include "core/function.h"
#include "core/list_of.h"
#include "toolkit/component.h"

namespace sarvik {

class DataGrid;

// One column of a data grid: which field of the rows it shows, and how. It holds only the styles that it was
// given; its cells and its header take all others from the grid.
class DataGridColumn : public Object, public IStyleClient {
  KV_OBJECT(DataGridColumn)
  KV_MEMBER_THEN(QString, dataField, setDataField, fieldChanged)  // "0", "1", ... for rows that are lists
  KV_MEMBER_THEN(QString, headerText, setHeaderText, changed)
  KV_MEMBER_THEN(double, minWidth, setMinWidth, changed, 20)
  KV_MEMBER_THEN(bool, visible, setVisible, changed, true)
  KV_MEMBER(bool, sortable, setSortable, true)
  KV_MEMBER(bool, resizable, setResizable, true)
  KV_MEMBER(bool, draggable, setDraggable, true)
  KV_MEMBER(bool, editable, setEditable, true)
  KV_MEMBER_THEN(bool, wordWrap, setWordWrap, changed, false)
  KV_MEMBER_THEN(bool, headerWordWrap, setHeaderWordWrap, changed, false)
  KV_MEMBER(bool, showDataTips, setShowDataTips, false)
  KV_MEMBER(QString, dataTipField, setDataTipField)
  KV_MEMBER_THEN(Value, itemRenderer, setItemRenderer, renderersChanged)  // a class or a factory
  KV_MEMBER_THEN(Value, headerRenderer, setHeaderRenderer, renderersChanged)
  KV_MEMBER_THEN(Ref<Function>, labelFunction, setLabelFunction, changed)  // of a row and this column
  KV_MEMBER(Ref<Function>, sortCompareFunction, setSortCompareFunction)    // of two rows

 public:
  static constexpr double usualWidth = 100;

  explicit DataGridColumn(const QString& dataField = {});

  DataGrid* grid() const;
  void setGrid(DataGrid* grid);

  // Columns that were given no width share what the others leave of the grid's.
  double width() const { return hasWidth() ? width_ : usualWidth; }
  void setWidth(double width);
  bool hasWidth() const { return !std::isnan(width_); }

  Name field() const { return field_; }
  QString title() const { return headerText_.isEmpty() ? dataField_ : headerText_; }
  Value cellOf(const Value& row) const;
  bool holdsNumbers(const ObservableList& rows) const;  // and nothing else
  QString itemToLabel(const Value& row);
  QString itemToDataTip(const Value& row);

  Value getStyle(Name name) const override { return styles_->getStyle(name); }
  void setStyle(Name name, const Value& value) override;
  void clearStyle(Name name) override { setStyle(name, {}); }
  Value styleName() const override { return {}; }
  void setStyleName(const Value&) override {}

 protected:
  void changed();
  void renderersChanged();

 private:
  void fieldChanged();

  WeakRef<Object> grid_;
  Ref<StyleDeclaration> styles_ = make<StyleDeclaration>();
  Name field_;
  double width_ = unset;
};

using GridColumns = std::vector<Ref<DataGridColumn>>;

GridColumns columnsIn(const List* list);  // what is no column is left out

// The declaration that a style such as "headerStyleName" holds or names; none for anything else.
StyleDeclaration* declarationOf(const Value& styleName);

}  // namespace sarvik
