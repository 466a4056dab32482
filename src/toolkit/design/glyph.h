#pragma once

#include "toolkit/component.h"

namespace sarvik {

// The line icons of the program's own surfaces.
enum class Glyph : uint8_t {
  Left,
  Right,
  Down,
  Up,
  Close,
  Menu,
  More,
  Sort,
  Group,
  Search,
  Server,
  User,
  Lock,
  Tick,
  Zones,
  Globe,
  Bold,
  Italic,
  Underline,
  AlignLeft,
  AlignCenter,
  AlignRight,
  Justify,
  Bullets,
  Calendar,
  Folder,
  File
};

// Drawn in its style "color", which it inherits; a square of that side.
Ref<Component> makeGlyph(Glyph glyph, double side = 24);
Value glyphIcon(Glyph glyph, double side = 24);  // for styles and members that name an icon

}  // namespace sarvik
