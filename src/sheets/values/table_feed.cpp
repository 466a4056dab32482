/*
 * Finds the table feed, row and cell contents behind what a chart shows, and decides which table
 * changes matter to a feed. Rows are found through the number an item keeps under "row".
 */
#include "sheets/values/table_feed.h"

#include "live/values/time_value_pair.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "runtime/texts/type_util.h"
#include "sheets/values/table_query_value.h"
#include "sheets/values/table_value_series.h"

namespace sarvik {

// targetProperty_ comes first, then the table's parent; with neither there is no holder.
Object* TableFeed::tableHolder() const {
  return targetProperty_ || !table_ ? targetProperty_.get() : table_->parent().get();
}

bool TableFeed::concerns(const TableChangeEvent& event) const {
  return event.sheetid() == sheetid_ &&
         std::ranges::any_of(readColumns() << rField_, [&](const QString& column) {
           // A column that is not set has an empty name and must not count as a match.
           return !column.isEmpty() && event.affects(column);
         });
}

const TableFeed* TableFeed::of(const Object& item) {
  if (const auto* value = dynamic_cast<const TableQueryValue*>(&item)) return value->tableQuery();
  const auto* sample = dynamic_cast<const SarvikTimeValuePair*>(&item);
  // A sample outside a table series fails the cast and so has no feed.
  return sample ? dynamic_cast<TableValueSeries*>(sample->sarvikValueSeries()) : nullptr;
}

Ref<Object> TableFeed::rowOf(const Object& item) {
  const TableFeed* feed = of(item);
  const KvTableSheet* sheet = feed ? feed->sheet() : nullptr;
  const QString row = textOf(&item, "row"_n);
  return sheet && !row.isEmpty() ? itemAt(sheet->rows(), Value(row).toInt()).object() : nullptr;
}

double numberInCell(const Value& cell) {
  return cell.isNumber() ? cell.toNumber() : SarvikTypeUtil::string2Number_NaN(fromValue<QString>(cell));
}

Date dateInCell(const Value& cell) {
  return cell.isDate() ? cell.date() : SarvikTypeUtil::string2Date(fromValue<QString>(cell), false);
}

}  // namespace sarvik
