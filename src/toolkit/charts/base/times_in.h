#pragma once

#include <algorithm>

#include "core/object.h"

namespace sarvik {

// How often a list of references holds the object.
template <class References>
auto timesIn(const References& references, const Object* object) {
  return std::ranges::count_if(references, [object](const auto& held) { return held.get() == object; });
}

}  // namespace sarvik
