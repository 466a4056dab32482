#pragma once

#include <span>

#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"

// Histories side by side. A row is a record of one sample time, as "timestamp", "timestampNumeric" and
// "formattedTimestamp", with a field for each series.
namespace sarvik::HistoryMerge {

struct Field {
  Ref<SarvikValueSeries> series;  // none for an item that is no series
  Name key;
};
using Fields = std::vector<Field>;
using KeyOf = QString (*)(const SarvikValueSeries& series);
using Formatter = std::function<Value(SarvikTimeValuePair& sample)>;

// One for each item. A key that came before gets "_2", "_3" behind it: the mean and the maximum of one point
// are two columns.
Fields fieldsOf(const ObservableList* items, KeyOf keyOf);

// Ascending; samples without a time are left out. The first series that has a time says whether its text is
// in UTC.
struct Time {
  double time;
  bool isUtc;
};
std::vector<Time> distinctTimes(const Fields& fields,
                                const std::function<bool(const SarvikValueSeries&)>& isUtc);
// A row for each of them, without cells.
std::vector<Value> timeRows(const Fields& fields, const std::function<bool(const SarvikValueSeries&)>& isUtc);

// Where the row of the same time stands among others, which ascend; -1 without one.
int indexOfSameTime(const Value& row, const ObservableList& rows);

// Gives each row the first sample of its time, or "".
void fillCells(std::span<const Value> rows, std::span<const Field> fields, const Formatter& formatter = {});

}  // namespace sarvik::HistoryMerge
