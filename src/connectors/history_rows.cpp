/*
 * Turns the rows of a history into time and value pairs, in the order of the rows, and leaves out
 * those that cannot be used.
 */
#include "connectors/history_rows.h"

#include <cmath>

#include "core/numbers.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"

namespace sarvik {

Ref<ObservableList> readHistory(const std::vector<XmlView>& rows, SampleValues values,
                                SarvikValueSeries* series, const SampleTimeReader& readTime) {
  const bool isNumeric = values != SampleValues::Texts;
  std::vector<Value> samples;
  samples.reserve(rows.size());
  for (const XmlView& row : rows) {
    const auto [server, local] = readTime(row.child("c").text());
    Value value = row.child("c", 1).text();
    if (isNumeric) {
      QString digits = value.toText();
      if (values == SampleValues::GroupedNumbers) digits.remove(u',');
      // An empty cell becomes NaN without being parsed, and the test below then drops its row.
      value = digits.isEmpty() ? std::numeric_limits<double>::quiet_NaN() : textToNumber(digits);
    }
    // Only the server time decides. A text is kept even when it is empty.
    if (std::isnan(server.time) || (isNumeric && !std::isfinite(value.toNumber()))) continue;
    samples.emplace_back(make<SarvikTimeValuePair>(server, local, value, series));
  }
  return make<ObservableList>(std::move(samples));
}

}  // namespace sarvik
