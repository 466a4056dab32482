#pragma once

#include "toolkit/gauges/circular/circular_scale.h"

namespace sarvik {

// An arc on which each power of ten takes the same room. A minimum that is not above 0 counts as 1. The ends
// and the powers of ten are the major ticks, their multiples the minor ones; the intervals have no say.
class CircularLogarithmicScale : public CircularScale {
  KV_OBJECT(CircularLogarithmicScale)

 public:
  double fractionOf(double value) const override;
  double valueAt(double fraction) const override;
  std::vector<Tick> ticks() const override;
  QString tickText(double value) const override;  // small values keep their digits

 private:
  double lowest() const { return minimum() > 0 ? minimum() : 1; }
  double decades() const { return std::log10(maximum()) - std::log10(lowest()); }
};

}  // namespace sarvik
