#pragma once

#include "core/object.h"

namespace sarvik {

// What a value map reads: the value of a point or of another component's property. Sends "valueChanged".
class IMapValue : public Object {
  KV_OBJECT(IMapValue)

 public:
  virtual bool enabled() const = 0;
  virtual void setEnabled(bool enabled) = 0;
  virtual QString value() const = 0;
  virtual QString displayFullName() const = 0;
  virtual void setParent(const WeakRef<Object>& owner) = 0;
  virtual Ref<IMapValue> clone(Object* parent = nullptr) const = 0;  // without one: of the same parent
};

}  // namespace sarvik
