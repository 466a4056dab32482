#pragma once

#include <algorithm>
#include <cmath>

namespace sarvik {

// Places, sizes and scales may follow live values and so be anything. The toolkit keeps them within this, so
// that what is worked out from them is a number too. NaN, which is "unset", stays.
constexpr double largestLength = 1e9;
inline double limitedLength(double value, double largest = largestLength) {
  return std::clamp(value, -largest, largest);
}

inline double lengthOrZero(double value, double largest = largestLength) {
  return std::isnan(value) ? 0 : limitedLength(value, largest);
}

}  // namespace sarvik
