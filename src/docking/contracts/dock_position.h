#pragma once

#include <cstdint>

namespace sarvik {

// Where at its target something docks, or a hint lies.
enum class DockPosition : uint8_t { Left, Top, Right, Bottom, Middle, Whole };

constexpr bool isLeftOrRight(DockPosition side) {
  return side == DockPosition::Left || side == DockPosition::Right;
}
constexpr bool isLeading(DockPosition side) {
  return side == DockPosition::Left || side == DockPosition::Top;
}

// What `panelType` returns.
struct PanelType {
  enum : int { Closable = 0, Dockable = 1, Maximized = 4, Print = 8 };
};

}  // namespace sarvik
