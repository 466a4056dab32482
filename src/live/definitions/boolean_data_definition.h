#pragma once

#include "live/definitions/enum_data_definition.h"

namespace sarvik {

// A point that is on or off. Its states are two, off first.
class SarvikBooleanDataDefinition : public SarvikEnumDataDefinition {
  KV_OBJECT(SarvikBooleanDataDefinition)

 public:
  SarvikBooleanDataDefinition();

 protected:
  void readFields(const Xml& element) override;
  QString stateName(const Value& value) const override;
};

}  // namespace sarvik
