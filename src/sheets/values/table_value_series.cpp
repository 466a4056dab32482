#include "sheets/values/table_value_series.h"

#include "core/class_info.h"
#include "live/values/time_value_pair.h"
#include "runtime/objects/members.h"
#include "runtime/objects/object_copy.h"
#include "sheets/values/table_data_definition.h"

namespace sarvik {

KV_REGISTER(TableValueSeries, SarvikValueSeries, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "TableValueSeries")
    .property("xField", &TableValueSeries::xField, &TableValueSeries::setXField)
    .property("yField", &TableValueSeries::yField, &TableValueSeries::setYField)
    .include([](auto& builder) { TableValueSeries::addFeedMembers(builder); });

TableValueSeries::TableValueSeries() {
  storeDefinition(make<TableDataDefinition>());
  dataDefinition()->setParent(this);
}

void TableValueSeries::setXField(const QString& column) {
  setThenRefill(xField_, safeFieldName(column), "xField"_n);
}

void TableValueSeries::setYField(const QString& column) {
  setThenRefill(yField_, safeFieldName(column), "yField"_n);
}

Ref<IMapValue> TableValueSeries::clone(Object*) const {
  const auto copy = make<TableValueSeries>();
  copyProperties(*this, *copy);
  return copy;
}

bool TableValueSeries::canRefill() const {
  return table_ && !xField_.isEmpty() && !yField_.isEmpty() && !xAxis_.type.isEmpty() &&
         !yAxis_.type.isEmpty();
}

void TableValueSeries::refill() {
  const std::vector<Value> rows = sheet() ? sheet()->rows()->toArray() : std::vector<Value>();
  if (isOverTime()) detectInterval(rows);
  getTrendReturn(samplesOf(rows));
}

Ref<ObservableList> TableValueSeries::samplesOf(const std::vector<Value>& rows) {
  constexpr Date never{std::numeric_limits<double>::quiet_NaN()};
  const Name xColumn = xField_, yColumn = yField_, rColumn = rField_;
  const bool overTime = isOverTime();
  std::vector<Value> samples;
  for (size_t i = 0; i < rows.size(); ++i) {
    const double y = numberInCell(fieldOf(rows[i].object(), yColumn));
    const Value xCell = fieldOf(rows[i].object(), xColumn);
    const Date time = overTime ? dateInCell(xCell) : never;
    if (std::isnan(y) || (overTime && std::isnan(time.time))) continue;
    const Value x = overTime ? Value(time) : Value(numberInCell(xCell));
    const Value radius =
        rField_.isEmpty() ? Value(nullptr) : Value(numberInCell(fieldOf(rows[i].object(), rColumn)));
    samples.emplace_back(make<SarvikTimeValuePair>(time, time, y, this, x, radius, QString::number(i)));
  }
  return make<ObservableList>(std::move(samples));
}

// The first row of a history often stands apart, at the start of its range.
void TableValueSeries::detectInterval(const std::vector<Value>& rows) {
  if (rows.size() < 2) return;
  const size_t first = rows.size() > 2 ? 1 : 0;
  const auto timeAt = [&](size_t row) { return dateInCell(fieldOf(rows[row].object(), xField_)).time; };
  const double minutes = (timeAt(first + 1) - timeAt(first)) / 60'000;
  const std::vector<Value> intervals = intervalCollection()->toArray();
  const auto fitting = std::find_if(intervals.rbegin(), intervals.rend(), [minutes](const Value& entry) {
    const double length = fieldOf(entry.object(), "interval"_n).toNumber();
    return std::abs(minutes - length) / length < 0.1;
  });
  setInterval(fitting == intervals.rend() ? QStringLiteral("")
                                          : fieldOf(fitting->object(), "data"_n).toText());
}

}  // namespace sarvik
