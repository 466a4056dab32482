#pragma once

#include <QString>
#include <optional>

namespace sarvik {

class Object;

// Labels that stand evenly along a scale, whatever its ticks, for a dial that keeps its range itself.
struct TickLabels {
  static TickLabels of(const Object& record);  // by the names of the members below

  double minimum = 0, maximum = 100;
  double shown = 2;      // how many; one alone stands at the start
  double precision = 0;  // decimals, up to four
  QString scaling;       // "K", "M" or "B": in thousands, millions or billions, with that letter. "N": plain
  std::optional<uint32_t> color;
  bool bold = false;
  QString units;

  QString textOf(double value) const;
};

}  // namespace sarvik
