#pragma once

#include "live/sarvik_enum_data_definition.h"

namespace sarvik {

// A point that is on or off. Its states are two, off first.
class SarvikBooleanDataDefinition : public SarvikEnumDataDefinition {
  KV_OBJECT(SarvikBooleanDataDefinition)

 public:
  SarvikBooleanDataDefinition();

  void read(const Xml& element) override;

 protected:
  QString stateName(const Value& value) const override;
};

}  // namespace sarvik
