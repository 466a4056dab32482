/*
 * Asks the station for a Haystack grid as text, parses it and puts its rows and columns into the
 * sheet as read-only data; without a station connector no request is made.
 */
#include "sheets/services/razorud_haystack_table_query.h"

#include "connectors/station/razorud_api.h"
#include "core/class_info.h"
#include "live/ords/runtime_context.h"
#include "sheets/services/zinc_table.h"

namespace sarvik {

KV_REGISTER(RazorudHaystackTableQuery, FetchingTableQuery, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "RazorudHaystackTableQuery");

bool RazorudHaystackTableQuery::doPoll() {
  const Ref<RazorudSarvikAPI> station = dynamic_cast<RazorudSarvikAPI*>(connector().get());
  if (!station) return false;
  // The host is captured when the question is asked, so the grid is parsed with that one even if
  // the context changes before the answer. An empty text leaves the sheet as it is.
  auto take = [this, host = ctx()->host()](const QString& text) {
    if (text.isEmpty()) return;
    const ZincTable table(SGrid(host, text), {});
    fillReadOnly(table.rows, table.columns);
  };
  station->getHaystack(fetch().answer(take), queryString_);
  return true;
}

}  // namespace sarvik
