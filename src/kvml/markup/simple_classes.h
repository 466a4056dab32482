#pragma once

#include "core/class_info.h"

namespace sarvik {

// Texts, numbers and Booleans are no objects, but documents have elements for them: "String", "Number",
// "Boolean", "int" and "uint". Their classes make nothing.

// Which value the class stands for; undefined for a class of objects.
Value::Kind simpleKind(const ClassInfo& classInfo);
inline bool isSimpleClass(const ClassInfo& classInfo) {
  return simpleKind(classInfo) != Value::Kind::Undefined;
}

// Whether the property is declared as one of them: writers make an attribute of its value.
bool isSimpleProperty(const Property& property);

}  // namespace sarvik
