/*
 * Maps values to fractions of a range, rounds them to steps and works out the ticks. Nothing is
 * cached: each call reads the current limits and intervals, so whoever keeps a list of ticks has
 * to ask again after "change".
 */
#include "toolkit/gauges/gauge_scale.h"

#include <cmath>
#include "core/class_info.h"
#include "core/numbers.h"

namespace sarvik {

KV_REGISTER(GaugeScale, Object, "")
    .property("majorTickInterval", &GaugeScale::majorTickInterval, &GaugeScale::setMajorTickInterval)
    .property("minorTickInterval", &GaugeScale::minorTickInterval, &GaugeScale::setMinorTickInterval)
    .event("change");

double wholeCount(double count) {
  return std::trunc(count + 1e-6);
}

void GaugeScale::setMajorTickInterval(double interval) {
  if (std::exchange(majorTickInterval_, interval) != interval) changed();
}

void GaugeScale::setMinorTickInterval(double interval) {
  if (std::exchange(minorTickInterval_, interval) != interval) changed();
}

double GaugeScale::fractionOf(double value) const {
  if (!(value > minimum_)) return 0;
  if (value >= maximum_) return 1;
  const double fraction = (value - minimum_) / (maximum_ - minimum_);
  // An infinite minimum makes this infinity over infinity, which is NaN and counts as the start.
  return std::isfinite(fraction) ? fraction : 0;
}

// What only the arithmetic has put below a hundredth counts as that.
QString plainTickText(double value) {
  // 0.29 * 100 comes out just below 29 and would be cut to 0.28 without the small addition; 0.299
  // still becomes 0.29.
  return numberToText(std::floor(value * 100 + 1e-6) / 100);
}

double GaugeScale::snapped(double value) const {
  const double step = minimum_ + std::round((value - minimum_) / snapInterval_) * snapInterval_;
  // The division comes first, as an interval of 0 only makes it infinite or NaN. With a maximum of
  // 95 and steps of 10 from 0, the value 95 rounds to 100 and is brought back to 95.
  if (!(snapInterval_ > 0) || !std::isfinite(step)) return value;
  return std::min(QString::number(step, 'g', 12).toDouble(), maximum_);  // three tenths are 0.3
}

// Two, five, ten times the given step and so on, until there are few enough to be read.
static double readableStep(double step, double range) {
  constexpr double few = 20;
  // The factors 2, 2.5 and 2 take turns. A step of 1 over a range of 1000 goes through 2, 5, 10
  // and 20 to 50, which leaves 20 steps.
  for (int i = 0; range / step > few; ++i) step *= i % 3 == 1 ? 2.5 : 2;
  return step;
}

std::vector<GaugeScale::Tick> GaugeScale::ticks() const {
  constexpr double mostSteps = 100;  // more run into each other
  const double range = maximum_ - minimum_;
  double major = majorTickInterval(), minor = minorTickInterval();
  // An interval of 0 gives infinitely many steps. It must not reach readableStep, where 0 would
  // stay 0 and the loop would not end.
  if (const double steps = range / major; steps > mostSteps + 0.5 && std::isfinite(steps)) {
    major = readableStep(major, range);
    if (minor > 0) minor = major / 2;
  }
  const double steps = wholeCount(range / major);
  // Written as a negation so that NaN in the range or the interval ends here too.
  if (!(range > 0 && major > 0 && steps < mostTicks) || std::isinf(major)) return {};
  // Major 20 and minor 10 leave one tick between. Without the small subtraction, a quotient a hair
  // above 3 would count as 4 and put a minor tick onto the next major one.
  const double between = minor > 0 ? std::ceil(major / minor - 1e-6) - 1 : 0;
  const int minorCount = between > 0 && (between + 1) * (steps + 1) <= mostTicks ? int(between) : 0;

  std::vector<Tick> ticks;
  for (int step = 0; step <= int(steps); ++step)
    for (int part = 0; part <= minorCount; ++part) {
      const double way = step * major + (part > 0 ? part * minor : 0);
      // Minor ticks may follow the last major one: a range of 100 with intervals 30 and 10 has a
      // major tick at 90, a minor one at 100, and stops before 110.
      if (way > range + major * 1e-6) break;
      ticks.push_back({minimum_ + way, std::min(way / range, 1.0), part == 0});
    }
  return ticks;
}

}  // namespace sarvik
