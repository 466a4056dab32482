#pragma once

#include <QPointF>
#include <algorithm>
#include <cmath>

// Settings of filters may follow live values and so be anything. These are what is painted of them; what is
// no number counts as 0.
namespace sarvik::FilterLimits {

inline double within(double value, double least, double most) {
  return std::isnan(value) ? 0 : std::clamp(value, least, most);
}
inline double blur(double size) {
  return within(size, 0, 255);
}
inline double strength(double strength) {
  return within(strength, 0, 255);
}
inline double alpha(double alpha) {
  return within(alpha, 0, 1);
}
inline QPointF offset(double distance, double degrees) {
  const double radians = std::isfinite(degrees) ? degrees * M_PI / 180 : 0;
  return QPointF(std::cos(radians), std::sin(radians)) * within(distance, -512, 512);
}

}  // namespace sarvik::FilterLimits
