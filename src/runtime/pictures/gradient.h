#pragma once

#include <cstdint>
#include <vector>

namespace sarvik {

// The value at a position between two others. No first number counts as 0, no second one gives none.
double interpolation(double from, double to, double fromPosition, double toPosition, double position);
// The same for colours, alpha included: each channel by itself, halves rounded up.
uint32_t colorInterpolation(uint32_t from, uint32_t to, double fromPosition, double toPosition,
                            double position);

// At a position from 0 to 1 of a gradient whose stops stand at ratios from 0 to 255, in any order. Beyond its
// ends it goes on with the end's value; 0 when a stop lacks its colour.
uint32_t getColorFromGradient(double position, const std::vector<uint32_t>& colors,
                              const std::vector<double>& ratios);
double getAlphaFromGradient(double position, const std::vector<double>& alphas,
                            const std::vector<double>& ratios);

}  // namespace sarvik
