#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

// A feature of a property whose getter returns what was made of the written value: documents get this value
// in its place, also where the property is otherwise kept only as a binding.
struct StoredAs {
  std::function<Value(const Object&)> value;
};

}  // namespace sarvik
