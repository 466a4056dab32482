#pragma once

#include "core/object.h"

namespace sarvik {

// Documents get null in place of the objects for which this answers true, in their scripts and in their
// bindings. A program that holds no secrets in its display tree leaves it unset.
inline bool (*isHiddenFromDocuments)(const Object& object) = nullptr;

inline bool isHidden(const Object* object) {
  return object && isHiddenFromDocuments && isHiddenFromDocuments(*object);
}

}  // namespace sarvik
