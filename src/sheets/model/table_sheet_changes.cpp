// How a sheet records what changes, and announces it.

#include "core/member_of_rows.h"
#include "sheets/model/formula_pass.h"
#include "sheets/model/table_data.h"

namespace sarvik {

// Turns an event of the row list into renumbering and recorded changes. Cell updates and
// replacements return early, while added, removed, moved or reloaded rows also go on to
// updateBindingColumns(). A move touches just the rows between its two places: from 7 to 3, rows 3
// to 7 get new numbers.
void KvTableSheet::rowsChanged(CollectionEvent& event) {
  const int position = event.position();
  switch (event.kind()) {
    case CollectionEvent::Kind::None:
      return;
    case CollectionEvent::Kind::Update:
      // The row number is read from the changed row itself, so this relies on renumber() having
      // kept "row" equal to the position. Once all is flagged as changed, single cells add nothing
      // and are skipped.
      for (const Value& item : event.items())
        if (auto* change = item.as<PropertyChangeEvent>(); change && change->source() && !changes_.all())
          recordCell(change->source()->get("row"_n).toInt(), change->property());
      return;
    case CollectionEvent::Kind::Replace:
      return renumber(position);
    case CollectionEvent::Kind::Add:
    case CollectionEvent::Kind::Remove:
      renumber(position);
      break;
    case CollectionEvent::Kind::Move:
      renumber(std::min(position, event.oldPosition()), std::max(position, event.oldPosition()));
      break;
    case CollectionEvent::Kind::Refresh:
    case CollectionEvent::Kind::Reset:
      // Flagging all first makes the recordRange() at the end of renumber() stop early, so no
      // range is kept beside it.
      setAllChanged();
      renumber(0);
      break;
  }
  updateBindingColumns();
}

void KvTableSheet::columnsChanged() {
  changes_.flags |= TableChangeEvent::CHANGED_COLUMNS;
  requestDispatch();
}

void KvTableSheet::renumber(int first, int last) {
  first = std::max(first, 0);
  last = std::min(last, rows_->length() - 1);
  // Sorted rows lie anywhere in memory, so a batch of them is fetched at once.
  constexpr int batchSize = 32;
  std::vector<Ref<Object>> batch;
  MemberOfRows numbers("row"_n);
  // The length is read again for each batch, so the loop stays inside the list if it shrinks
  // meanwhile. With 70 rows from 0, the batches are 0 to 31, 32 to 63 and 64 to 69. The batch owns
  // its rows while they are numbered.
  for (int position = first; position <= std::min(last, rows_->length() - 1); batch.clear()) {
    const int end = std::min({position + batchSize, last + 1, rows_->length()});
    for (int index = position; index < end; ++index) batch.emplace_back(rows_->getItemAt(index).object());
    for (const Ref<Object>& row : batch) numbers.prefetch(row);
    for (const Ref<Object>& row : batch) {
      if (row) numbers.set(*row, position);
      // An empty place counts too, or the rows after it would get numbers that are too low.
      ++position;
    }
  }
  // This runs even when no row was numbered. After the last of six rows is removed, first is 5 and
  // last is 4, and the start of 5 still tells concerns() that rows have changed.
  recordRange(first, last);
}

void KvTableSheet::recordRange(int first, int last) {
  changes_.flags |= TableChangeEvent::CHANGED_ROWS;
  // No dispatch is requested here, because setAllChanged() has already done so.
  if (changes_.all()) return;
  const bool isFirst = changes_.start < 0;
  // One range is kept, and it grows to cover the gaps: 1 to 2 followed by 8 to 9 becomes 1 to 9. A
  // negative start means that there is none yet.
  changes_.start = isFirst ? first : std::min(changes_.start, first);
  changes_.end = isFirst ? last : std::max(changes_.end, last);
  requestDispatch();
}

Record& KvTableSheet::changedColumns() {
  if (!changes_.columns) changes_.columns = make<Record>();
  return *changes_.columns;
}

void KvTableSheet::recordCell(int row, Name column) {
  changes_.flags |= TableChangeEvent::CHANGED_ROWS;
  Value& marker = changedColumns().members()[column];
  // A column maps either to a list of row numbers or to true for the whole column. When
  // columnChanged() has put true there, the list cast gives null and the wider mark stays.
  if (marker.isUndefined()) marker = make<List>();
  if (auto* rows = marker.as<List>()) rows->add(row);
  updateJoinsOn(column.text());
  requestDispatch();
}

void KvTableSheet::columnChanged(const QString& name, bool withholdDispatch) {
  changes_.flags |= TableChangeEvent::CHANGED_COLUMNS;
  updateJoinsOn(name);  // also in a new sheet: a computed key gets its cells after the join has first run
  if (changes_.all()) return;
  changedColumns().set(name, true);
  if (!withholdDispatch) requestDispatch();
}

void KvTableSheet::setAllChanged() {
  changes_.flags |= TableChangeEvent::CHANGED_ALL;
  requestDispatch();
}

void KvTableSheet::takePosition(KvTableData& table, int index) {
  index_ = index;
  // The table must be set before setAllChanged(), since requestDispatch() throws the changes away
  // while there is no parent.
  setParent(&table);
  changes_.flags |= TableChangeEvent::CHANGED_SHEETS;
  setAllChanged();
}

void KvTableSheet::redrawRows() {
  rows_->dispatchEvent(*make<CollectionEvent>());
}

void KvTableSheet::updateBindingColumns() {
  for (const Ref<KvTableColumn>& column : allColumns())
    if (column->type() == KvTableColumn::Type::Binding) column->updateColumn();
}

void KvTableSheet::updateJoinsOn(const QString& key) {
  // A join column whose key is its own name is passed over, so that its change does not set off
  // its own update.
  for (const Ref<KvTableColumn>& column : allColumns())
    if (column->useJoin() && column->targetIndex() == key && column->name() != key) column->updateColumn();
}

// Without a table there is nobody to tell, so the record is emptied instead of growing.
// takePosition() later flags everything anyway.
void KvTableSheet::requestDispatch() {
  dispatchPending_ = true;
  if (KvTableData* table = parent())
    table->dispatchChangeEvent();
  else
    changes_ = {};
}

bool KvTableSheet::concerns(const KvTableColumn& formula) const {
  // Whole rows may hold anything a script reads, so any recorded range concerns every formula.
  if (changes_.all() || changes_.start >= 0) return true;
  // Names are sought as plain text in the script, which may match too much: a change of "price"
  // also reruns a script that mentions "unitprice". The cost is a needless computation.
  return changes_.columns && std::ranges::any_of(changes_.columns->keys(), [&](Name changed) {
           return changed.text() == formula.name() || formula.script().contains(changed.text());
         });
}

void KvTableSheet::runFormulas() {
  std::optional<FormulaPass> pass;
  for (const Ref<KvTableColumn>& column : allColumns()) {
    if (column->script().isEmpty() || !concerns(*column)) continue;
    if (!pass) pass.emplace(*this);
    pass->compute(*column);
    // Recording the result lets later columns whose scripts mention this name be computed in the
    // same loop. The dispatch is withheld because the event being prepared will carry this change.
    columnChanged(column->name(), true);
    redrawRows();
  }
}

void KvTableSheet::doDispatchChangeEvent() {
  const Ref<KvTableData> table = parent();
  // The pending mark is taken back only when there is a table. A second call with nothing new
  // stops here.
  if (!table || !std::exchange(dispatchPending_, false)) return;
  // Formulas run before the changes are taken, so listeners learn of the computed columns in the
  // same event as their causes.
  runFormulas();
  // Called for its side effect: a partial event then carries a record of columns, empty if need
  // be, and not null.
  if (!changes_.all()) changedColumns();
  const Changes told = std::exchange(changes_, {});  // what listeners change belongs to the next event
  table->dispatchEvent(told.all()
                           ? *make<TableChangeEvent>(told.flags, index_)
                           : *make<TableChangeEvent>(told.flags, index_, told.columns, told.start, told.end));
}

}  // namespace sarvik
