/*
 * A poll passes its request to the SingleFetch, which sends it on a later frame, and returns true
 * without a sheet so that the timer lets go.
 */
#include "sheets/queries/fetching_table_query.h"

#include "core/class_info.h"
#include "live/ords/runtime_context.h"

namespace sarvik {

KV_REGISTER(FetchingTableQuery, TableQueryBase, "com.tolvane.sarvik.datatypes");

bool FetchingTableQuery::poll(bool force) {
  if (force) fetch_.outdate();
  if (!sheet()) return true;
  // An interval of 120 seconds gives a limit of 150000 milliseconds. Sheet and question are tested
  // again when sending, as either may be gone by then.
  if (hasQuestion())
    fetch_.begin((interval() + 30.0) * 1000, [this] { return sheet() && hasQuestion() && doPoll(); });
  return false;
}

Ref<ISarvikAPI> FetchingTableQuery::connector() const {
  const SarvikRuntimeContext* context = ctx();
  return context ? SarvikAPI::getInstance(context->host()) : nullptr;
}

}  // namespace sarvik
