#pragma once

#include "core/object.h"

namespace sarvik {

// Scripts get null in place of the objects for which this answers true. A program that holds no secrets in
// its display tree leaves it unset.
inline bool (*isHiddenFromScripts)(const Object& object) = nullptr;

}  // namespace sarvik
