#pragma once

namespace sarvik::Design {

// Elements of a drawing: a gauge on a tile, 32 units square, in the colour %1.
inline constexpr auto logoMark = R"(
  <rect width="32" height="32" rx="7.5" fill="%1"/>
  <g fill="none" stroke="#FFFFFF" stroke-linecap="round">
    <path d="M8.2 22.5 A9.5 9.5 0 1 1 23.8 22.5" stroke-width="2.6"/>
    <path d="M16 17.5 L20.2 12.8" stroke-width="2.4"/>
  </g>
  <circle cx="16" cy="17.5" r="2.4" fill="#FFFFFF"/>)";

}  // namespace sarvik::Design
