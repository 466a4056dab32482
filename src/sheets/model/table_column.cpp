/*
 * Keeps a column's cells in step with their source and tells the owning sheet when the column
 * changes. The setters for the source, the join and its keys lead to updateColumn(), which queues
 * one copyFromSource() however often it is asked before that runs. The copy matches source rows by
 * position or by key, writes the cells that differ and then reports the column. The sheet is
 * reached through the parent list, so a column outside a sheet reports and copies nothing.
 */
#include "sheets/model/table_column.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/frames.h"
#include "core/listening.h"
#include "dashboard/documents/binding_utils.h"
#include "platform/texts.h"
#include "runtime/objects/members.h"
#include "sheets/model/table_data.h"

namespace sarvik {

KV_REGISTER(KvTableColumn, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "KvTableColumn")
    .implements<INeedClear>()
    .property("type", &KvTableColumn::type, &KvTableColumn::setType)
    .property("script", &KvTableColumn::script, &KvTableColumn::setScript)
    .property("useNumericFormula", &KvTableColumn::useNumericFormula, &KvTableColumn::setUseNumericFormula)
    .property("sourceTable", &KvTableColumn::sourceTable, &KvTableColumn::setSourceTable)
    .bindingOnly()
    .property("sourceColumn", &KvTableColumn::sourceColumn, &KvTableColumn::setSourceColumn)
    .property("readOnly", &KvTableColumn::readOnly)
    .member("selected")
    .transient()
    .member("parent")
    .transient()
    .member("update")
    .bindingOnly()
    .method("updateColumn", &KvTableColumn::updateColumn)
    .method("rename", &KvTableColumn::rename)
    .method("getToolTip", &KvTableColumn::getToolTip)
    .event("update");

namespace {

// A shorter source leaves the remaining cells as "", and a longer one is cut off: 2 source rows
// for a count of 3 give two values and one "".
std::vector<Value> cellsByPosition(const ObservableList& source, Name column, int count) {
  std::vector<Value> cells(count, Value(""));
  for (int i = 0; i < std::min(count, source.length()); ++i)
    cells[i] = fieldOf(source.getItemAt(i).object(), column);
  return cells;
}

// Of the source rows with one key the first counts.
std::vector<Value> cellsByKey(const ObservableList& source, Name sourceKey, Name column,
                              const ObservableList& target, Name targetKey) {
  QHash<QString, Value> byKey;
  // Runs backwards because insert() replaces an earlier entry: with one key in rows 0 and 4, row 0
  // is inserted last and stays. Keys compare as text.
  for (int i = source.length() - 1; i >= 0; --i) {
    const Value row = source.getItemAt(i);
    byKey.insert(fieldOf(row.object(), sourceKey).toText(), fieldOf(row.object(), column));
  }
  std::vector<Value> cells;
  for (const Value& row : target.toArray()) {
    const Value found = byKey.value(fieldOf(row.object(), targetKey).toText());
    cells.push_back(found.isNone() ? Value("") : found);
  }
  return cells;
}

// Whether any cell is another than before.
bool writeCells(const ObservableList& rows, Name column, const std::vector<Value>& cells) {
  bool changed = false;
  for (int i = 0; i < rows.length(); ++i) {
    const Ref<Object> row = rows.getItemAt(i).object();
    if (!row || same(row->get(column), cells[i])) continue;
    row->set(column, cells[i]);
    changed = true;
  }
  return changed;
}

}  // namespace

QString safeFieldName(QString name) {
  for (QChar& letter : name)
    if (letter.unicode() > 127 || !letter.isLetterOrNumber()) letter = u'_';
  if (!name.isEmpty() && name[0].isDigit()) name[0] = u'_';
  return name;
}

Ref<ObservableList> KvTableColumn::listOf(const QStringList& names) {
  std::vector<Value> columns;
  for (const QString& name : names) columns.emplace_back(make<KvTableColumn>(name));
  return make<SarvikParentedCollection>(std::move(columns));
}

// Goes through the registered properties, so what their getters hide isn't copied, such as the
// script of a column that is no formula. The source table is set separately, which also makes the
// twin listen to it.
Ref<KvTableColumn> KvTableColumn::copy() const {
  const auto twin = make<KvTableColumn>();
  for (const Property* property : classInfo().properties())
    if (property->write && property->storage == Storage::Value) property->write(*twin, property->read(*this));
  twin->setSourceTable(sourceTable());
  return twin;
}

KvTableSheet* KvTableColumn::sheet() const {
  const auto* list = dynamic_cast<SarvikParentedCollection*>(parent_.get());
  return list ? dynamic_cast<KvTableSheet*>(list->parent().get()) : nullptr;
}

void KvTableColumn::reportChanged() {
  if (KvTableSheet* holder = sheet()) holder->columnChanged(name_);
}

void KvTableColumn::setType(Type type) {
  // Leaving Binding lets go of the source; otherwise the column would go on listening to that
  // table.
  if (type != type_ && type_ == Type::Binding) clearColumnBinding();
  assign(type_, type, "type"_n, [this] { reportChanged(); });
}

// The same text again computes the column again.
void KvTableColumn::setScript(const QString& text) {
  try {
    program_ = text.isEmpty() ? Script() : Script(text);
  } catch (const Error&) {
    // The user is still typing.
  }
  assign(script_, text, "script"_n);
  reportChanged();
}

void KvTableColumn::setUseNumericFormula(bool numeric) {
  assign(useNumericFormula_, numeric, "useNumericFormula"_n, [this] { reportChanged(); });
}

KvTableData* KvTableColumn::sourceTable() const {
  return static_cast<KvTableData*>(sourceTable_.get());
}

void KvTableColumn::setSourceTable(KvTableData* table) {
  moveListeners(sourceTable(), table, {{"changed"_n, {this, &KvTableColumn::sourceChanged}}});
  assign(sourceTable_, table, "sourceTable"_n, [this] { updateColumn(); });
}

void KvTableColumn::setSourceColumn(const QString& name) {
  assign(sourceColumn_, safeFieldName(name), "sourceColumn"_n, [this] { updateColumn(); });
}

void KvTableColumn::joinChanged() {
  // Keys have no use without a join. Both setters and the last line ask for an update, but the
  // queue flag makes it one copy.
  if (!useJoin_) {
    setSourceIndex({});
    setTargetIndex({});
  }
  updateColumn();
}

void KvTableColumn::updateWritten() {
  if (!update_) return;
  updateColumn();
  dispatch("update"_n);
  callLater(this, [this] { setUpdate(false); });
}

void KvTableColumn::sourceChanged(TableChangeEvent& event) {
  // The key column counts too, since a changed key can pair the rows anew though no copied value
  // has changed.
  if (event.sheetid() == sourceSheetId_ && (event.affects(sourceColumn_) || event.affects(sourceIndex_)))
    updateColumn();
}

void KvTableColumn::updateColumn() {
  if (!std::exchange(copyQueued_, true)) callLater(this, [this] { copyFromSource(); });
}

void KvTableColumn::copyFromSource() {
  // Reset first, so that a change arriving during the copy can queue another one.
  copyQueued_ = false;
  const KvTableSheet* source = sourceTable() ? sourceTable()->sheet(sourceSheetId_) : nullptr;
  const Ref<KvTableSheet> target = sheet();
  if (!source || !target || source == target || !source->getColumn(sourceColumn_)) return;
  const KvTableColumn* targetKey = target->getColumn(targetIndex_);
  // A join needs both key columns, and this column can't be its own target key, as the copy would
  // overwrite the keys it matches on.
  if (useJoin_ && (!source->getColumn(sourceIndex_) || !targetKey || targetKey == this)) return;

  const ObservableList& rows = *target->rows();
  const std::vector<Value> cells =
      useJoin_ ? cellsByKey(*source->rows(), sourceIndex_, sourceColumn_, rows, targetIndex_)
               : cellsByPosition(*source->rows(), sourceColumn_, rows.length());
  if (!writeCells(rows, name_, cells)) return;  // or two sheets that read each other never come to rest
  // writeCells() sets the records directly, without itemUpdated(), so the sheet is told twice:
  // once to repaint and once to record the changed column.
  target->redrawRows();
  target->columnChanged(name_);
}

// Setting no table queues one more copy, which finds no source and returns, so the cells copied so
// far stay.
void KvTableColumn::clearColumnBinding() {
  SarvikBindingUtils::unbindProperty(this, "sourceTable"_n);
  setSourceTable(nullptr);
}

void KvTableColumn::rename(const QString& name) {
  if (name == name_) return;
  setSelected(false);
  // Reports under the old name, for those who still read it; the new name is reported after the
  // cells have moved.
  reportChanged();
  const Ref<KvTableSheet> holder = sheet();
  if (!holder) return;
  const Name from = name_, to = name;
  for (const Value& item : holder->rows()->toArray()) {
    Object* row = item.object();
    if (!row || !row->hasMember(from)) continue;
    // Computed cells are dropped, not moved; for a binding column the update below copies them
    // again from the source.
    if (!isComputed()) row->set(to, row->get(from));
    row->remove(from);
  }
  setName(name);
  if (type_ == Type::Binding)
    updateColumn();
  else
    reportChanged();
  holder->dispatch("refreshSheet"_n);
}

QString KvTableColumn::getToolTip() const {
  if (type_ == Type::Formula) return QStringLiteral("script (%1)").arg(script_);
  return QStringLiteral("%1 (%2)").arg(name_, getTypeName(enumText(type_)));
}

// The names come from one comma-separated text in the order of Type, so Formula takes entry 2. An
// unknown type or a missing entry gives the type's own text.
QString KvTableColumn::getTypeName(const QString& type) {
  const std::optional<Type> known = enumFromText<Type>(type);
  const QStringList names =
      text("Dialogs", "TableSheetEditorTab.columnTypes").split(u',', Qt::SkipEmptyParts);
  return known ? names.value(qsizetype(*known), type).trimmed() : type;
}

bool KvTableColumn::clearAll() {
  clearColumnBinding();
  clean_ = true;
  return true;
}

}  // namespace sarvik
