/*
 * Reads label settings from a record whose members are all optional, and formats the numbers that
 * stand along a scale.
 */
#include "toolkit/gauges/tick_labels.h"

#include <cmath>

#include "core/class_info.h"
#include "platform/locale.h"

namespace sarvik {

TickLabels TickLabels::of(const Object& record) {
  const auto read = [&]<class T>(Name name, const T& otherwise) {
    return record.hasMember(name) ? fromValue<T>(record.get(name)) : otherwise;
  };
  // Supplies the default for each member that the record lacks.
  TickLabels labels;
  labels.minimum = read("minimum"_n, labels.minimum);
  labels.maximum = read("maximum"_n, labels.maximum);
  labels.shown = read("shown"_n, labels.shown);
  labels.precision = read("precision"_n, labels.precision);
  labels.scaling = read("scaling"_n, labels.scaling);
  if (record.hasMember("color"_n)) labels.color = fromValue<uint32_t>(record.get("color"_n));
  labels.bold = read("bold"_n, labels.bold);
  labels.units = read("units"_n, labels.units);
  return labels;
}

QString TickLabels::textOf(double value) const {
  // A scaling that isn't in the list has the index -1, so the power is 0 and the value stays as it
  // is. With "M", 2500000 is divided by 1000 squared and, without decimals, 2.5 becomes "3M".
  const auto thousands = int(QStringList{"K", "M", "B"}.indexOf(scaling)) + 1;
  QString text = formatNumber(value / std::pow(1000, thousands),
                              {.decimals = precision > 0 ? int(std::min(precision, 4.0)) : 0,
                               .groups = false,
                               .rounding = NumberFormat::Rounding::HalfUp});
  if (thousands > 0) text += scaling;
  return units.isEmpty() ? text : text + u' ' + units;
}

}  // namespace sarvik
