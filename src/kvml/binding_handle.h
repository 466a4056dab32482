#pragma once

#include "core/object.h"

namespace sarvik {

// One binding as callers see it: a property or style of the target follows the source, or one property of the
// source. Documents declare bindings, and code makes them through KVMLBindingUtils.
class BindingHandle : public Object {
  KV_OBJECT(BindingHandle)

 public:
  virtual Object* target() const = 0;
  virtual Name targetProperty() const = 0;  // or the style
  virtual Object* source() const = 0;       // none while it isn't found
  virtual Name sourceProperty() const = 0;  // empty: the source itself
  Value sourceValue() const;
};

}  // namespace sarvik
