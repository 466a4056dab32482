/*
 * Supplies the text, styles, wrapping, tips and padding of a grid's cell or header. setListData()
 * takes the column out of the list data, and the other methods read it from there; without a
 * column they fall back to the plain list renderer or give nothing. A column together with a
 * negative row index makes it a header, which changes the answer of nearly all of them.
 */
#include "toolkit/grid/data_grid_item_renderer.h"

#include "toolkit/grid/data_grid.h"

namespace sarvik {

KV_REGISTER(DataGridListData, ListData, "mx.controls.dataGridClasses")
    .property("dataField", &DataGridListData::dataField);

KV_REGISTER(DataGridItemRenderer, ListItemRenderer, "mx.controls.dataGridClasses");

QString DataGridListData::dataField() const {
  const auto* shown = dynamic_cast<DataGridColumn*>(column.get());
  return shown ? shown->dataField() : QString();
}

DataGrid* DataGridItemRenderer::grid() const {
  return dynamic_cast<DataGrid*>(list());
}

void DataGridItemRenderer::setListData(ListData* listData) {
  // Other list data, or none, clear the column, so isHeader() is false from then on.
  const auto* ofGrid = dynamic_cast<DataGridListData*>(listData);
  column_ = ofGrid ? dynamic_cast<DataGridColumn*>(ofGrid->column.get()) : nullptr;
  ListItemRenderer::setListData(listData);
}

Value DataGridItemRenderer::getStyle(Name name) const {
  // The column's header styles are asked before the grid's. One that lacks the style, or whose
  // alignment gives way to the column, passes the question on, at last to the ordinary lookup.
  if (isHeader() && list() && !isOwnStyle(name))
    for (const IStyleClient* giver : std::initializer_list<const IStyleClient*>{column_, list()})
      if (const StyleDeclaration* styles = declarationOf(giver->getStyle("headerStyleName"_n)))
        if (const Value value = styles->getStyle(name); !value.isNone() && !isAlignedByColumn(name, value))
          return value;
  return ListItemRenderer::getStyle(name);
}

bool DataGridItemRenderer::isAlignedByColumn(Name style, const Value& ofHeaders) const {
  // With "left" in both the grid and the header style, a column set to "right" wins; a header
  // style of "center" would be kept.
  return style == "textAlign"_n && !column_->getStyle(style).isNone() &&
         strictlyEqual(ofHeaders, list()->getStyle(style));
}

bool DataGridItemRenderer::wraps() const {
  if (isHeader()) return column_->headerWordWrap();
  return (column_ && column_->wordWrap()) || ListItemRenderer::wraps();
}

QString DataGridItemRenderer::dataTip(bool isCut) const {
  if (!column_ || !list()) return {};
  if (isHeader()) return isCut ? label() : QString();
  if (!column_->showDataTips() && !list()->showDataTips()) return isCut ? label() : QString();
  return list()->dataTipFunction() ? list()->itemToDataTip(data()) : column_->itemToDataTip(data());
}

Edges DataGridItemRenderer::insets() const {
  if (!column_ || !list()) return ListItemRenderer::insets();
  const auto padding = [this](Name side) { return column_->number(side, list()->number(side)); };
  const bool hasArrow = isHeader() && grid() && grid()->sortedColumn() == column_;
  // A sorted header with a right padding of 2 keeps 16 free, so its text ends before the arrow.
  return {padding("paddingLeft"_n), 0, padding("paddingRight"_n) + (hasArrow ? DataGridHeader::arrowRoom : 0),
          0};
}

void DataGridItemRenderer::updateDisplay(QSizeF size) {
  ListItemRenderer::updateDisplay(size);
  if (!isHeader()) return;
  drawing().clear();
  drawing().fillRect({QPointF(), size}, 0, 0);  // for the pointer
}

}  // namespace sarvik
