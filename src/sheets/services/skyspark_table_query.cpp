/*
 * Sends an expression to the analytics server at the context's host and fills the sheet,
 * read-only, with the grid that comes back. ZincTable does the conversion, with the naming and
 * display options of this query.
 */
#include "sheets/services/skyspark_table_query.h"

#include <QRegularExpression>

#include "connectors/skyspark/zinc_loader.h"
#include "core/class_info.h"
#include "live/ords/runtime_context.h"
#include "sheets/services/zinc_table.h"

namespace sarvik {

KV_REGISTER(SkysparkTableQuery, FetchingTableQuery, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SkysparkTableQuery")
    .property("queryString", &SkysparkTableQuery::queryString, &SkysparkTableQuery::setQueryString);

void SkysparkTableQuery::setQueryString(const QString& expression) {
  // Only a prefix is cut: "station:|expr:/readAll(site)" and "expr:/readAll(site)" both become
  // "readAll(site)".
  static const QRegularExpression scheme(QStringLiteral(R"(^(station:\|)?expr:/)"));
  if (same(expression, queryString_)) return;
  assign(queryString_, QString(expression).remove(scheme), "queryString"_n);
  pollAnew();
}

bool SkysparkTableQuery::doPoll() {
  const SarvikRuntimeContext* context = ctx();
  if (!context) return false;
  auto take = [this](const SGrid& grid) {
    // The options are read when the answer arrives, not when the question is sent.
    const ZincTable table(grid, {columnNameField_, includeMetaDis_});
    fillReadOnly(table.rows, table.columns);
  };
  ZincLoader::getInstance(context->host()).loadGrid(queryString_, fetch().answer(take));
  return true;
}

}  // namespace sarvik
