/*
 * Translates between a gauge's limits and intervals and the terms of a form: start, length, tick
 * counts and percentages. The small readers derive those terms from the gauge, and setTicks() and
 * setRange() turn them back into limits and intervals. addMembers registers both directions under
 * the property names and ends with addLookMembers, which adds tick widths and track colours.
 */
#pragma once

#include "core/class_info.h"
#include "core/stored_unless.h"
#include "toolkit/gauges/gauge.h"

namespace sarvik {

// The properties "CircularForm2_...", through which the inspector edits range, ticks and track in the terms
// of its form. They hold nothing themselves. `G` has minimum, maximum, the two intervals and the track's
// limits.
namespace CircularForm {

template <class G>
double range(const G& gauge) {
  return gauge.maximum() - gauge.minimum();
}
// Counts the ticks at both ends: a range of 100 with an interval of 20 has 6.
template <class G>
double majorCount(const G& gauge) {
  return range(gauge) / gauge.majorTickInterval() + 1;
}
// Counts the ticks between two major ones: intervals of 20 and 5 give 3.
template <class G>
double minorCount(const G& gauge) {
  return gauge.majorTickInterval() / gauge.minorTickInterval() - 1;
}
template <class G>
double shareOf(const G& gauge, double value) {
  return (value - gauge.minimum()) / range(gauge);
}
// Takes a percentage, whereas shareOf() returns a fraction: on a scale from 20 to 120, 25 gives
// 45.
template <class G>
double valueAt(const G& gauge, double percent) {
  return range(gauge) * percent / 100 + gauge.minimum();
}

// `major` must be above 1, since one tick fewer is the number of gaps. Over a range of 100, 6 and
// 3 give intervals of 20 and 5.
template <class G>
void setTicks(G& gauge, double major, double minor) {
  gauge.setMajorTickInterval(range(gauge) / (major - 1));
  gauge.setMinorTickInterval(gauge.majorTickInterval() / (minor + 1));
}

// The counts of ticks and the track's place on the scale stay.
template <class G>
void setRange(G& gauge, double start, double length) {
  // Shares and counts are taken before the limits change, as they are derived from them. A scale
  // from 0 to 100 with its track from 20 to 80, set to start at 100 with length 200, gets a track
  // from 140 to 260.
  const double trackStart = shareOf(gauge, gauge.trackMinimum()),
               trackEnd = shareOf(gauge, gauge.trackMaximum());
  const double major = wholeCount(majorCount(gauge)), minor = wholeCount(minorCount(gauge));
  gauge.setMaximum(start + length);
  gauge.setMinimum(start);
  // Comes after both limits, because setTicks() reads the new range from the gauge.
  setTicks(gauge, major, minor);
  gauge.setTrackMinimum(length * trackStart + start);
  gauge.setTrackMaximum(length * trackEnd + start);
}

uint32_t trackColor(const Gauge& gauge, size_t index);
void setTrackColor(Gauge& gauge, size_t index, uint32_t color);

// Tick widths and track colours are stored through these, unless the document has renderers of its own.
inline constexpr auto addLookMembers = [](auto& builder) {
  const auto withOwnScale =
      storedUnless<Gauge>([](const Gauge& it) { return !it.isOwnPart(it.scaleRenderer()); });
  builder
      .property(
          "CircularForm2_majorTicksSize",
          [](const Gauge& it) { return it.scaleRenderer() ? it.scaleRenderer()->majorTickWidth() : unset; },
          [](Gauge& it, const Value& width) {
            if (it.scaleRenderer()) it.scaleRenderer()->setMajorTickWidth(width.toNumber());
          })
      .with(withOwnScale)
      .property(
          "CircularForm2_minorTicksSize",
          [](const Gauge& it) { return it.scaleRenderer() ? it.scaleRenderer()->minorTickWidth() : unset; },
          [](Gauge& it, const Value& width) {
            if (it.scaleRenderer()) it.scaleRenderer()->setMinorTickWidth(width.toNumber());
          })
      .with(withOwnScale);
  const char* names[] = {"CircularForm2_color1", "CircularForm2_color2", "CircularForm2_color3"};
  // The accessors capture `i` by value, so they keep their position in the gradient after the loop
  // has ended.
  for (size_t i = 0; i < std::size(names); ++i)
    builder
        .property(
            names[i], [i](const Gauge& it) { return trackColor(it, i); },
            [i](Gauge& it, const Value& color) { setTrackColor(it, i, toColorNumber(color)); })
        .with(storedUnless<Gauge>([](const Gauge& it) { return !it.isOwnPart(it.track()); }));
};

// The others are stored as the plain properties that they stand for.
template <class G>
inline constexpr auto addMembers = [](auto& builder) {
  const auto derive = [&](const char* name, auto read, auto write) {
    builder.property(name, read, [write](G& it, const Value& value) { write(it, value.toNumber()); })
        .bindingOnly();
  };
  // Moves the scale without changing its length.
  derive(
      "CircularForm2_startValue", [](const G& it) { return it.minimum(); },
      [](G& it, double start) { setRange(it, start, range(it)); });
  // A length of 0 or NaN becomes 1, because shares and intervals are worked out from the range.
  derive("CircularForm2_valueRange", range<G>, [](G& it, double length) {
    setRange(it, it.minimum(), length == 0 || std::isnan(length) ? 1 : length);
  });
  // At least 2 ticks, so there is a gap to divide by. The minor count is read before setTicks()
  // changes the major interval.
  derive("CircularForm2_majorTicksCount", majorCount<G>,
         [](G& it, double count) { setTicks(it, std::max(2.0, count), wholeCount(minorCount(it))); });
  // With a major interval of 20, a count of 4 gives 4.
  derive("CircularForm2_minorTicksCount", minorCount<G>,
         [](G& it, double count) { it.setMinorTickInterval(it.majorTickInterval() / (count + 1)); });
  derive(
      "CircularForm2_trackMinimum", [](const G& it) { return shareOf(it, it.trackMinimum()) * 100; },
      [](G& it, double percent) { it.setTrackMinimum(valueAt(it, percent)); });
  derive(
      "CircularForm2_trackMaximum", [](const G& it) { return shareOf(it, it.trackMaximum()) * 100; },
      [](G& it, double percent) { it.setTrackMaximum(valueAt(it, percent)); });
  addLookMembers(builder);
};

}  // namespace CircularForm

}  // namespace sarvik
