#pragma once

#include "core/object.h"

// For functions that scripts call with as many arguments as they like.
namespace sarvik {

inline Value argumentAt(const Arguments& arguments, size_t index) {
  return index < arguments.size() ? arguments[index] : Value();
}

inline QString textArgumentAt(const Arguments& arguments, size_t index) {
  return fromValue<QString>(argumentAt(arguments, index));
}

}  // namespace sarvik
