/*
 * Derives the clock, the weather and the working week from the time alone. What looks like chance
 * is a hash of a step number and a seed, so that the same time always gives the same values within
 * one run.
 */
#include "host/rhythms.h"

#include <QDateTime>
#include <cmath>
#include <numbers>

namespace sarvik::host {

namespace {

constexpr double minutesOfDay = 1440;

double localDays(qint64 time) {
  // Found once and then kept, so that the local clock never jumps by an hour while the program
  // runs.
  static const int offset = QDateTime::currentDateTime().offsetFromUtc();
  return (double(time) / 1000 + offset) / 86'400;
}

double dayOfYear(double days) {
  return std::fmod(days, 365.2425);
}

double wave(double turns) {
  return std::cos(2 * std::numbers::pi * turns);
}

// From 0 to 1, without a pattern.
double scattered(double step, double seed) {
  quint64 bits = quint64(qint64(step)) * 0x9E3779B97F4A7C15 + quint64(seed * 1e9);
  for (int round = 0; round < 2; ++round) bits = (bits ^ bits >> 31) * 0xBF58476D1CE4E5B9;
  // The top 24 bits divided by 2^24 give a number from 0 to just below 1.
  return double(bits >> 40) / (1 << 24);
}

}  // namespace

double ramp(double at, double from, double to) {
  if (at <= from) return 0;
  if (at >= to) return 1;
  const double share = (at - from) / (to - from);
  // Level at both ends, so that ramps join without a kink; a quarter of the way gives 0.156.
  return share * share * (3 - 2 * share);
}

Rhythms::Rhythms(qint64 time)
    : days(localDays(time)),
      hour(24 * (days - std::floor(days))),
      summer(wave((dayOfYear(days) - 203) / 365.2425) + 0.3 * drift(4 * minutesOfDay, 0.2) +
             0.12 * drift(minutesOfDay, 0.3)) {}

double Rhythms::outdoors() const {
  // Warmest at 15:00: with summer at 1 and no drift it is 25.5 degrees then and 16.5 at 3:00.
  return 12 + 9 * summer + (3.5 + summer) * wave((hour - 15) / 24) + 0.35 * drift(60, 0.1);
}

double Rhythms::busy(double seed) const {
  // The seed shifts the day by up to half an hour either way.
  const double today = std::floor(days), at = hour + seed - 0.5;
  // Day 0 gives 3, a Thursday when Monday is 0; day 2 gives 5, a Saturday.
  const bool isWeekend = std::fmod(today + 3, 7) >= 5;  // 1970 began on a Thursday
  const bool isHoliday = dayOfYear(today) > 357 || dayOfYear(today) < 1;
  const double attendance = isWeekend ? 0.14 : isHoliday ? 0.35 : 0.88 + 0.12 * luck(seed);
  const double lunch = 0.07 * (ramp(at, 11.5, 12.3) - ramp(at, 12.9, 13.8));
  return attendance * (ramp(at, 5.5, 9) - ramp(at, 16.5, 20.5) - lunch);
}

double Rhythms::sun() const {
  return (ramp(hour, 9, 14) - ramp(hour, 15, 21)) * (0.7 + 0.2 * summer) * (0.5 + 0.5 * luck(0.4));
}

double Rhythms::drift(double minutes, double seed) const {
  const double steps = days * minutesOfDay / minutes, step = std::floor(steps);
  const double from = scattered(step, seed), to = scattered(step + 1, seed);
  // One step's end is the next one's start, so the curve has no jumps. Halfway from 0.2 to 0.6
  // gives 2 * 0.4 - 1 = -0.2.
  return 2 * (from + (to - from) * ramp(steps, step, step + 1)) - 1;
}

double Rhythms::luck(double seed) const {
  return scattered(std::floor(days), seed);
}

}  // namespace sarvik::host
