/*
 * Supplies what tokens in texts about chart items are replaced by: the columns of an item's table
 * row and a slice's percentage.
 */
#include "charts/tips/tip_tokens.h"

#include "core/numbers.h"
#include "sheets/values/table_feed.h"

namespace sarvik::charts {

bool addTableRow(const Object& item, std::vector<TokenSource>& sources) {
  if (!TableFeed::of(item)) return true;
  const Ref<Object> row = TableFeed::rowOf(item);
  if (row) sources.push_back(membersOf(row));
  return row;
}

QString wholePercent(double percent) {
  return numberToText(std::trunc(percent)) + QLatin1Char('%');
}

// The name is compared first, so other tokens do not use up the single showing.
TokenSource percentValue(double percent) {
  return [percent, isShown = false](const QString& name) mutable -> std::optional<QString> {
    if (name != u"percentValue" || std::exchange(isShown, true)) return {};
    return wholePercent(percent);
  };
}

}  // namespace sarvik::charts
