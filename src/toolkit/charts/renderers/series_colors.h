#pragma once

#include "toolkit/painting/paints.h"

namespace sarvik {

// Neighbours differ in hue and in lightness; all stand out from white and from black.
constexpr uint32_t seriesColors[] = {0x2F80D8, 0xF0932B, 0x35A26B, 0xDB4F55, 0x8A66CF, 0x22AEBF,
                                     0xD9B520, 0xD968AA, 0x7FA834, 0x9C6B4E, 0x5A6FC0, 0x7D8B96};

inline uint32_t seriesColor(int position) {
  return seriesColors[size_t(std::max(position, 0)) % std::size(seriesColors)];
}

// The one colour that stands for a paint: of a gradient its first.
uint32_t colorOf(const Paint* paint, uint32_t otherwise);
uint32_t textColorOn(uint32_t ground);

}  // namespace sarvik
