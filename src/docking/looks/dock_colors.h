#pragma once

#include <cstdint>

// The few colours that panels, tabs and strips share.
namespace sarvik::DockColors {

constexpr uint32_t header = 0xF1F3F5;
constexpr uint32_t tabs = 0xFAFBFC;
constexpr uint32_t line = 0xD3D9DE;
constexpr uint32_t title = 0x2F3B45;
constexpr uint32_t quiet = 0x5A6772;  // tools, and tabs that are not selected
constexpr uint32_t slate = 0x46535E;  // under white text

}  // namespace sarvik::DockColors
