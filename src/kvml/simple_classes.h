#pragma once

#include "core/class_info.h"

namespace sarvik {

// Texts, numbers and Booleans are no objects, but documents have elements for them: "String", "Number",
// "Boolean", "int" and "uint". Their classes make nothing.
template <Value::Kind kind>
struct SimpleClass {
  SimpleClass() = delete;
  static const ClassInfo& info() { return classInfoOf<SimpleClass>(); }
};

bool isSimpleClass(const ClassInfo& classInfo);

// The value as the simple class holds it.
Value toSimpleValue(const Value& value, const ClassInfo& classInfo);

}  // namespace sarvik
