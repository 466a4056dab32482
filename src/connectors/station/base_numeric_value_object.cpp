/*
 * Derives the shown forms of a number from the children "out" and "facets". When values arrive,
 * valuesUpdated reads the number once and passes it through rounding and formatting into the three
 * members.
 */
#include "connectors/station/base_numeric_value_object.h"

#include "core/class_info.h"
#include "core/numbers.h"

namespace sarvik {

KV_REGISTER(BaseNumericValueObject, RazorudObject, "")
    .method("roundValue", &BaseNumericValueObject::roundValue)
    .method("formatValue", &BaseNumericValueObject::formatValue);

double BaseNumericValueObject::outValue() const {
  const RazorudObject* out = getChild("out");
  return out ? out->get("value"_n).toNumber() : std::numeric_limits<double>::quiet_NaN();
}

double BaseNumericValueObject::roundValue(double value) const {
  const RazorudObject* facets = getChild("facets");
  if (!facets) return std::numeric_limits<double>::quiet_NaN();
  // Rounds by way of the text: with a precision of 1, 21.46 becomes "21.5" and then 21.5.
  return textToNumber(toFixed(value, facets->get("precision"_n).toInt()));
}

QString BaseNumericValueObject::formatValue(double value) const {
  const RazorudObject* facets = getChild("facets");
  if (!facets) return "";
  return numberToText(roundValue(value)) + u' ' + fromValue<QString>(facets->get("units"_n));
}

void BaseNumericValueObject::valuesUpdated() {
  const double value = outValue();
  setRoundedValue(roundValue(value));
  setFormatedValue(formatValue(value));
  // Set after the two derived members, so whoever sees the new raw value finds them up to date.
  setRawValue(value);
}

}  // namespace sarvik
