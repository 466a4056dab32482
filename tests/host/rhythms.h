#pragma once

#include <QString>

namespace sarvik::host {

// Where a point stands in its day and in its year, each from about -1 to 1.
struct Pulse {
  double daily;
  double seasonal;
};

// A function of the time, and of a number from 0 to 1 that tells points apart.
using Rhythm = Pulse (*)(qint64 time, double phase);

// "weather": warm afternoons and summers, with spells of some days. "office": busy on working days, quiet at
// night, at weekends and between the years, and higher while it must be cooled. None for other names.
Rhythm rhythmNamed(const QString& name);

}  // namespace sarvik::host
