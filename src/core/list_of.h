#pragma once

#include "core/list.h"

namespace sarvik {

// A new list of these objects.
template <class T>
Ref<List> listOf(const std::vector<Ref<T>>& objects) {
  return make<List>(std::vector<Value>(objects.begin(), objects.end()));
}

}  // namespace sarvik
