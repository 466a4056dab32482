/*
 * Holds one series of a history table: its data definition, its column name and its latest
 * samples. poll() starts a fetch, doPoll() asks the definition's host for trend data, and
 * pollTrendCallBack() stores the answer and tells the query. The query is found through the
 * collection that holds the item, so interval and range come from there, and an item outside a
 * collection does not fetch.
 */
#include "sheets/station/razorud_history_item.h"

#include "core/class_info.h"
#include "core/list_of.h"
#include "live/contracts/api.h"
#include "sheets/model/table_column.h"
#include "sheets/station/razorud_history_table_query.h"

namespace sarvik {

KV_REGISTER(RazorudHistoryItem, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "RazorudHistoryItem")
    .member("parent")
    .transient()
    .property("datadef", &RazorudHistoryItem::datadef, &RazorudHistoryItem::setDatadef)
    .silent()
    .property("ord", &RazorudHistoryItem::ord, &RazorudHistoryItem::setOrd)
    .silent()
    .bindingOnly()
    .property("name", &RazorudHistoryItem::name, &RazorudHistoryItem::setName)
    .property("rollup", &RazorudHistoryItem::rollup, &RazorudHistoryItem::setRollup)
    .property("dataInterval", &RazorudHistoryItem::dataInterval)
    .property("dateRange", &RazorudHistoryItem::dateRange)
    .property("times", &RazorudHistoryItem::times)
    .property("datas", &RazorudHistoryItem::datas)
    .property("query", &RazorudHistoryItem::query)
    .property("isPolling", &RazorudHistoryItem::isPolling)
    .method("poll", &RazorudHistoryItem::poll)
    .method("isReady", &RazorudHistoryItem::isReady);

// The item's parent is the list and the list's parent is the query. The result is null when either
// is missing or of another type, and callers must allow for that.
RazorudHistoryTableQuery* RazorudHistoryItem::query() const {
  auto* list = dynamic_cast<SarvikParentedCollection*>(parent_.get());
  return list ? dynamic_cast<RazorudHistoryTableQuery*>(list->parent().get()) : nullptr;
}

void RazorudHistoryItem::setDatadef(const Ref<SarvikDataDefinition>& definition) {
  const Listener listener(this, &RazorudHistoryItem::dataUpdated);
  // The old definition is let go first, so that its later updates no longer reach this item.
  if (datadef_) datadef_->removeEventListener("dataDefinitionUpdated"_n, listener);
  datadef_ = definition;
  if (!definition) return;
  definition->setParent(this);
  // Listening starts before the update is asked for, so an event sent during that call is heard.
  definition->addEventListener("dataDefinitionUpdated"_n, listener);
  definition->updateDataDefinition();
  // An ord that was set before there was a definition is applied now and forgotten. With none
  // waiting, the null string makes setOrd() return.
  setOrd(std::exchange(pendingOrd_, {}));
}

void RazorudHistoryItem::setOrd(const QString& ord) {
  const Ref<SarvikDataDefinition> definition = datadef_;
  if (!definition) pendingOrd_ = ord;
  if (!definition || ord.isNull() || ord == definition->data()) return;
  definition->setData(ord);
  // The parent's ord is what precedes the last slash: "slot:/Ahu1/temp" gives "slot:/Ahu1".
  // Without a slash the index is -1, which is raised to 0 and gives an empty ord.
  definition->setNavOrd(ord.left(std::max<qsizetype>(ord.lastIndexOf(u'/'), 0)));
  definition->updateDataDefinition();
}

void RazorudHistoryItem::setName(const QString& name) {
  // A new name needs no new samples, so the query is only told to take up those that are there,
  // and only if the item is ready.
  assign(name_, safeFieldName(name), "name"_n, [this] {
    if (query() && isReady()) query()->pollTrendCallBack();
  });
}

QString RazorudHistoryItem::columnName() const {
  // The item's own name was made safe in setName(), but the definition's has to be made so here.
  // "value" is the last resort.
  if (!name_.isEmpty()) return name_;
  return datadef_ && !datadef_->name().isEmpty() ? safeFieldName(datadef_->name()) : QStringLiteral("value");
}

QString RazorudHistoryItem::rollup() const {
  return rollup_.isEmpty() && datadef_ ? datadef_->preferredRollup() : rollup_;
}

void RazorudHistoryItem::setRollup(const QString& rollup) {
  // Samples fetched with another rollup no longer fit, so the poll is forced.
  assign(rollup_, rollup, "rollup"_n, [this] { poll(true); });
}

QString RazorudHistoryItem::dataInterval() const {
  return query() ? query()->dataInterval() : QString();
}

QString RazorudHistoryItem::dateRange() const {
  return query() ? query()->dateRange() : QString();
}

bool RazorudHistoryItem::poll(bool force) {
  // Outdated even if the item can't poll now, so a fetch begun under earlier settings does not
  // count as current.
  if (force) fetch_.outdate();
  if (!parent_ || !datadef_) return true;
  fetch_.begin(20'000, [this] { return doPoll(); });
  return false;
}

// After a failure the item keeps its last samples.
bool RazorudHistoryItem::doPoll() {
  const Ref<SarvikDataDefinition> definition = datadef_;
  if (!definition || !parent_) return false;
  definition->retryUpdate();
  // The host is the definition's, so items of one table may read from different stations. The
  // second answer does nothing, which leaves times_ and datas_ untouched.
  SarvikAPI::getInstance(definition->actualHost())
      ->getTrendData(fetch_.answer(std::bind_front(&RazorudHistoryItem::pollTrendCallBack, this)),
                     *definition, *this, fetch_.answer([] {}));
  return true;
}

void RazorudHistoryItem::pollTrendCallBack(const QStringList& times, const QStringList& values) {
  std::vector<Value> samples(values.begin(), values.end());
  times_ = listOf(times);
  // The definition may have been taken away since the question was sent; the samples are then kept
  // unprocessed.
  datas_ = make<List>(datadef_ ? datadef_->postProcessTrendData(std::move(samples)) : std::move(samples));
  // Both lists are replaced before the query is told, so it doesn't see new times beside old
  // values.
  if (query()) query()->pollTrendCallBack();
}

void RazorudHistoryItem::pollingChanged(bool isPolling) {
  announce("isPolling"_n, !isPolling, isPolling);
  // The reference keeps the query alive during the call, and the item announces its own state
  // first.
  if (const Ref<RazorudHistoryTableQuery> owner = query()) owner->updateIsPolling();
}

}  // namespace sarvik
