/*
 * Merges the samples of several series into rows by time. distinctTimes gathers the times,
 * timeRows makes a record of each, and fillCells then goes through the rows once for each series
 * and writes its field. Rows and samples must both ascend in time, because the walk through a
 * series does not turn back.
 */
#include "tables/histories/history_merge.h"

#include <QSet>

#include "live/definitions/numeric_data_definition.h"
#include "runtime/objects/list_items.h"
#include "runtime/texts/globalization.h"

namespace sarvik::HistoryMerge {

namespace {

// Goes through the samples of a series that have a time, without a copy of them.
class SampleWalk {
 public:
  explicit SampleWalk(const SarvikValueSeries* series) : samples_(series ? series->series().get() : nullptr) {
    next();
  }

  SarvikTimeValuePair* sample() const { return sample_; }  // none at the end
  double time() const { return time_; }
  // Passes over items that are no samples and samples whose time is NaN, so that time() can be
  // compared as long as there is a sample.
  void next() {
    while (samples_ && index_ < samples_->length()) {
      sample_ = samples_->getItemAt(index_++).as<SarvikTimeValuePair>();
      time_ = sample_ ? sample_->timestamp().time : NAN;
      if (!std::isnan(time_)) return;
    }
    sample_ = nullptr;
  }

 private:
  Ref<ObservableList> samples_;
  Ref<SarvikTimeValuePair> sample_;
  double time_ = 0;
  int index_ = 0;
};

Value cellOf(const SarvikValueSeries& series, const SarvikTimeValuePair& sample) {
  const auto* numeric = dynamic_cast<const SarvikNumericDataDefinition*>(series.dataDefinition().get());
  return numeric ? numeric->getFormatedValue(sample.value()) : sample.value();
}

// Moves through rows and samples side by side. With rows at 1, 2 and 3 and samples at 1, 1 and 3,
// row 1 takes the first sample, row 2 skips the second and gets "", and row 3 takes the last.
void fillField(std::span<const Value> rows, const Field& field, const Formatter& formatter) {
  SampleWalk walk(field.series);
  const Value blank = "";
  for (const Value& item : rows) {
    Object* row = item.object();
    if (!row) continue;
    const double time = row->get("timestampNumeric"_n).toNumber();
    while (walk.sample() && walk.time() < time) walk.next();
    // Exact equality is enough, since timeRows copies its times from the samples themselves.
    if (!walk.sample() || walk.time() != time) {
      row->set(field.key, blank);
      continue;
    }
    row->set(field.key, formatter ? formatter(*walk.sample()) : cellOf(*field.series, *walk.sample()));
    walk.next();
  }
}

}  // namespace

Fields fieldsOf(const ObservableList* items, KeyOf keyOf) {
  Fields fields;
  QSet<QString> taken{QString()};  // series of a table have neither node nor name
  for (const Value& item : itemsOf(items)) {
    auto* series = item.as<SarvikValueSeries>();
    const QString plain = series ? keyOf(*series) : QString();
    QString key = plain;
    // Two series with the key "a" become "a" and "a_2". The empty key counts as taken from the
    // start, so the first item without a key gets "_2" and the next "_3".
    for (int count = 2; taken.contains(key); ++count) key = plain + u'_' + QString::number(count);
    taken.insert(key);
    fields.push_back({series, key});
  }
  return fields;
}

std::vector<Time> distinctTimes(const Fields& fields,
                                const std::function<bool(const SarvikValueSeries&)>& isUtc) {
  std::vector<Time> times;
  for (const Field& field : fields) {
    const bool utc = field.series && isUtc(*field.series);
    for (SampleWalk walk(field.series); walk.sample(); walk.next()) times.push_back({walk.time(), utc});
  }
  // Stable, so that equal times stay in the order of the fields and the first one, which unique
  // keeps, brings the UTC flag of the earliest series.
  std::ranges::stable_sort(times, {}, &Time::time);
  const auto repeats = std::ranges::unique(times, {}, &Time::time);
  times.erase(repeats.begin(), repeats.end());
  return times;
}

std::vector<Value> timeRows(const Fields& fields,
                            const std::function<bool(const SarvikValueSeries&)>& isUtc) {
  const std::vector<Time> times = distinctTimes(fields, isUtc);
  std::vector<Value> rows;
  rows.reserve(times.size());
  for (const auto& [time, utc] : times)
    rows.emplace_back(
        Record::of({{"timestamp"_n, Date{time}},
                    {"timestampNumeric"_n, time},
                    {"formattedTimestamp"_n, SarvikGlobalization::formatDateTimeShort({time}, utc)}}));
  return rows;
}

int indexOfSameTime(const Value& row, const ObservableList& rows) {
  const auto timeOf = [](const Value& each) {
    return each.isObject() ? each.object()->get("timestampNumeric"_n).toNumber() : NAN;
  };
  const std::vector<Value>& items = rows.source()->items();
  // The search halves the list and so needs ascending rows. An item that is no object has the time
  // NaN, which equals nothing, and the answer is -1.
  const auto found = std::ranges::lower_bound(items, timeOf(row), {}, timeOf);
  return found != items.end() && timeOf(*found) == timeOf(row) ? int(found - items.begin()) : -1;
}

// A field without a series is passed over, so its key is not set in the rows, not even to "".
void fillCells(std::span<const Value> rows, std::span<const Field> fields, const Formatter& formatter) {
  for (const Field& field : fields)
    if (field.series) fillField(rows, field, formatter);
}

}  // namespace sarvik::HistoryMerge
