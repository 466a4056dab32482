#pragma once

#include <utility>

#include "core/ref.h"

namespace sarvik {

// A callback that answers may come to late: it runs only while its receiver lives, and keeps it alive
// meanwhile.
template <class Receiver, class Call>
auto whileAlive(Receiver* receiver, Call call) {
  return [weak = WeakRef<Receiver>(receiver), call = std::move(call)](const auto&... answer) {
    if (const Ref<Receiver> alive = weak.get()) call(answer...);
  };
}

}  // namespace sarvik
