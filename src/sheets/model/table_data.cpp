/*
 * Holds the sheets by position and gathers their changes into events sent later. A change of the
 * list runs sheetsChanged(), which gives each sheet whose index is out of step its new position.
 * Requests meet in dispatchChangeEvent(), which queues a single announceChanges(); that lets the
 * sheets send their events in order and then reports the positions that have fallen empty. The
 * query, rows and columns properties go to the first sheet.
 */
#include "sheets/model/table_data.h"

#include "core/class_info.h"
#include "core/frames.h"

namespace sarvik {

KV_REGISTER(KvTableData, SarvikParentedCollection, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "KvTableData")
    .member("changedBy")
    .transient()
    .writeOnly("query", &KvTableData::setQuery)
    .writeOnly("rows", &KvTableData::setRows)
    .writeOnly("columns", &KvTableData::setColumns)
    .method("addBlankSheet", &KvTableData::addBlankSheet)
    .method("addDemoSheet", &KvTableData::addDemoSheet)
    .method("writeTable", &KvTableData::writeTable)
    .method("destory", &KvTableData::destory)
    .method("dispatchChangeEvent", &KvTableData::dispatchChangeEvent)
    .event("changed");

namespace {

// A lone "row" column without rows counts as blank, which is how addBlankSheet() leaves a sheet.
bool isBlank(const KvTableSheet& sheet) {
  const int columns = sheet.columns()->length();
  return columns == 0 || (columns == 1 && sheet.getColumn("row") && sheet.rows()->length() == 0);
}

void mergeInto(KvTableSheet& sheet, const KvTableSheet& other) {
  // Taken before assign() puts the other sheet's list in place; afterwards those whose name isn't
  // there are put back.
  const std::vector<Ref<KvTableColumn>> added = sheet.computedColumns();
  sheet.setReadOnly(true);
  sheet.assign(other.rows(), other.columns());
  for (const Ref<KvTableColumn>& column : added)
    if (!sheet.getColumn(column->name())) sheet.columns()->addItem(column);
}

}  // namespace

KvTableData::KvTableData() {
  addEventListener("collectionChange"_n, Listener(this, &KvTableData::sheetsChanged), false, 100000);
}

KvTableSheet* KvTableData::sheet(int index) const {
  return getItemAt(index).as<KvTableSheet>();
}

// Answers null outside the list, so sheet() can be asked for any index, even a negative one.
Value KvTableData::getItemAt(int index) const {
  return index < 0 || index >= length() ? Value(nullptr) : SarvikParentedCollection::getItemAt(index);
}

// A sheet that comes back to the position it once had is new to the listeners all the same.
void KvTableData::addItemAt(const Value& item, int index) {
  if (auto* added = item.as<KvTableSheet>()) added->setIndex(-1);
  SarvikParentedCollection::addItemAt(item, index);
}

Value KvTableData::setItemAt(const Value& item, int index) {
  // Writing the sheet that already stands there keeps its index. Another one gets -1, which
  // differs from each position, so sheetsChanged() places it as new.
  if (auto* added = item.as<KvTableSheet>(); added && added != sheet(index)) added->setIndex(-1);
  return SarvikParentedCollection::setItemAt(item, index);
}

QString KvTableData::nextSheetName() const {
  return QStringLiteral("Sheet_%1").arg(length());
}

KvTableSheet* KvTableData::addBlankSheet() {
  const auto added = make<KvTableSheet>();
  added->setColumns(nullptr);
  // Named before it is added, so the first sheet is Sheet_0.
  added->setSheetName(nextSheetName());
  addItem(added);
  return added;
}

KvTableSheet* KvTableData::addDemoSheet() {
  std::vector<Value> rows;
  for (int i = 0; i < 5; ++i)
    rows.emplace_back(
        Record::of({{"A"_n, QStringLiteral("name%1").arg(i)}, {"B"_n, QStringLiteral("value%1").arg(i)}}));
  KvTableSheet* added = addBlankSheet();
  added->assign(make<ObservableList>(std::move(rows)), KvTableColumn::listOf({"A", "B"}));
  return added;
}

void KvTableData::writeTable(KvTableData* other) {
  setReadOnly(true);
  if (!other || other == this) return;
  QHash<QString, Ref<KvTableSheet>> filled;
  Ref<KvTableSheet> lastBlank;
  for (int i = 0; i < length(); ++i) {
    // Only sheets with content are matched by name; of two with the same name the later one stays
    // in the map.
    KvTableSheet* own = sheet(i);
    if (own && isBlank(*own))
      lastBlank = own;
    else if (own)
      filled.insert(own->sheetName(), own);
  }
  if (lastBlank) {
    lastBlank->clearAll();
    removeItem(lastBlank);
  }
  for (int i = 0; i < other->length(); ++i) {
    const KvTableSheet* source = other->sheet(i);
    if (!source) continue;
    Ref<KvTableSheet> target = filled.value(source->sheetName());
    if (!target) target = addBlankSheet();
    target->setSheetName(source->sheetName());
    mergeInto(*target, *source);
  }
}

// Clears the sheets but leaves them in the list.
void KvTableData::destory() {
  for (int i = 0; i < length(); ++i)
    if (KvTableSheet* own = sheet(i)) own->clearAll();
}

KvTableSheet& KvTableData::firstSheet() {
  for (int i = 0; i < length(); ++i)
    if (sheet(i)) return *sheet(i);
  return *addBlankSheet();
}

void KvTableData::setQuery(TableQueryBase* query) {
  if (query) firstSheet().setQuery(query);
}

void KvTableData::setRows(const Value& rows) {
  firstSheet().setRows(rows);
}

void KvTableData::setColumns(const Value& columns) {
  firstSheet().setColumns(columns);
}

void KvTableData::sheetsChanged() {
  for (int i = 0; i < length(); ++i)
    if (KvTableSheet* own = sheet(i); own && own->index() != i) own->takePosition(*this, i);
  // The higher count is kept until the announcement: going from 3 sheets to 1 leaves
  // lastSheetCount_ at 3, so positions 1 and 2 can be reported empty.
  if (length() < lastSheetCount_)
    dispatchChangeEvent();
  else
    lastSheetCount_ = length();
}

void KvTableData::dispatchChangeEvent() {
  if (!std::exchange(dispatchPending_, true)) callLater(this, [this] { announceChanges(); });
}

void KvTableData::announceChanges() {
  // Listeners may let go of the table or change it again: the reference keeps it alive meanwhile,
  // and the flag is reset first so that new changes queue a further round.
  const Ref<KvTableData> alive = this;
  dispatchPending_ = false;
  for (int i = 0; i < length(); ++i)
    if (const Ref<KvTableSheet> own = sheet(i)) own->doDispatchChangeEvent();
  const int before = std::exchange(lastSheetCount_, length());
  for (int gone = length(); gone < before; ++gone)
    dispatchEvent(*make<TableChangeEvent>(TableChangeEvent::CHANGED_SHEETS, gone));
  if (changedBy()) callLater(this, [this] { forgetAuthor(); });
}

// What changes next is somebody else's work, but for binding columns, which follow an author a frame later.
void KvTableData::forgetAuthor() {
  // While a dispatch is pending the author stays, and announceChanges() queues this check again
  // when it has run.
  if (!dispatchPending_) setChangedBy(nullptr);
}

QString KvTableData::toText() const {
  return QStringLiteral("Table (%1)").arg(length());
}

}  // namespace sarvik
