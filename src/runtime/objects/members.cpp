#include "runtime/objects/members.h"

namespace sarvik {

Ref<Object> memberOf(const Object* object, Name name) {
  return object ? object->get(name).object() : nullptr;
}

QString textOf(const Object* object, Name name) {
  const Value value = object ? object->get(name) : Value();
  return value.isNone() ? QStringLiteral("") : value.toText();
}

}  // namespace sarvik
