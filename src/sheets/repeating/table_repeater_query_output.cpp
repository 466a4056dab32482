/*
 * Lets repeated items edit the sheet whose rows they were copied from. An edit leaves the copy
 * alone: editablePosition() turns the item into the present position of its row, or -1, and the
 * calling method then changes the sheet itself. Adding, editing, moving and removing through an
 * item all depend on editable(), so they do nothing while protecting, without a sheet, or when the
 * sheet or its parent is read-only.
 */
#include "sheets/repeating/table_repeater_query_output.h"

#include "core/class_info.h"
#include "sheets/model/table_data.h"

namespace sarvik {

KV_INTERFACE(IEditableRepeaterData, "com.tolvane.sarvik.datatypes");
KV_INTERFACE(ISpecialRepeaterChildData, "com.tolvane.sarvik.datatypes");

// The cast picks the remove() that takes an item, since the list's own overloads are visible in
// the class too.
KV_REGISTER(TableRepeaterQueryOutput, ObservableList, "com.tolvane.sarvik.datatypes")
    .implements<IEditableRepeaterData>()
    .property("editable", &TableRepeaterQueryOutput::editable)
    .method("getColumns", &TableRepeaterQueryOutput::getColumns)
    .method("add", &TableRepeaterQueryOutput::add)
    .method("edit", &TableRepeaterQueryOutput::edit)
    .method("moveUp", &TableRepeaterQueryOutput::moveUp)
    .method("moveDown", &TableRepeaterQueryOutput::moveDown)
    .method("remove",
            static_cast<void (TableRepeaterQueryOutput::*)(Object*)>(&TableRepeaterQueryOutput::remove));

RowCopy::RowCopy(Object* row, const std::vector<Name>& columns) : row_(row) {
  for (Name column : columns) {
    const Value cell = row ? row->get(column) : Value();
    members()[column] = cell.isNone() ? Value("") : cell;
  }
}

TableRepeaterQueryOutput::TableRepeaterQueryOutput(std::vector<Value> copies, KvTableSheet* sheet)
    : ObservableList(std::move(copies)), sheet_(sheet) {}

Ref<List> TableRepeaterQueryOutput::getColumns() const {
  const auto names = make<List>();
  if (sheet_)
    for (Name name : sheet_->columnNames()) names->add(name.text());
  return names;
}

bool TableRepeaterQueryOutput::editable() const {
  return !protecting_ && sheet_ && !sheet_->readOnly() && sheet_->parent() && !sheet_->parent()->readOnly();
}

// A RowCopy is found by its row, not by its old position: copied from position 2, it gives 1 once
// row 0 has been removed. Another item is taken at its word for "row", provided that this lies
// within the present length.
int TableRepeaterQueryOutput::editablePosition(const Object* item) const {
  if (!editable() || !item || !item->hasMember("row"_n)) return -1;
  if (auto* copy = dynamic_cast<const RowCopy*>(item)) return sheet_->rows()->getItemIndex(copy->row());
  const int position = item->get("row"_n).toInt();
  return position >= 0 && position < sheet_->rows()->length() ? position : -1;
}

void TableRepeaterQueryOutput::add() {
  if (editable()) sheet_->rows()->addItem(make<Record>());
}

void TableRepeaterQueryOutput::edit(Object* item, Name field, const Value& value) {
  // "row" holds a position and is no cell of the sheet, so it can't be edited.
  if (const int position = editablePosition(item); position >= 0 && field != "row"_n)
    sheet_->setCell(position, field, value);
}

void TableRepeaterQueryOutput::move(Object* item, int by) {
  const int from = editablePosition(item), to = from + by;
  if (from < 0 || to < 0 || to >= sheet_->rows()->length()) return;
  const Ref<ObservableList> rows = sheet_->rows();
  // The target needs no correction for the removal: moving b down in a, b, c first leaves a, c,
  // and b then goes in at 2.
  rows->addItemAt(rows->removeItemAt(from), to);
}

void TableRepeaterQueryOutput::remove(Object* item) {
  if (const int position = editablePosition(item); position >= 0) sheet_->rows()->removeItemAt(position);
}

}  // namespace sarvik
