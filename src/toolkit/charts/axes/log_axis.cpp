/*
 * Fits a logarithmic scale to the data and places labels and ticks on it. findRange turns the
 * extent and the assigned bounds into a positive range, which NumericAxis keeps, and getLabels
 * then works on that range in exponents of ten. numberOf turns away what has no logarithm before
 * it gets here.
 */
#include "toolkit/charts/axes/log_axis.h"

#include "core/class_info.h"
#include "core/numbers.h"

namespace sarvik {

KV_REGISTER(LogAxis, NumericAxis, "mx.charts");

static double powerOfTen(double exponent, double factor = 1) {
  return exponent < 0 ? factor / std::pow(10, -exponent) : factor * std::pow(10, exponent);
}

double LogAxis::numberOf(const Value& value) const {
  const double number = NumericAxis::numberOf(value);
  return number > 0 ? number : unset;
}

NumericAxis::Range LogAxis::findRange(const DataExtent& extent) {
  constexpr double least = 1e-290;
  Range range{1, 100};
  if (extent.maximum > 0) range = {extent.minimum > 0 ? extent.minimum : extent.maximum, extent.maximum};
  range = {std::max(range.from, least), std::max(range.to, least)};
  if (autoAdjust()) {
    // Data from 100 to 1000 keeps both bounds, as 1e-9 absorbs the rounding errors of the
    // logarithm. With needsZero the lower one drops to 10.
    const double below = extent.needsZero ? 1e-6 : -1e-9;  // the shortest column has a length too
    range = {powerOfTen(std::floor(std::log10(range.from) - below)),
             powerOfTen(std::ceil(std::log10(range.to) - 1e-9))};
  }
  const bool hasMinimum = assignedMinimum() >= least, hasMaximum = assignedMaximum() >= least;
  if (hasMinimum) range.from = assignedMinimum();
  if (hasMaximum) range.to = assignedMaximum();
  if (hasMinimum && hasMaximum && range.from > range.to) std::swap(range.from, range.to);
  // Bounds that meet or cross are spread to one decade, downwards only if the maximum alone is
  // assigned.
  if (range.to > range.from * (1 + 1e-9)) return range;
  return hasMaximum && !hasMinimum ? Range{range.to / 10, range.to} : Range{range.from, range.from * 10};
}

std::vector<AxisLabel> LogAxis::labelsAt(int decades, std::initializer_list<double> factors) {
  std::vector<AxisLabel> labels;
  Value previous;
  // Starts at a multiple of the step, so from 10 with two decades it begins at 1, which is
  // skipped, and goes on to 100.
  const int first = int(std::floor(std::log10(range().from) / decades)) * decades;
  for (int exponent = first; exponent <= std::log10(range().to) + 1e-9; exponent += decades)
    for (const double factor : factors) {
      const double number = powerOfTen(exponent, factor), position = positionOf(number);
      if (position < -1e-9 || position > 1 + 1e-9) continue;
      labels.push_back({position, labelText(number, previous, formatForScreen(number))});
      previous = number;
    }
  return labels;
}

AxisLabelSet LogAxis::getLabels(double length) {
  if (range().from <= 0) return {};  // no chart has laid it out yet
  const double span = std::log10(range().to) - std::log10(range().from);
  const double asked = interval() > 1 ? std::min(std::round(std::log10(interval())), 300.0) : 1;
  // The first guess allows 8 pixels for a label; the loop below widens the step until the texts
  // fit.
  int decades = int(std::max({asked, std::ceil(span * 8 / std::max(length, 8.0)), 1.0}));
  AxisLabelSet set{labelsAt(decades, {1}), {}, {}};
  while (decades < span && !labelsFit(set.labels, length, 0.3)) set.labels = labelsAt(++decades, {1});
  // A range from 20 to 80 holds no power of ten, so 20 and 50 are labelled.
  if (set.labels.size() < 2 && decades == 1) set.labels = labelsAt(1, {1, 2, 5});
  for (const AxisLabel& label : set.labels) set.ticks.push_back(label.position);

  constexpr double roomyDecade = 50;  // pixels
  if (length / span < roomyDecade) return set;
  for (int exponent = int(std::floor(std::log10(range().from))); exponent < std::log10(range().to);
       ++exponent)
    for (int factor = 2; factor < 10; ++factor)
      if (const double position = positionOf(powerOfTen(exponent, factor)); position >= 0 && position <= 1)
        set.minorTicks.push_back(position);
  return set;
}

}  // namespace sarvik
