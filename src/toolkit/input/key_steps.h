#pragma once

#include <algorithm>

#include "toolkit/input/input_events.h"

namespace sarvik {

// How keys move a choice among items that stand in one order.
struct KeySteps {
  int count;
  int page = 0;           // items that Page Up and Page Down move by; without, they do nothing
  bool sideways = false;  // Left and Right do as Up and Down

  // -1 when the key moves nothing, or there is no item.
  int indexAfter(int keyCode, int index) const {
    const auto within = [this](int target) { return count > 0 ? std::clamp(target, 0, count - 1) : -1; };
    if (keyCode == KeyCode::Up || (sideways && keyCode == KeyCode::Left)) return within(index - 1);
    if (keyCode == KeyCode::Down || (sideways && keyCode == KeyCode::Right)) return within(index + 1);
    if (page > 0 && keyCode == KeyCode::PageUp) return within(index - page);
    if (page > 0 && keyCode == KeyCode::PageDown) return within(index + page);
    if (keyCode == KeyCode::Home) return within(0);
    return keyCode == KeyCode::End ? within(count - 1) : -1;
  }
};

}  // namespace sarvik
