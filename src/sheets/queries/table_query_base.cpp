/*
 * Links a query to its sheet and to the shared timers. Attaching a sheet puts the query on the
 * timer and polls at once through the virtual poll(), which subclasses must override. Property
 * changes are gathered under commitPending_ and handed over in one commitProperties().
 */
#include "sheets/queries/table_query_base.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/frames.h"
#include "live/ords/runtime_context_manager.h"
#include "runtime/timing/timer.h"
#include "sheets/model/table_sheet.h"

namespace sarvik {

KV_INTERFACE(ITableQuery, "com.tolvane.sarvik.datatypes");

KV_REGISTER(TableQueryBase, Object, "com.tolvane.sarvik.datatypes")
    .abstract()
    .implements<ITableQuery>()
    .implements<INeedClear>()
    .property("parent", &TableQueryBase::parent, &TableQueryBase::setParent)
    .transient()
    .silent()
    .property("interval", &TableQueryBase::interval, &TableQueryBase::setInterval)
    .property("update", &TableQueryBase::update, &TableQueryBase::setUpdate)
    .bindingOnly()
    .property("isPolling", &TableQueryBase::isPolling)
    .changes("isPollingChanged")
    .method("poll", &TableQueryBase::poll)
    .event("update");

KvTableSheet* TableQueryBase::sheet() const {
  return static_cast<KvTableSheet*>(sheet_.get());
}

void TableQueryBase::setParent(Object* sheet) {
  sheet_ = dynamic_cast<KvTableSheet*>(sheet);
  // This leaves and joins the timer even if there was a sheet before, so a query that a poll had
  // taken off is polled again. It comes before the poll, whose result is not used here.
  setHasTaker(bool(sheet_));
  if (sheet_) poll(true);
}

void TableQueryBase::setIsPolling(bool polling) {
  assign(isPolling_, polling, "isPolling"_n);
}

SarvikRuntimeContext* TableQueryBase::ctx() const {
  return SarvikRuntimeContextManager::getContextForObject(const_cast<TableQueryBase*>(this), false);
}

bool TableQueryBase::poll(bool) {
  throw Error(QStringLiteral("Method 'poll' is abstract and must be overridden"));
}

void TableQueryBase::fillReadOnly(const Value& rows, const Value& columns) {
  // The reference keeps the sheet alive while its listeners react to the new rows.
  const Ref<KvTableSheet> filled = sheet();
  if (!filled) return;
  filled->assign(rows, columns);
  filled->setReadOnly(true);
}

void TableQueryBase::invalidateProperties() {
  // The flag lets just the first of several calls register a callback. Later calls are covered by
  // the same run.
  if (!std::exchange(commitPending_, true))
    SarvikTimer::getTimerMs(COMMIT_DUTY).addCallback(this, &TableQueryBase::validateProperties);
}

bool TableQueryBase::validateProperties() {
  if (std::exchange(commitPending_, false)) commitProperties();
  // True takes the callback off the timer, so it runs once for each registration.
  return true;
}

bool TableQueryBase::clearAll() {
  // The call is virtual, so a subclass can save edits and remove its listeners while it detaches.
  setParent(nullptr);
  return true;
}

}  // namespace sarvik
