#pragma once

#include "core/class_info.h"

namespace sarvik::fuzz {

using Classes = std::vector<const ClassInfo*>;

// In the order of their names, so that an input means the same however the program was linked.
const Classes& concreteClasses(const ClassInfo& kind);
const Classes& elementsOfKind(const ClassInfo& kind);  // those that documents can hold

std::vector<const StyleInfo*> stylesOf(const ClassInfo& type);

}  // namespace sarvik::fuzz
