#pragma once

#include "connectors/station/razorud_object.h"

namespace sarvik {

// A point that holds a number. Its child "out" has the `value`, and "facets" say how it is shown: `precision`
// is the count of its decimals, `units` stand behind it.
class BaseNumericValueObject : public RazorudObject {
  KV_OBJECT(BaseNumericValueObject)
  KV_MEMBER(double, rawValue, setRawValue, 0)
  KV_MEMBER(double, roundedValue, setRoundedValue, 0)
  KV_MEMBER(QString, formatedValue, setFormatedValue, "")

 public:
  double roundValue(double value) const;    // not-a-number without facets
  QString formatValue(double value) const;  // "21.5 °C"; "" without facets
  void valuesUpdated() override;

  QString toFormatedString() const override { return formatValue(outValue()); }
  QString toText() const override { return Value(outValue()).toText(); }
  Value valueOf() const override { return outValue(); }

 private:
  double outValue() const;
};

}  // namespace sarvik
