#pragma once

#include "live/definitions/data_definition.h"

namespace sarvik {

// A point that holds a number, with decimals and a unit.
class SarvikNumericDataDefinition : public SarvikDataDefinition {
  KV_OBJECT(SarvikNumericDataDefinition)

 public:
  SarvikNumericDataDefinition();

  Value getValue(const Value& value) const override;
  Value getFormatedValue(const Value& value) const override;
  QString getFormatedName() const override;
  QString getFormatedBaseName() const override;
  std::vector<Value> postProcessTrendData(std::vector<Value> samples) const override;

 protected:
  void readFields(const Xml& element) override;
};

}  // namespace sarvik
