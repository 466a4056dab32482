#pragma once

#include "core/list.h"

namespace sarvik {

// Copies through what documents keep of an object: see storedMembers().

inline bool isBaseType(const Value& value) {
  return value.isSimple() || value.isNone();
}

Ref<Object> createNewInstance(const Object* object);  // of the same class; none for none

// Writes what the source's class keeps and the target takes; a dynamic target takes all of it.
void copyProperties(const Object& source, Object& target);
void copyPropertiesInSafeMode(const Object& source, Object& target);  // only what the target has already

Ref<Object> shallowCopy(const Object* object);
// With all that hangs on it. What is met twice is copied once, and objects without a description, such as
// rows and dates, are shared.
Value deepCopy(const Value& value);

// The first item whose field is loosely equal to the value; none without one.
Value findObject(const List* items, Name field, const Value& value);

}  // namespace sarvik
