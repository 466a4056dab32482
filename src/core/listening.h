#pragma once

#include "core/object.h"

namespace sarvik {

// Takes the listeners off one source and puts them on another; either may be none.
inline void moveListeners(Object* from, Object* to,
                          std::initializer_list<std::pair<Name, Listener>> listeners) {
  for (const auto& [type, listener] : listeners) {
    if (from) from->removeEventListener(type, listener);
    if (to) to->addEventListener(type, listener);
  }
}

}  // namespace sarvik
