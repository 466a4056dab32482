/*
 * Finds a column's cell in a row, makes a label of it and judges whether the column holds numbers.
 * The grid is known by a weak reference. Setters report to it through changed() when content or
 * widths need a new pass, or through renderersChanged() when cells must be made anew; without a
 * grid both do nothing.
 */
#include "toolkit/grid/data_grid_column.h"

#include "core/factory.h"
#include "core/stored_unless.h"
#include "toolkit/grid/data_grid.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(DataGridColumn, Object, "mx.controls.dataGridClasses")
    .element("mx", "DataGridColumn")
    .implements<IStyleClient>()
    .property("width", &DataGridColumn::width, &DataGridColumn::setWidth)
    .property("grid", &DataGridColumn::grid)
    .member("itemRenderer")
    .type("IFactory")
    .member("headerRenderer")
    .type("IFactory")  // a document's is a factory; a class is what a widget gave to a column without one
    .with(storedUnless<DataGridColumn>([](const DataGridColumn& column) {
      return !column.headerRenderer().as<ClassFactory>();
    }))
    .member("labelFunction")
    .bindingOnly()
    .member("sortCompareFunction")
    .bindingOnly()
    .method("itemToLabel", &DataGridColumn::itemToLabel)
    .method("getStyle", &DataGridColumn::getStyle)
    .method("setStyle", &DataGridColumn::setStyle)
    .inheritedStyle("textIndent", StyleType::Number)
    .inheritedStyle("textDecoration", StyleType::Text)
    .inheritedStyle("textAlign", StyleType::Text)
    .style("paddingRight", StyleType::Number)
    .style("paddingLeft", StyleType::Number)
    .inheritedStyle("letterSpacing", StyleType::Number)
    .inheritedStyle("kerning", StyleType::Boolean)
    .style("headerStyleName", StyleType::Text)
    .inheritedStyle("fontWeight", StyleType::Text)
    .inheritedStyle("fontStyle", StyleType::Text)
    .inheritedStyle("fontSize", StyleType::Number)
    .inheritedStyle("fontSharpness", StyleType::Text)
    .inheritedStyle("fontGridFitType", StyleType::Text)
    .inheritedStyle("fontFamily", StyleType::Text)
    .inheritedStyle("fontAliasType", StyleType::Text)
    .inheritedStyle("diasbledColor", StyleType::Color)
    .inheritedStyle("color", StyleType::Color)
    .style("backgroundColor", StyleType::Color);

static QString cellText(const Value& cell) {
  return cell.isNone() ? QStringLiteral("") : cell.toText();
}

DataGridColumn::DataGridColumn(const QString& dataField) : dataField_(dataField), field_(dataField) {}

DataGrid* DataGridColumn::grid() const {
  return dynamic_cast<DataGrid*>(grid_.get());
}

void DataGridColumn::setGrid(DataGrid* grid) {
  grid_ = grid;
}

void DataGridColumn::setWidth(double width) {
  constexpr double widest = 10'000;
  const double old = this->width();
  // 12000 becomes 10000, and -5 becomes 0.
  width_ = std::clamp(width, 0.0, widest);
  changed();
  // Compares the widths in effect: giving 100 to a column that had none announces nothing, though
  // it stops sharing room, which is why changed() runs regardless.
  if (old != this->width()) announce("width"_n, old, this->width());
}

Value DataGridColumn::cellOf(const Value& row) const {
  // For plain rows, such as a list of texts, the row is the cell; an object without a field to
  // look up has none.
  if (!row.isObject()) return row;
  return field_ ? row.object()->get(field_) : Value();
}

// Files and servers deliver numbers as texts too.
bool DataGridColumn::holdsNumbers(const ObservableList& rows) const {
  constexpr int sampleSize = 100;
  bool hasNumber = false;
  for (int index = 0; index < std::min(rows.length(), sampleSize); ++index) {
    const Value cell = cellOf(rows.getItemAt(index));
    // Gaps say nothing about the type: "12", a gap and 7 count as numbers, "12" and "n/a" do not,
    // nor does a column of gaps alone. It matters for sorting, as the text "10" comes before "9".
    if (cell.isNone() || same(cell, Value(""))) continue;
    if (!cell.isNumber() && std::isnan(cell.toNumber())) return false;
    hasNumber = true;
  }
  return hasNumber;
}

QString DataGridColumn::itemToLabel(const Value& row) {
  if (const Ref<Function> label = labelFunction_) return cellText(label->invoke({row, this}));
  return cellText(cellOf(row));
}

QString DataGridColumn::itemToDataTip(const Value& row) {
  if (dataTipField_.isEmpty() || !row.isObject()) return itemToLabel(row);
  return cellText(row.object()->get(dataTipField_));
}

void DataGridColumn::setStyle(Name name, const Value& value) {
  styles_->setStyle(name, value);
  // In a grid, each call has the cells of the rows and the header remade; before setGrid() it
  // costs nothing more.
  renderersChanged();
}

void DataGridColumn::fieldChanged() {
  // cellOf() looks up field_, so it must follow dataField_ before the grid hears of the change.
  field_ = dataField_;
  changed();
}

void DataGridColumn::changed() {
  if (DataGrid* owner = grid()) owner->invalidateColumns();
}

void DataGridColumn::renderersChanged() {
  if (DataGrid* owner = grid()) owner->columnRenderersChanged(this);
}

GridColumns columnsIn(const List* list) {
  GridColumns columns;
  // No list means no columns, after which the grid makes its own from the first row.
  if (!list) return columns;
  for (const Value& item : *list)
    if (auto* column = item.as<DataGridColumn>()) columns.emplace_back(column);
  return columns;
}

StyleDeclaration* declarationOf(const Value& styleName) {
  // The name "dataGridStyles" is looked up as ".dataGridStyles", like a class selector.
  return styleName.isText() ? StyleSheet::instance().find(u'.' + styleName.toText())
                            : styleName.as<StyleDeclaration>();
}

}  // namespace sarvik
