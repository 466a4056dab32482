#pragma once

#include "toolkit/node.h"

namespace sarvik {

// On the display, and neither it nor anything around it is hidden.
inline bool isOnView(const Node& node) {
  for (const Node* step = &node; step; step = step->parent())
    if (!step->visible()) return false;
  return node.stage();
}

// The same, and it is neither wholly transparent nor scrolled or cut away.
bool canBeSeen(const Node& node);

}  // namespace sarvik
