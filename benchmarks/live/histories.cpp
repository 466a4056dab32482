/*
 * Fills one value series with 100,000 samples: once between two readings of held memory, for the
 * bytes a sample takes, then five more times for the shortest loading time.
 */
#include "core/clock.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "measure.h"

namespace sarvik {

void measureHistories() {
  constexpr int count = 100'000;
  ManualClock clock;
  const auto series = make<SarvikValueSeries>();
  const auto definition = make<SarvikNumericDataDefinition>();
  definition->setPrecision(QStringLiteral("1"));
  definition->setNoUpdate(true);
  series->setDataDefinition(definition);
  auto load = [&] {
    std::vector<Value> samples;
    samples.reserve(count);
    for (int i = 0; i < count; ++i) {
      // One sample a minute, so the series spans about 69 days. The remainder is taken before the
      // division: i = 150 gives 20 + 50 / 7.0, about 27.1.
      const Date time{1.7e12 + i * 60'000.0};
      samples.emplace_back(make<SarvikTimeValuePair>(time, time, 20 + i % 100 / 7.0, series));
    }
    series->getTrendReturn(make<ObservableList>(std::move(samples)));
  };
  const double before = measure::heldMemory();
  load();
  measure::print("memory of a sample", (measure::heldMemory() - before) / count, "B", "100");
  measure::print("a series of 100,000 samples", measure::best(5, load), "ms", "150");
}

}  // namespace sarvik
