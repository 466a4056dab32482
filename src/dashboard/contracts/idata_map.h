#pragma once

#include "live/contracts/imap_value.h"

namespace sarvik {

// A value map, itself an Object: it makes of what it reads the `value` that a component's property is bound
// to.
class IDataMap {
 public:
  static const ClassInfo& staticClass();
  virtual ~IDataMap() = default;

  virtual IMapValue* sarvikValue() const = 0;  // what it reads: a live value or an IPropertyValue
  virtual void setSarvikValue(IMapValue* source) = 0;
  virtual void setParent(const WeakRef<Object>& list) = 0;  // of its container
  virtual Ref<Object> clone() const = 0;                    // it reads a clone of what this one reads
};

// What a value map reads when that is a member of another object.
class IPropertyValue {
 public:
  static const ClassInfo& staticClass();
  virtual ~IPropertyValue() = default;

  virtual Object* target() const = 0;
  virtual void setTarget(const Ref<Object>& target) = 0;
  virtual Name field() const = 0;
  virtual IDataMap* map() const = 0;  // its `parent`
};

}  // namespace sarvik
