/*
 * Reads members by name and turns a missing object into an undefined value, no object or empty
 * text, so callers need no null check.
 */
#include "runtime/objects/members.h"

namespace sarvik {

Value fieldOf(const Object* object, Name name) {
  return object ? object->get(name) : Value();
}

Ref<Object> memberOf(const Object* object, Name name) {
  return fieldOf(object, name).object();
}

QString textOf(const Object* object, Name name) {
  const Value value = fieldOf(object, name);
  return value.isNone() ? QStringLiteral("") : value.toText();
}

}  // namespace sarvik
