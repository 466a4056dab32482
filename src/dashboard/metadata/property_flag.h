#pragma once

#include "core/object.h"

namespace sarvik {

// One named option of a property's editor line, such as "includeInMenu".
class PropertyFlag : public Object {
  KV_OBJECT(PropertyFlag)
  KV_MEMBER(QString, name, setName)
  KV_MEMBER(Value, value, setValue, nullptr)

 public:
  PropertyFlag() = default;
  explicit PropertyFlag(const QString& name, const Value& value = nullptr) : name_(name), value_(value) {}
};

}  // namespace sarvik
