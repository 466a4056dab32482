#pragma once

#include "core/object.h"

namespace sarvik {

// One state of a point: what the server sends, and what people read.
class SarvikEnumValue : public Object {
  KV_OBJECT(SarvikEnumValue)
  KV_MEMBER(QString, name, setName)
  KV_MEMBER(QString, value, setValue)

 public:
  SarvikEnumValue() = default;
  SarvikEnumValue(const QString& name, const QString& value) : name_(name), value_(value) {}
};

}  // namespace sarvik
