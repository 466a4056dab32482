/*
 * Keeps one history item for each child that the loader finds, then lets the base class read the
 * histories. A poll only invalidates the properties; commitProperties() passes the sheet to the
 * loader, and once loading has ended synchronize() matches the items to the children and calls
 * doPoll().
 */
#include "sheets/station/razorud_dynamic_table_query.h"

#include <QSet>

namespace sarvik {

// The items are derived from the children found on the server, so dataItems is marked transient.
KV_REGISTER(RazorudDynamicTableQuery, RazorudHistoryTableQuery, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "RazorudDynamicTableQuery")
    .include(drillDownMembers<RazorudDynamicTableQuery>)
    .property("dataItems", &RazorudDynamicTableQuery::dataItems, &RazorudDynamicTableQuery::setDataItems)
    .silent()
    .transient();

RazorudDynamicTableQuery::RazorudDynamicTableQuery() {
  addEventListener("update"_n, {this, &RazorudDynamicTableQuery::updateAsked});
}

bool RazorudDynamicTableQuery::poll(bool) {
  invalidateProperties();
  return true;
}

bool RazorudDynamicTableQuery::clearAll() {
  // The load is cancelled before the base class clears, because its end could lead to
  // synchronize(), which adds items and polls.
  loader().cancel();
  return RazorudHistoryTableQuery::clearAll();
}

void RazorudDynamicTableQuery::updateAsked() {
  if (parentDataDefinition()) loader().reloadAnew();
}

void RazorudDynamicTableQuery::passRollupOn() {
  // An item whose rollup changes polls by itself, through its setRollup().
  for (const Ref<RazorudHistoryItem>& item : items()) item->setRollup(rollup());
}

void RazorudDynamicTableQuery::commitProperties() {
  const bool isLoading = loader().commit(sheet(), DrillDownLoader::Kind::Series);
  // Having stopped loading is not enough: the children are used only once the loader has also
  // ended.
  if (!isLoading && loader().hasEnded()) synchronize();
}

void RazorudDynamicTableQuery::synchronize() {
  const std::vector<Ref<SarvikValue>> children = loader().children();
  QSet<const SarvikDataDefinition*> withoutItem;
  for (const Ref<SarvikValue>& child : children) withoutItem.insert(child->dataDefinition());
  // The set starts with all children's definitions, and each item strikes out its own. With
  // children A, B, C and items A, D, item D finds nothing to strike and is removed, while B and C
  // remain and get items below.
  for (const Ref<RazorudHistoryItem>& item : items())
    if (!withoutItem.remove(item->datadef())) dataItems()->removeItem(item);

  // Each child learns its own name sooner or later; columns that a document refers to can't wait for that.
  const QString point = parentDataDefinition() ? parentDataDefinition()->name() : QString();
  for (const Ref<SarvikValue>& child : children) {
    if (!withoutItem.contains(child->dataDefinition())) continue;
    const auto item = make<RazorudHistoryItem>();
    // Rollup and name are set before the item joins the list. Without a parent its poll() returns
    // at once, so no fetch starts for a half-made item.
    item->setRollup(rollup());
    item->setName(child->nodeName() + u'-' + point);
    item->setDatadef(child->dataDefinition());
    dataItems()->addItem(item);
  }
  doPoll(true);
}

}  // namespace sarvik
