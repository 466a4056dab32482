/*
 * Works out the bounds of an axis and tells listeners when they change. update takes the data
 * extent, lets the subclass choose a range in findRange, stores it as the computed bounds and
 * hands it on with setSpan. Assigned bounds are kept apart and win over computed ones, so clearing
 * one with NaN brings back the last computed value.
 */
#include "toolkit/charts/axes/numeric_axis.h"

#include "core/class_info.h"
#include "core/numbers.h"
#include "core/stored_unless.h"

namespace sarvik {

KV_REGISTER(NumericAxis, Axis, "mx.charts.chartClasses")
    .member("parseFunction")
    .bindingOnly()
    .property("minimum", &NumericAxis::minimum, &NumericAxis::setMinimum)
    .changes("minimumChange")
    .everyWrite()
    .with(storedUnless<NumericAxis>([](const NumericAxis& it) { return std::isnan(it.assignedMinimum()); }))
    .property("maximum", &NumericAxis::maximum, &NumericAxis::setMaximum)
    .changes("maximumChange")
    .everyWrite()
    .with(storedUnless<NumericAxis>([](const NumericAxis& it) { return std::isnan(it.assignedMaximum()); }))
    .property("interval", &NumericAxis::interval, &NumericAxis::setInterval)
    .property("minorInterval", &NumericAxis::minorInterval, &NumericAxis::setMinorInterval)
    .event("minimumChange")
    .event("maximumChange");

// Sums and differences of such numbers are numbers still.
static double plottable(double number) {
  // The sum of two such numbers stays far below the largest double, about 1.8e308. Infinity
  // becomes unset and is not clamped.
  constexpr double largest = 1e290;
  return std::isfinite(number) ? std::clamp(number, -largest, largest) : unset;
}

double chartNumber(const Value& value) {
  if (value.isNumber() || value.isBoolean()) return plottable(value.toNumber());
  if (value.isDate()) return value.date().time;
  if (!value.isText()) return unset;
  const QString text = value.toText();
  return QStringView(text).trimmed().isEmpty() ? unset : plottable(textToNumber(text));
}

void NumericAxis::setMinimum(double minimum) {
  if (same(assignedMinimum_, plottable(minimum))) return;
  // The bound in effect is read before the write, since assigning NaN switches it to the computed
  // one.
  const double old = this->minimum();
  assignedMinimum_ = plottable(minimum);
  invalidateLabels();
  announceBounds(old, maximum());
}

void NumericAxis::setMaximum(double maximum) {
  if (same(assignedMaximum_, plottable(maximum))) return;
  const double old = this->maximum();
  assignedMaximum_ = plottable(maximum);
  invalidateLabels();
  announceBounds(minimum(), old);
}

void NumericAxis::announceBounds(double oldMinimum, double oldMaximum) {
  // The axis holds itself while listeners run, and both new bounds are read before the first of
  // them.
  const Ref<Axis> self = this;
  const double newMinimum = minimum(), newMaximum = maximum();
  if (!same(oldMinimum, newMinimum))
    announce("minimum"_n, valueOfNumber(oldMinimum), valueOfNumber(newMinimum));
  if (!same(oldMaximum, newMaximum))
    announce("maximum"_n, valueOfNumber(oldMaximum), valueOfNumber(newMaximum));
}

void NumericAxis::setInterval(double interval) {
  assign(interval_, interval, "interval"_n, [this] { invalidateLabels(); });
}

void NumericAxis::setMinorInterval(double interval) {
  assign(minorInterval_, interval, "minorInterval"_n, [this] { invalidateLabels(); });
}

double NumericAxis::numberOf(const Value& value) const {
  if (!parseFunction_) return chartNumber(value);
  return chartNumber(Ref(parseFunction_)->invoke({value}));
}

QString NumericAxis::formatForScreen(const Value& value) const {
  if (!value.isNumber()) return value.isNone() ? QStringLiteral("") : value.toText();
  // 0.1 + 0.2 is 0.30000000000000004 and comes out as 0.3.
  constexpr int digits = 13;  // without what sums of fractions leave behind
  return numberToText(textToNumber(toPrecision(value.toNumber(), digits)));
}

double NumericAxis::slotSpan(const DataExtent& extent) const {
  return std::isfinite(extent.spacing) ? extent.spacing : 1;
}

// A share of the axis: a span of 1 on a range from 0 to 4 gives 0.25.
double NumericAxis::slotWidth() const {
  return slotSpan_ / (range_.to - range_.from);
}

void NumericAxis::update() {
  const DataExtent extent = dataExtent();
  const double oldMinimum = minimum(), oldMaximum = maximum();
  // Must come before findRange, because rangeOf reads slotSpan_.
  slotSpan_ = slotSpan(extent);
  range_ = findRange(extent);
  computedMinimum_ = range_.from;
  computedMaximum_ = range_.to;
  setSpan(range_.from, range_.to, isLogarithmic());
  // Comes last, so that listeners find the range and the scale up to date.
  announceBounds(oldMinimum, oldMaximum);
}

NumericAxis::Range NumericAxis::rangeOf(const DataExtent& extent, double least) const {
  Range range{extent.minimum, extent.maximum};
  // The margin is given in pixels of the finished axis. Data from 0 to 80 with 10 of 100 pixels
  // has a share of 0.1 and a margin of 80 * 0.1 / 0.8 = 10, which makes -10 to 90. The cap of 0.25
  // keeps the divisor at 0.5 or more.
  const double share = std::min(extent.margin / std::max(room().length, 1.0), 0.25);
  const double margin = extent.needsSlots ? slotSpan_ / 2 : (range.to - range.from) * share / (1 - 2 * share);
  range = {range.from - margin, range.to + margin};

  const bool hasMinimum = !std::isnan(assignedMinimum_), hasMaximum = !std::isnan(assignedMaximum_);
  if (hasMinimum) range.from = assignedMinimum_;
  if (hasMaximum) range.to = assignedMaximum_;
  if (hasMinimum && hasMaximum && range.from > range.to) std::swap(range.from, range.to);
  const double size = std::max(std::abs(range.from), std::abs(range.to));
  // This also fails where one assigned bound lies beyond the data, such as a minimum of 100 over
  // data up to 50. That bound then stays, and the other is put `least` away.
  if (range.to - range.from > std::max(size * 1e-13, 1e-280)) return range;

  // Grows with the numbers, as a short distance between large ones would be lost in rounding.
  least = std::max(least, size * 1e-9);
  if (hasMinimum && !hasMaximum) return {range.from, range.from + least};
  if (hasMaximum && !hasMinimum) return {range.to - least, range.to};
  return {range.from - least / 2, range.from + least / 2};
}

}  // namespace sarvik
