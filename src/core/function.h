#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

// Something that can be called with values: an action of ours, a method bound to its object, a script's
// function.
class Function : public Object {
  KV_OBJECT(Function)

 public:
  using Action = std::function<Value(const Arguments&)>;

  Function() = default;
  explicit Function(Action action) : action_(std::move(action)) {}

  virtual Value invoke(const Arguments& arguments = {}) const {
    return action_ ? action_(arguments) : Value();
  }
  QString toText() const override;

 private:
  Action action_;
};

// A registered method with its object. Two are equal when both are; it does not keep the object alive.
class BoundMethod : public Function {
 public:
  BoundMethod(Object* object, Name method) : object_(object), method_(method) {}

  Value invoke(const Arguments& arguments) const override;
  bool equals(const Object& other) const override;

 private:
  WeakRef<Object> object_;
  Name method_;
};

}  // namespace sarvik
