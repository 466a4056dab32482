/*
 * Merges the separate histories of the items into one sheet with a row per time. Requests and
 * refills both run a frame late: poll() plans a doPoll() that asks each item, and
 * pollTrendCallBack() plans a rebuild() that starts from scratch. The two "planned" flags fold
 * repeated calls within a frame into one run. A rebuild takes what the items hold at that moment,
 * so an item still waiting for its first answer has no column yet.
 */
#include "sheets/station/razorud_history_table_query.h"

#include "core/class_info.h"
#include "core/frames.h"
#include "live/contracts/ienergy_manager_api.h"
#include "runtime/dates/date_converter.h"
#include "runtime/texts/column_names.h"
#include "sheets/model/table_sheet.h"

namespace sarvik {

KV_REGISTER(RazorudHistoryTableQuery, TableQueryBase, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "RazorudHistoryTableQuery")
    .property("dateRange", &RazorudHistoryTableQuery::dateRange, &RazorudHistoryTableQuery::setDateRange)
    .property("rollup", &RazorudHistoryTableQuery::rollup, &RazorudHistoryTableQuery::setRollup)
    .property("dataItems", &RazorudHistoryTableQuery::dataItems, &RazorudHistoryTableQuery::setDataItems)
    .silent()
    .writeOnly("datadef", &RazorudHistoryTableQuery::setDatadef)
    .method("addItem", &RazorudHistoryTableQuery::addItem);

namespace {

using RowsByTime = std::map<QString, Ref<Record>>;

// Joins one history to the rows by the text of its times. Times {a, b} followed by {b, c} for a
// second column give three rows, with both cells only in b; a time repeated within one history
// keeps its last value.
void addColumn(RowsByTime& rows, Name column, const List& times, const List& values) {
  for (size_t place = 0; place < std::min(times.size(), values.size()); ++place) {
    Ref<Record>& row = rows[times[place].toText()];
    if (!row) row = Record::of({{"ts"_n, times[place]}});
    row->set(column, values[place]);
  }
}

// Rows without a number come last either way.
void sortByNumber(std::vector<Value>& rows, Name column, bool descending) {
  // The key carries the direction: 5 and 3 become -5 and -3 when descending, while a missing
  // number stays at plus infinity. NaN itself must not reach the sort, since it has no place in an
  // ordering. Equal keys keep the order they came in.
  std::ranges::stable_sort(rows, {}, [=](const Value& row) {
    const Value cell = row.object()->get(column);
    const double number = cell.toNumber();
    if (std::isnan(number) || same(cell, Value(""))) return qInf();
    return descending ? -number : number;
  });
}

}  // namespace

// items() and addItem() use the list unchecked, so one has to be in place from the start.
RazorudHistoryTableQuery::RazorudHistoryTableQuery() {
  setDataItems(nullptr);
}

QString RazorudHistoryTableQuery::toText() const {
  const std::vector<Ref<RazorudHistoryItem>> all = items();
  const bool isEem = !all.empty() && all[0]->datadef() && isOnEnergyManager(*all[0]->datadef());
  return isEem ? QStringLiteral("Eem History Table Query") : QStringLiteral("Niagara History Table Query");
}

// --- items ---

std::vector<Ref<RazorudHistoryItem>> RazorudHistoryTableQuery::items() const {
  std::vector<Ref<RazorudHistoryItem>> all;
  for (const Value& entry : dataItems_->toArray())
    if (auto* item = entry.as<RazorudHistoryItem>()) all.emplace_back(item);
  return all;
}

void RazorudHistoryTableQuery::setDataItems(const Value& items) {
  const Listener listener(this, &RazorudHistoryTableQuery::itemsChanged);
  const Ref<SarvikParentedCollection> list = toParentedCollection(toObservableList(items));
  // Detaching the old list before attaching the new one also leaves listener and parent in place
  // when the same list is set again.
  if (const Ref<SarvikParentedCollection> old = std::exchange(dataItems_, list)) {
    old->removeEventListener("collectionChange"_n, listener);
    old->setParent(nullptr);
    if (old->length() > 0) pollTrendCallBack();
  }
  list->setParent(this);
  list->addEventListener("collectionChange"_n, listener);
  if (sheet()) poll();
}

void RazorudHistoryTableQuery::itemsChanged(CollectionEvent& event) {
  if (event.kind() == CollectionEvent::Kind::Add || event.kind() == CollectionEvent::Kind::Update) return;
  pollTrendCallBack();
  updateIsPolling();
}

void RazorudHistoryTableQuery::addItem(RazorudHistoryItem* item) {
  if (!item) return;
  dataItems_->addItem(item);
  item->poll();
}

void RazorudHistoryTableQuery::setDatadef(const Ref<SarvikDataDefinition>& definition) {
  if (!definition) return;
  const auto item = make<RazorudHistoryItem>();
  item->setRollup(rollup_);
  dataItems_->addItem(item);
  item->setDatadef(definition);
}

// --- what is asked for ---

void RazorudHistoryTableQuery::setDateRange(const QString& range) {
  assign(dateRange_, SarvikDateConverter::toRazorudTimeRange(range), "dateRange"_n, [this] { pollAnew(); });
}

void RazorudHistoryTableQuery::setRollup(const QString& rollup) {
  assign(rollup_, rollup, "rollup"_n);
  passRollupOn();
}

void RazorudHistoryTableQuery::passRollupOn() {
  if (const std::vector<Ref<RazorudHistoryItem>> all = items(); !all.empty()) all[0]->setRollup(rollup_);
}

void RazorudHistoryTableQuery::pollAnew() {
  poll(true);
}

bool RazorudHistoryTableQuery::poll(bool force) {
  if (!sheet()) return true;
  // One forced call is enough to force the shared poll: poll(), poll(true), poll() in one frame
  // end in a single doPoll(true).
  isPlannedPollForced_ |= force;
  if (std::exchange(isPollPlanned_, true)) return false;
  callLater(this, [this] {
    // Both flags are cleared before the items are asked, so a poll() called meanwhile plans
    // another frame.
    isPollPlanned_ = false;
    doPoll(std::exchange(isPlannedPollForced_, false));
  });
  updateIsPolling();
  return false;
}

void RazorudHistoryTableQuery::doPoll(bool force) {
  for (const Ref<RazorudHistoryItem>& item : items()) item->poll(force);
  updateIsPolling();
}

void RazorudHistoryTableQuery::updateIsPolling() {
  setIsPolling(isPollPlanned_ ||
               std::ranges::any_of(items(), [](const auto& item) { return item->isPolling(); }));
}

// --- the sheet ---

void RazorudHistoryTableQuery::pollTrendCallBack() {
  if (!std::exchange(isRebuildPlanned_, true)) callLater(this, [this] { rebuild(); });
}

void RazorudHistoryTableQuery::rebuild() {
  // Cleared ahead of the sheet check; otherwise one run without a sheet would block every later
  // rebuild.
  isRebuildPlanned_ = false;
  const Ref<KvTableSheet> filled = sheet();
  if (!filled) return;
  const std::vector<Ref<RazorudHistoryItem>> all = items();
  QStringList names, columns{"ts"};
  for (const Ref<RazorudHistoryItem>& item : all) names += item->columnName();
  // The names cover all items, answered or not, so names[place] stays in step with all[place]
  // below. "row" and "ts" are reserved.
  names = madeUnique(names, {"row", "ts"});

  RowsByTime byTime;
  for (size_t place = 0; place < all.size(); ++place) {
    if (!all[place]->times()) continue;
    columns += names[qsizetype(place)];
    addColumn(byTime, columns.last(), *all[place]->times(), *all[place]->datas());
  }
  // Without sorting by data, the rows stay in the order of their time texts.
  std::vector<Value> rows;
  for (const auto& [time, row] : byTime) rows.emplace_back(row);
  if (sortOnData_ && !names.isEmpty()) sortByNumber(rows, names.last(), sortType_ == 1);
  filled->assign(make<ObservableList>(std::move(rows)), KvTableColumn::listOf(columns));
}

}  // namespace sarvik
