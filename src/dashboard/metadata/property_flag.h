#pragma once

#include "core/object.h"

namespace sarvik {

// One named option of a property's editor line, such as "includeInMenu".
class PropertyFlag : public Object {
  KV_OBJECT(PropertyFlag)
  KV_MEMBER(QString, name, setName)

 public:
  PropertyFlag() = default;
  explicit PropertyFlag(const QString& name, const Value& value = nullptr) : name_(name), value_(value) {}

  virtual Value value() const { return value_; }
  virtual void setValue(const Value& value) { assign(value_, value, "value"_n); }

 protected:
  Value value_ = nullptr;
};

}  // namespace sarvik
