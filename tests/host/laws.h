#pragma once

#include <QString>

#include "host/rhythms.h"

namespace sarvik::host {

class Building;
struct Node;

// One point of the building at one time.
struct Moment : Rhythms {
  Moment(const Building& building, const Node& point, qint64 time);

  // Another point of the same folder, as far as a command to it has taken effect.
  double of(const QString& id) const;
  double seed() const;  // of its folder
  // What a sensor adds: slow and quick wavering, from about -1 to 1.
  double noise() const;

  const Building& building;
  const Node& point;
  qint64 time;
};

// Gives the value of a point that nobody has commanded; of a flag or a choice, the position of its state.
using Law = double (*)(const Moment&);

Law lawNamed(const QString& name);  // none for an unknown name

}  // namespace sarvik::host
