/*
 * Reduces the cells of a column to one value, given as text. The key decides how a cell without a
 * number counts: for 4, "x" and 8 the average is (4 + 8) / 2 = 6, while the minimum is 0.
 */
#include "charts/tables/column_aggregate.h"

#include <numeric>

#include "core/numbers.h"
#include "runtime/texts/type_util.h"
#include "sheets/values/table_feed.h"

namespace sarvik {

// A number that is NaN becomes 0 too, so it can't spoil a comparison.
double numberOrZero(const Value& cell) {
  if (!cell.isNumber()) return SarvikTypeUtil::string2Number_0(fromValue<QString>(cell));
  return std::isnan(cell.toNumber()) ? 0 : cell.toNumber();
}

Value aggregateOf(const std::vector<Value>& cells, const QString& key) {
  if (cells.empty()) return "";
  if (key == u"first") return fromValue<QString>(cells.front());
  const bool isExtreme = key == u"min" || key == u"max";
  std::vector<double> numbers;
  for (const Value& cell : cells)
    if (const double number = isExtreme ? numberOrZero(cell) : numberInCell(cell); !std::isnan(number))
      numbers.push_back(number);
  if (isExtreme) return numberToText(key == u"min" ? std::ranges::min(numbers) : std::ranges::max(numbers));
  // Without any numbers the sum is 0, but the average is "", as there is nothing to divide by.
  const double sum = std::accumulate(numbers.begin(), numbers.end(), 0.0);
  if (key == u"sum") return numberToText(sum);
  return key == u"average" && !numbers.empty() ? numberToText(sum / double(numbers.size()))
                                               : QStringLiteral("");
}

}  // namespace sarvik
