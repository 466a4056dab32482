#pragma once

#include "core/list.h"

namespace sarvik {

// A new list of all that a container holds.
template <class Items>
Ref<List> listOf(const Items& items) {
  return make<List>(std::vector<Value>(std::begin(items), std::end(items)));
}

}  // namespace sarvik
