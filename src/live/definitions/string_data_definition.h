#pragma once

#include "live/definitions/data_definition.h"

namespace sarvik {

// A point that holds a text, and nothing but texts.
class SarvikStringDataDefinition : public SarvikDataDefinition {
  KV_OBJECT(SarvikStringDataDefinition)

 public:
  Value getValue(const Value& value) const override;
  Value getFormatedValue(const Value& value) const override { return getValue(value); }
};

}  // namespace sarvik
