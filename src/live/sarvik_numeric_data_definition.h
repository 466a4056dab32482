#pragma once

#include "live/sarvik_data_definition.h"

namespace sarvik {

// A point that holds a number, with decimals and a unit.
class SarvikNumericDataDefinition : public SarvikDataDefinition {
  KV_OBJECT(SarvikNumericDataDefinition)

 public:
  SarvikNumericDataDefinition();

  void read(const Xml& element) override;
  Value getValue(const Value& value) const override;
  Value getFormatedValue(const Value& value) const override;
  QString getFormatedName() const override;
  QString getFormatedBaseName() const override;
  Ref<ObservableList> postProcessTrendData(const Ref<ObservableList>& samples) const override;
};

}  // namespace sarvik
