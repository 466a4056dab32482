/*
 * Computes colours and alphas between the stops of a gradient. Both public lookups go through one
 * template, which turns the position into a ratio, finds the nearest stops on either side and
 * blends their values with the interpolation passed in. Colours are blended channel by channel
 * with the same formula as alphas.
 */
#include "runtime/pictures/gradient.h"

#include <algorithm>
#include <cmath>

#include "core/numbers.h"

namespace sarvik {

namespace {

// The stops on both sides of a position; the same one twice at a stop and beyond the ends.
struct Neighbours {
  int below = -1;
  int above = -1;
};

// Scans all ratios, since they need not be sorted; among equal ones the first wins. Both indexes
// stay -1 only when no stop was found.
Neighbours neighbours(const std::vector<double>& ratios, double position) {
  Neighbours found;
  for (int i = 0; i < int(ratios.size()); ++i) {
    const double ratio = ratios[size_t(i)];
    if (ratio == position) return {i, i};
    if (ratio < position && (found.below < 0 || ratio > ratios[size_t(found.below)])) found.below = i;
    if (ratio > position && (found.above < 0 || ratio < ratios[size_t(found.above)])) found.above = i;
  }
  if (found.below < 0) found.below = found.above;
  if (found.above < 0) found.above = found.below;
  return found;
}

template <class T, class Between>
T valueAt(double position, const std::vector<T>& values, const std::vector<double>& ratios,
          const Between& between) {
  // Keeps the indexes found in the ratios valid for the values too.
  if (values.size() < ratios.size()) return 0;
  const double at = std::isnan(position) ? 0 : position * 255;
  const auto [below, above] = neighbours(ratios, at);
  if (below < 0) return 0;
  const T from = values[size_t(below)];
  // Interpolating between a stop and itself would divide by zero, so its value is taken directly.
  return below == above
             ? from
             : between(from, values[size_t(above)], ratios[size_t(below)], ratios[size_t(above)], at);
}

}  // namespace

double interpolation(double from, double to, double fromPosition, double toPosition, double position) {
  const double start = std::isnan(from) ? 0 : from;
  return (to - start) * (position - fromPosition) / (toPosition - fromPosition) + start;
}

uint32_t colorInterpolation(uint32_t from, uint32_t to, double fromPosition, double toPosition,
                            double position) {
  uint32_t color = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const double channel =
        interpolation(from >> shift & 0xFF, to >> shift & 0xFF, fromPosition, toPosition, position);
    // Half way from 0 to 255 is 127.5, which becomes 128. The clamp keeps a channel from spilling
    // into its neighbours.
    color |= toUInt32(std::clamp(std::floor(channel + 0.5), 0.0, 255.0)) << shift;
  }
  return color;
}

uint32_t getColorFromGradient(double position, const std::vector<uint32_t>& colors,
                              const std::vector<double>& ratios) {
  return valueAt(position, colors, ratios, colorInterpolation);
}

double getAlphaFromGradient(double position, const std::vector<double>& alphas,
                            const std::vector<double>& ratios) {
  return valueAt(position, alphas, ratios, interpolation);
}

}  // namespace sarvik
