/*
 * Converts between fractions of an arc and angles in degrees, which grow anticlockwise from the
 * right. spanBetween does the wrapping for both directions, and sweep() adds the sign.
 */
#include "toolkit/gauges/circular/circular_scale.h"

#include <QtMath>
#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(CircularScale, GaugeScale, "");

double spanBetween(double startAngle, double endAngle, bool clockwise) {
  // Clockwise from 210 to 330 the remainder is -120, which becomes 240; equal angles give 0, which
  // becomes 360.
  const double span = std::fmod(clockwise ? startAngle - endAngle : endAngle - startAngle, 360);
  if (std::isnan(span)) return 360;
  return span > 0 ? span : span + 360;
}

QPointF pointAt(QPointF center, double angle, double distance) {
  const double radians = qDegreesToRadians(angle);
  return center + distance * QPointF(std::cos(radians), -std::sin(radians));
}

double CircularScale::sweep() const {
  const double span = spanBetween(startAngle_, endAngle_, isClockwise());
  return isClockwise() ? -span : span;
}

double CircularScale::angleAt(double fraction) const {
  return (std::isfinite(startAngle_) ? std::fmod(startAngle_, 360) : 0) + sweep() * fraction;
}

double CircularScale::fractionAt(double angle) const {
  const double span = std::abs(sweep());
  const double way = std::fmod(spanBetween(angleAt(0), angle, isClockwise()), 360);
  if (way <= span) return way / span;
  // With a sweep of 240, a way of 290 is 50 past the end and 70 short of the start, so it gives 1.
  return way - span < 360 - way ? 1 : 0;
}

}  // namespace sarvik
