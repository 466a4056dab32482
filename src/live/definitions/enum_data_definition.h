#pragma once

#include "live/definitions/data_definition.h"
#include "live/definitions/enum_value.h"

namespace sarvik {

// A point that is in one of several states.
class SarvikEnumDataDefinition : public SarvikDataDefinition {
  KV_OBJECT(SarvikEnumDataDefinition)
  KV_MEMBER(Ref<ObservableList>, valueList, setValueList)  // of SarvikEnumValue

 public:
  SarvikEnumDataDefinition();

  QString getValueName(const QString& value) const;     // "" for an unknown one
  QString getValueFromName(const QString& name) const;  // a value is its own name; else the first state's

  void copyTo(SarvikDataDefinition& target) const override;
  Value getValue(const Value& value) const override { return stateName(value); }
  Value getFormatedValue(const Value& value) const override { return stateName(value); }
  std::vector<Value> postProcessTrendData(std::vector<Value> samples) const override;

 protected:
  void readFields(const Xml& element) override;
  virtual QString stateName(const Value& value) const;

 private:
  template <class Test>
  SarvikEnumValue* findState(const Test& test) const;
};

}  // namespace sarvik
