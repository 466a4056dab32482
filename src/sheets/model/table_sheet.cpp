/*
 * Keeps one sheet's rows and columns, with a listener on the lists it holds now. Both setters move
 * that listener and mark the whole sheet as changed; setColumns() also carries computed columns
 * over, so a query or a merge can replace the data while formulas and bindings stay. Documents
 * read the reduced forms rows2() and columns2(), which depend on the query and the read-only
 * state, and write through the same setters.
 */
#include "sheets/model/table_sheet.h"

#include "core/class_info.h"
#include "sheets/model/table_data.h"

namespace sarvik {

namespace {

bool atRest(const KvTableSheet&) {
  return false;
}

Ref<Record> copyOfRow(const Value& row) {
  const auto copy = make<Record>();
  if (const Object* source = row.object())
    for (Name name : source->keys()) copy->set(name, source->get(name));
  return copy;
}

}  // namespace

KV_REGISTER(KvTableSheet, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "KvTableSheet")
    .implements<INeedClear>()
    .implements<IDefaultColumnValues>()
    .property("parent", &KvTableSheet::parent, &KvTableSheet::setParent)
    .transient()
    .property("index", &KvTableSheet::index, &KvTableSheet::setIndex)
    .transient()
    .silent()
    .property("columns", &KvTableSheet::columns, &KvTableSheet::setColumns)
    .transient()
    .property("rows", &KvTableSheet::rows, &KvTableSheet::setRows)
    .transient()
    .property("columns2", &KvTableSheet::columns2, &KvTableSheet::setColumns)
    .silent()
    .property("rows2", &KvTableSheet::rows2, &KvTableSheet::setRows)
    .silent()
    .property("defaultColumnValues", &KvTableSheet::defaultColumnValues,
              &KvTableSheet::setDefaultColumnValues)
    .property("query", &KvTableSheet::query, &KvTableSheet::setQuery)
    .property("readOnly", &KvTableSheet::readOnly, &KvTableSheet::setReadOnly)
    .property("addRow", atRest, &KvTableSheet::setAddRow)
    .bindingOnly()
    .property("removeRow", atRest, &KvTableSheet::setRemoveRow)
    .bindingOnly()
    .property("clearRows", atRest, &KvTableSheet::setClearRows)
    .bindingOnly()
    .method("assign", static_cast<void (KvTableSheet::*)(const Value&, const Value&)>(&KvTableSheet::assign))
    .method("getColumn", &KvTableSheet::getColumn)
    .method("copyFrom", &KvTableSheet::copyFrom)
    .method("setAllChanged", &KvTableSheet::setAllChanged)
    .method("columnChanged", &KvTableSheet::columnChanged)
    .method("clearAll", &KvTableSheet::clearAll)
    .event("refreshSheet");

KvTableSheet::KvTableSheet() {
  // Gives rows_ a list at once, since the other methods use it unchecked. The column list starts
  // empty and gets "row" when setColumns() runs.
  setRows(nullptr);
}

KvTableSheet::~KvTableSheet() = default;

KvTableData* KvTableSheet::parent() const {
  return static_cast<KvTableData*>(parent_.get());
}

void KvTableSheet::setParent(KvTableData* table) {
  assign(parent_, table, "parent"_n);
}

void KvTableSheet::setRows(const Value& rows) {
  const Listener listener(this, &KvTableSheet::rowsChanged);
  // The former list is captured before assign() replaces rows_; otherwise the listener would stay
  // on it and its changes would still arrive here.
  assign(rows_, toObservableList(rows), "rows"_n, [&, old = rows_] {
    if (old) old->removeEventListener("collectionChange"_n, listener);
    rows_->addEventListener("collectionChange"_n, listener, false, 10000);
    renumber(0);
    updateBindingColumns();
    setAllChanged();
  });
}

void KvTableSheet::setColumns(const Value& columns) {
  // The same list is taken again if another sheet has become its parent, as happens when a merge
  // shares it.
  if (columns.object() == columns_ && columns_->parent() == this) return;
  const Listener listener(this, &KvTableSheet::columnsChanged);
  const std::vector<Ref<KvTableColumn>> computed = computedColumns();
  const Ref<SarvikParentedCollection> old = columns_;
  old->removeEventListener("collectionChange"_n, listener);
  if (old->parent() == this) old->setParent(nullptr);

  columns_ = columns.as<SarvikParentedCollection>();
  // A parented collection is used itself; another kind of list is copied into a new one.
  if (!columns_) columns_ = make<SarvikParentedCollection>(toObservableList(columns)->toArray());
  const auto* first = columns_->length() > 0 ? columns_->getItemAt(0).as<KvTableColumn>() : nullptr;
  if (!first || first->name() != u"row")
    columns_->addItemAt(make<KvTableColumn>("row", KvTableColumn::Type::Number), 0);
  // With a formula column F, new columns A and B give row, A, B, F. If the list brings another F,
  // that one wins and the old one is cleared, which ends its binding.
  for (const Ref<KvTableColumn>& column : computed) {
    const KvTableColumn* namesake = getColumn(column->name());
    if (!namesake)
      columns_->addItem(column);
    else if (namesake != column)
      column->clearAll();
  }

  columns_->setParent(this);
  // Added after the columns above, so those additions don't reach columnsChanged();
  // setAllChanged() covers them.
  columns_->addEventListener("collectionChange"_n, listener);
  setAllChanged();
  announce("columns"_n, old, columns_);
}

void KvTableSheet::assign(const Value& rows, const Value& columns) {
  // Columns go first, so that the update of binding columns in setRows() already works on the new
  // ones.
  setColumns(columns);
  setRows(rows);
}

// Makes new columns and records where assign() may share the given lists, so setting a cell in one
// sheet leaves the other alone.
void KvTableSheet::copyFrom(KvTableSheet* other) {
  if (!other) return;
  std::vector<Value> columns, rows;
  for (const Ref<KvTableColumn>& column : other->allColumns()) columns.emplace_back(column->copy());
  for (const Value& row : other->rows_->toArray()) rows.emplace_back(copyOfRow(row));
  assign(make<ObservableList>(std::move(rows)), make<List>(std::move(columns)));
}

std::vector<Ref<KvTableColumn>> KvTableSheet::allColumns() const {
  std::vector<Ref<KvTableColumn>> all;
  for (const Value& item : columns_->toArray())
    if (auto* column = item.as<KvTableColumn>()) all.emplace_back(column);
  return all;
}

std::vector<Name> KvTableSheet::columnNames() const {
  std::vector<Name> names;
  for (const Ref<KvTableColumn>& column : allColumns()) names.emplace_back(column->name());
  return names;
}

std::vector<Ref<KvTableColumn>> KvTableSheet::computedColumns() const {
  std::vector<Ref<KvTableColumn>> computed = allColumns();
  std::erase_if(computed, [](const Ref<KvTableColumn>& column) { return !column->isComputed(); });
  return computed;
}

KvTableColumn* KvTableSheet::getColumn(const QString& name) const {
  for (const Ref<KvTableColumn>& column : allColumns())
    if (column->name() == name) return column;
  return nullptr;
}

void KvTableSheet::setCell(int row, Name column, const Value& value) {
  const Ref<Object> cells = row >= 0 && row < rows_->length() ? rows_->getItemAt(row).object() : nullptr;
  if (!cells) return;
  const Value old = cells->get(column);
  cells->set(column, value);
  rows_->itemUpdated(cells, column, old, value);
}

// Without computed columns this is the live list, not a copy. Otherwise, with row, A and a formula
// F, each record is rebuilt from row and A; cells that a row lacks stay absent.
Ref<ObservableList> KvTableSheet::rows2() const {
  if (query_ || readOnly() || rows_->length() == 0) return nullptr;
  if (computedColumns().empty()) return rows_;
  std::vector<Name> plain;
  for (const Ref<KvTableColumn>& column : allColumns())
    if (!column->isComputed()) plain.emplace_back(column->name());
  std::vector<Value> copies;
  for (const Value& row : rows_->toArray()) {
    const auto copy = make<Record>();
    for (Name name : plain)
      if (row.isObject() && row.object()->hasMember(name)) copy->set(name, row.object()->get(name));
    copies.emplace_back(copy);
  }
  return make<ObservableList>(std::move(copies));
}

// An editable sheet gives its live list. One that is read-only or has a query gives just the
// computed columns, and setColumns() puts "row" in front again when they are read back.
Ref<ObservableList> KvTableSheet::columns2() const {
  if (!query_ && !readOnly()) return columns_;
  const std::vector<Ref<KvTableColumn>> computed = computedColumns();
  return make<ObservableList>(std::vector<Value>(computed.begin(), computed.end()));
}

void KvTableSheet::setQuery(TableQueryBase* query) {
  const bool wasReadOnly = readOnly();
  const Ref<TableQueryBase> old = std::exchange(query_, query);
  if (old) old->clearAll();
  announce("readOnly"_n, wasReadOnly, readOnly());
  // The query gets its parent after query_ is set and the read-only state announced, since it may
  // fill the sheet at once.
  if (query) query->setParent(this);
  if (old != query_) announce("query"_n, old, query_);
}

bool KvTableSheet::readOnly() const {
  return readOnly_ || (query_ && !query_->keepsSheetEditable());
}

void KvTableSheet::setReadOnly(bool flag) {
  // Compares the combined state: clearing the flag while a query still locks the sheet changes
  // nothing for listeners, so nothing is announced.
  const bool before = readOnly();
  readOnly_ = flag;
  if (before != readOnly()) announce("readOnly"_n, before, readOnly());
}

void KvTableSheet::setDefaultColumnValues(const Value& values) {
  assign(defaultColumnValues_, values.isNone() ? nullptr : toObservableList(values), "defaultColumnValues"_n);
}

void KvTableSheet::setAddRow(bool now) {
  if (now) rows_->addItem(rowOfDefaults());
}

void KvTableSheet::setRemoveRow(bool now) {
  if (now) removeRowOrLast(rowIndexToRemove_);
}

// Of 5 rows, 2 removes that one, while -1 or 9 removes row 4; an empty sheet is left alone.
void KvTableSheet::removeRowOrLast(int row) {
  const int count = rows_->length();
  if (count > 0) rows_->removeItemAt(row >= 0 && row < count ? row : count - 1);
}

void KvTableSheet::setClearRows(bool now) {
  if (now) rows_->removeAll();
}

// Clears the query and the columns' bindings; the rows, the columns and the query itself stay in
// place.
bool KvTableSheet::clearAll() {
  if (query_) query_->clearAll();
  for (const Ref<KvTableColumn>& column : allColumns()) column->clearAll();
  clean_ = true;
  return true;
}

}  // namespace sarvik
