#pragma once

#include "toolkit/component.h"

namespace sarvik {

// As its four styles say.
inline Edges paddingsOf(const Component& component) {
  return {component.number("paddingLeft"_n), component.number("paddingTop"_n),
          component.number("paddingRight"_n), component.number("paddingBottom"_n)};
}

}  // namespace sarvik
