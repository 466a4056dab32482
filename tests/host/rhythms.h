#pragma once

#include <QtGlobal>

namespace sarvik::host {

// What moves a building from outside, at one time: the clock, the weather and the working week. A seed is a
// number from 0 to 1 that tells places apart.
struct Rhythms {
  explicit Rhythms(qint64 time);

  double outdoors() const;               // in degrees Celsius
  double busy(double seed = 0.5) const;  // 1 on working days, 0 at night, little at weekends and on holidays
  double sun() const;                    // 1 on a clear summer afternoon
  // Wanders between -1 and 1, to a new place in so many minutes.
  double drift(double minutes, double seed) const;
  double luck(double seed) const;  // from 0 to 1, the same all day

  double days;    // since 1970, by the local clock
  double hour;    // of the day
  double summer;  // from about -1 in January to 1 in July, with spells of some days
};

// From 0 before `from` to 1 after `to`.
double ramp(double at, double from, double to);

}  // namespace sarvik::host
