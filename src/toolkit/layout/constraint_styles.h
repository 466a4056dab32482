#pragma once

#include <array>

#include "core/name.h"

namespace sarvik {

// The styles by which a parent places a component.
inline const std::array<Name, 7>& constraintStyles() {
  static const std::array<Name, 7> names{
      "left", "right", "top", "bottom", "baseline", "horizontalCenter", "verticalCenter"};
  return names;
}

}  // namespace sarvik
