/*
 * Finds a table by the name of the dynamic property that holds it and gives scripts its rows,
 * column names and column metas. The getters go through getTableSheet(), which makes nothing and
 * returns null when the property or its table is missing. The setters go through
 * generateTableSheet(), which adds what is lacking; they then replace the rows or columns as a
 * whole and mark the table as changed by this container.
 */
#include "canvas/machinery/script_tables.h"

#include "canvas/properties/dynamic_property.h"
#include "runtime/objects/list_items.h"
#include "sheets/model/table_data.h"

namespace sarvik {

namespace {

KvTableData* tableOf(const DynamicProperty* property) {
  return property && property->type() == u"TableDataEditor" ? property->value().as<KvTableData>() : nullptr;
}

// Rows have no description by which the general deep copy could go. What is met twice is copied once.
Value copyOfData(const Value& value, QHash<const Object*, Value>& copies) {
  const auto* record = value.as<Record>();
  const auto* list = value.as<List>();
  // Anything but a record or list is returned as it is, so other objects are shared between
  // original and copy.
  if (!record && !list) return value;
  if (const auto known = copies.constFind(value.object()); known != copies.cend()) return *known;
  const Ref<Object> copy = record ? Ref<Object>(make<Record>()) : make<List>();
  // Entered before its members are copied, so that data which refers back to itself finds this
  // copy instead of recursing forever.
  copies.insert(value.object(), copy);
  if (record)
    for (const auto& [name, member] : record->members()) copy->set(name, copyOfData(member, copies));
  else
    for (const Value& item : *list) static_cast<List&>(*copy).add(copyOfData(item, copies));
  return copy;
}

}  // namespace

KvTableSheet* ScriptTables::getTableSheet(const QString& name, int index) const {
  const KvTableData* table = tableOf(firstPropertyNamed(dynamicProperties(), name));
  return table ? table->sheet(index) : nullptr;
}

KvTableSheet* ScriptTables::generateTableSheet(const QString& name, int index) {
  const Ref<ObservableList> properties = dynamicProperties();
  if (!properties) return nullptr;
  // From index 256 on nothing is made, not even the property; a sheet that exists already can
  // still be reached.
  if (index >= maxSheets) return getTableSheet(name, index);
  if (!firstPropertyNamed(properties, name)) {
    const auto table = make<KvTableData>();
    table->addBlankSheet();
    properties->addItemAt(make<DynamicProperty>(name, "TableDataEditor", "Table", table), 0);
  }
  KvTableData* table = tableOf(firstPropertyNamed(properties, name));
  // A property with this name that holds no table is left untouched, and the call fails.
  if (!table) return nullptr;
  while (table->length() <= index) table->addBlankSheet();
  return table->sheet(index);
}

Ref<List> ScriptTables::getTableRows(const QString& name, int index, const Value& copy) const {
  const KvTableSheet* sheet = getTableSheet(name, index);
  if (!sheet) return nullptr;
  // An undefined argument counts as true. Only an explicit false-like value hands out the live
  // list, where a script's changes reach the table's own data.
  if (!copy.isUndefined() && !copy.toBoolean()) return sheet->rows()->source();
  QHash<const Object*, Value> copies;
  return copyOfData(sheet->rows()->source(), copies).as<List>();
}

Ref<List> ScriptTables::getTableColumns(const QString& name, int index) const {
  const KvTableSheet* sheet = getTableSheet(name, index);
  if (!sheet) return nullptr;
  auto names = make<List>();
  for (Name column : sheet->columnNames()) names->add(column.text());
  return names;
}

Ref<List> ScriptTables::getTableColumnMetas(const QString& name, int index) const {
  const KvTableSheet* sheet = getTableSheet(name, index);
  if (!sheet) return nullptr;
  auto metas = make<List>();
  for (const auto& column : sheet->allColumns()) {
    // Missing metas are stored in the column and not just returned, so that what a script writes
    // into one stays with the column.
    if (!column->meta()) column->setMeta(make<Record>());
    metas->add(column->meta());
  }
  return metas;
}

bool ScriptTables::setTableRows(const QString& name, int index, const Value& rows) {
  KvTableSheet* sheet = generateTableSheet(name, index);
  if (!sheet) return false;
  // The items go into a new list, so the table does not hold the script's own list object.
  sheet->setRows(make<ObservableList>(itemsOf(rows.object())));
  // ScriptTables is no Object itself; the cast reaches the container that derives from both.
  sheet->parent()->setChangedBy(dynamic_cast<Object*>(this));
  return true;
}

bool ScriptTables::setTableColumns(const QString& name, int index, const Value& names) {
  KvTableSheet* sheet = generateTableSheet(name, index);
  if (!sheet) return false;
  QStringList texts;
  for (const Value& column : itemsOf(names.object())) texts += column.toText();
  sheet->setColumns(KvTableColumn::listOf(texts));
  sheet->parent()->setChangedBy(dynamic_cast<Object*>(this));
  return true;
}

}  // namespace sarvik
