#include "host/rhythms.h"

#include <QDateTime>
#include <cmath>
#include <numbers>

namespace sarvik::host {

namespace {

double localDays(qint64 time) {
  static const int offset = QDateTime::currentDateTime().offsetFromUtc();
  return (double(time) / 1000 + offset) / 86'400;
}

double wave(double turns) {
  return std::cos(2 * std::numbers::pi * turns);
}

// From 0 before `from` to 1 after `to`.
double ramp(double at, double from, double to) {
  const double share = std::clamp((at - from) / (to - from), 0.0, 1.0);
  return share * share * (3 - 2 * share);
}

// Wanders between -1 and 1, to a new place each step.
double drift(double steps, double seed) {
  const auto placeAt = [seed](double step) {
    const double scattered = std::sin(step * 12.9898 + seed * 78.233) * 43758.5453;
    return 2 * (scattered - std::floor(scattered)) - 1;
  };
  const double step = std::floor(steps);
  return std::lerp(placeAt(step), placeAt(step + 1), ramp(steps, step, step + 1));
}

double dayOfYear(double days) {
  return std::fmod(days, 365.2425);
}

Pulse weather(qint64 time, double) {
  const double days = localDays(time);
  return {wave(days - 15.0 / 24) + 0.1 * drift(days * 24, 0.1),
          wave((dayOfYear(days) - 203) / 365.2425) + 0.3 * drift(days / 4, 0.2) + 0.12 * drift(days, 0.3)};
}

Pulse office(qint64 time, double phase) {
  const double days = localDays(time), today = std::floor(days);
  const double hour = 24 * (days - today) + phase - 0.5;
  const bool isWeekend = std::fmod(today + 3, 7) >= 5;  // 1970 began on a Thursday
  const bool isHoliday = dayOfYear(today) > 357 || dayOfYear(today) < 1;
  const double attendance = isWeekend ? 0.14 : isHoliday ? 0.35 : 0.94 + 0.06 * drift(today, phase);
  const double lunch = 0.07 * (ramp(hour, 11.5, 12.3) - ramp(hour, 12.9, 13.8));
  const double busy = attendance * (ramp(hour, 5.5, 9) - ramp(hour, 16.5, 20.5) - lunch);
  const double warmth = weather(time, 0).seasonal;
  const double conditioning = warmth > 0 ? warmth : -0.3 * warmth;
  return {2 * busy - 1 + 0.06 * drift(days * 72, phase) + 0.02 * drift(days * 17'280, phase),
          conditioning * (0.5 + busy)};
}

}  // namespace

Rhythm rhythmNamed(const QString& name) {
  if (name == "weather") return weather;
  return name == "office" ? office : nullptr;
}

}  // namespace sarvik::host
