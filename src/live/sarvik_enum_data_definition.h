#pragma once

#include "live/sarvik_data_definition.h"

namespace sarvik {

// A point that is in one of several states.
class SarvikEnumDataDefinition : public SarvikDataDefinition {
  KV_OBJECT(SarvikEnumDataDefinition)
  KV_MEMBER(Ref<ObservableList>, valueList, setValueList)  // of SarvikEnumValue

 public:
  SarvikEnumDataDefinition();

  QString getValueName(const QString& value) const;  // "" for an unknown one
  QString getValueFromName(const QString& name) const;

  void read(const Xml& element) override;
  void copyTo(SarvikDataDefinition& target) const override;
  Value getValue(const Value& value) const override { return stateName(value); }
  Value getFormatedValue(const Value& value) const override { return stateName(value); }
  Ref<ObservableList> postProcessTrendData(const Ref<ObservableList>& samples) const override;

 protected:
  virtual QString stateName(const Value& value) const;
};

}  // namespace sarvik
