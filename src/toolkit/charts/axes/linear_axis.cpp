/*
 * Chooses a round step between labels and, with it, bounds that end on multiples of that step.
 * findRange() tries growing steps until the labels have enough air, and leaves the result in step_
 * and endsWithSlots_. getLabels() starts from step_ and only coarsens it when the length it is
 * given needs that; the bounds are no longer changed there.
 */
#include "toolkit/charts/axes/linear_axis.h"

#include "core/class_info.h"
#include "core/numbers.h"

namespace sarvik {

KV_REGISTER(LinearAxis, NumericAxis, "mx.charts").element("mx", "LinearAxis");

namespace {

constexpr double roundingSlack = 1e-9;

// The least of 1, 2, 2.5 and 5 times a power of ten that is more than the number.
double roundStepAbove(double number) {
  const double power = std::pow(10, std::floor(std::log10(number)));
  for (double factor : {1.0, 2.0, 2.5, 5.0, 10.0})
    if (factor * power > number * (1 + roundingSlack)) return factor * power;
  return 20 * power;
}

// The multiples of the step within the range, as they are written: 0.3 and not 0.30000000000000004.
std::vector<double> multiples(double from, double to, double step) {
  constexpr double most = 5000;
  const double first = std::ceil(from / step - roundingSlack);
  const double count = std::floor(to / step + roundingSlack) - first + 1;
  std::vector<double> numbers;
  // A decimal step is turned into whole units: 0.1 becomes 1000000 at a scale of 10000000, and its
  // third multiple divides back to 0.3. A step such as 1/3 has no whole units here and is
  // multiplied directly.
  const double scale = std::pow(10, std::clamp(6 - std::floor(std::log10(step)), 0.0, 22.0));
  const double units = std::round(step * scale);
  const bool isDecimal = std::abs(units - step * scale) < 1e-6 && units > 0;
  // Beyond the limit the result is empty and not cut short.
  for (int i = 0; count <= most && i < count; ++i)
    numbers.push_back(isDecimal ? (first + i) * units / scale : (first + i) * step);
  return numbers;
}

}  // namespace

bool LinearAxis::isUsable(double step, Range range, double length) const {
  // Leaves at least 2 pixels a step: on 200 pixels at most 99 steps. An unset interval fails the
  // first test.
  return step > 0 && std::isfinite(step) && (range.to - range.from) / step <= length / 2 - 1;
}

NumericAxis::Range LinearAxis::rounded(Range range, double step) const {
  if (!autoAdjust() || endsWithSlots_) return range;
  // A range from 3 to 97 with a step of 20 becomes 0 to 100. The slack matters where 0.3 / 0.1
  // falls just below 3, which would otherwise start the axis at 0.2; adding 0.0 turns -0 into 0.
  const Range wider{std::floor(range.from / step + roundingSlack) * step + 0.0,
                    std::ceil(range.to / step - roundingSlack) * step + 0.0};
  const std::vector<double> exact = multiples(wider.from, wider.to, step);
  if (exact.size() < 2) return range;
  // An assigned bound stays as it is; just the free ones are rounded.
  return {std::isnan(assignedMinimum()) ? exact.front() : range.from,
          std::isnan(assignedMaximum()) ? exact.back() : range.to};
}

std::vector<AxisLabel> LinearAxis::labelsAt(Range range, double step) {
  std::vector<AxisLabel> labels;
  Value previous;
  for (const double number : multiples(range.from, range.to, step)) {
    labels.push_back(
        {(number - range.from) / (range.to - range.from), labelText(number, previous, numberToText(number))});
    previous = number;
  }
  return labels;
}

NumericAxis::Range LinearAxis::findRange(const DataExtent& given) {
  DataExtent extent = given;
  if (extent.isEmpty()) extent.add({.minimum = 0, .maximum = 100});
  if (extent.needsZero && baseAtZero()) extent.add({.minimum = 0, .maximum = 0});
  // Columns that are all zero would leave no height to measure them by.
  if (extent.minimum == 0 && extent.maximum == 0 && extent.needsZero) extent.maximum = 1;
  // Has to be set before rounded() reads it.
  endsWithSlots_ = extent.needsSlots;
  const Range range = rangeOf(extent, std::max(std::abs(extent.maximum) / 5, extent.maximum == 0 ? 2.0 : 0));

  const double length = std::max(room().length, 20.0), span = range.to - range.from;
  step_ = interval();
  if (isUsable(step_, range, length)) return rounded(range, step_);
  // Labels stand at ease, unless the next step would leave much of the axis empty.
  const auto airAt = [&](double step) {
    // From 0 to 105 with a step of 50, the next step of 100 would stretch the axis to 200, more
    // than 157.5, so tighter labels are accepted.
    const Range next = rounded(range, roundStepAbove(step));
    return next.to - next.from > 1.5 * span ? 0.2 : 1;
  };
  constexpr double closest = 24;  // pixels
  // Begins near half the closest pitch: a span of 100 on 300 pixels gives 4, so the first step is
  // 5. That is 15 pixels and too close, and 10 is the first whose labels are measured.
  step_ = roundStepAbove(span * closest / length / 2);
  while (step_ < span / 2 && (step_ / span * length < closest ||
                              !labelsFit(labelsAt(rounded(range, step_), step_), length, airAt(step_))))
    step_ = roundStepAbove(step_);
  return rounded(range, step_);
}

AxisLabelSet LinearAxis::getLabels(double length) {
  const Range range = this->range();
  const double span = range.to - range.from;
  double step = step_;
  while (step < span && !isUsable(step, range, length)) step = roundStepAbove(step);
  AxisLabelSet set{labelsAt(range, step), {}, {}};
  // An interval that was asked for is kept even if its labels overlap; other steps grow until
  // labels no longer collide, without asking for more air.
  while (step != interval() && step < span / 2 && !labelsFit(set.labels, length, 0)) {
    step = roundStepAbove(step);
    set.labels = labelsAt(range, step);
  }
  for (const AxisLabel& label : set.labels) set.ticks.push_back(label.position);
  if (isUsable(minorInterval(), range, length))
    for (const double number : multiples(range.from, range.to, minorInterval()))
      set.minorTicks.push_back(positionOf(number));
  return set;
}

}  // namespace sarvik
