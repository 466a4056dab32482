/*
 * Gives functions their text and lets a registered method be called by name on a weakly held
 * object.
 */
#include "core/function.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Function, Object, "");

QString Function::toText() const {
  return QStringLiteral("function Function() {}");
}

Value BoundMethod::invoke(const Arguments& arguments) const {
  // Holds the object during the call; if it is already gone, the result is an empty value.
  const Ref<Object> object = object_.get();
  return object ? object->call(method_, arguments) : Value();
}

bool BoundMethod::equals(const Object& other) const {
  auto* bound = dynamic_cast<const BoundMethod*>(&other);
  return bound && bound->object_.get() == object_.get() && bound->method_ == method_;
}

}  // namespace sarvik
