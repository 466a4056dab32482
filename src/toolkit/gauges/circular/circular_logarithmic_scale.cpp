/*
 * Turns values into shares of an arc by their base-10 logarithm, and back, and lists the ticks
 * that go with them. Both directions rest on lowest() and decades(), so valueAt undoes fractionOf
 * between the ends.
 */
#include "toolkit/gauges/circular/circular_logarithmic_scale.h"

#include "core/class_info.h"
#include "core/numbers.h"

namespace sarvik {

KV_REGISTER(CircularLogarithmicScale, CircularScale, "").element("varnix", "CircularLogarithmicScale");

double CircularLogarithmicScale::fractionOf(double value) const {
  // Written as a negation so that NaN, too, lands at the start.
  if (!(value > lowest())) return 0;
  if (value >= maximum()) return 1;
  const double fraction = (std::log10(value) - std::log10(lowest())) / decades();
  return std::isfinite(fraction) ? fraction : 0;
}

double CircularLogarithmicScale::valueAt(double fraction) const {
  if (!(decades() > 0)) return lowest();
  return fraction >= 1 ? maximum() : lowest() * std::pow(10, decades() * fraction);
}

std::vector<GaugeScale::Tick> CircularLogarithmicScale::ticks() const {
  constexpr double slack = 1e-9;
  if (!(decades() > 0) || std::isinf(decades())) return {};
  // Nine ticks a decade only while they fit, with two decades to spare, into mostTicks; otherwise
  // the powers of ten alone.
  const int multiples = (decades() + 2) * 9 <= mostTicks ? 9 : 1;
  std::vector<Tick> ticks{{lowest(), 0, true}};
  for (int power = int(std::floor(std::log10(lowest()))); power <= std::log10(maximum()); ++power)
    for (int multiple = 1; multiple <= multiples; ++multiple) {
      const double value = multiple * std::pow(10, power), fraction = fractionOf(value);
      // The ends are added separately: from 1 to 1000, the values 1 and 1000 come out as 0 and 1
      // and are dropped here.
      if (fraction > slack && fraction < 1 - slack) ticks.push_back({value, fraction, multiple == 1});
    }
  ticks.push_back({maximum(), 1, true});
  return ticks;
}

QString CircularLogarithmicScale::tickText(double value) const {
  return value < 1 ? numberToText(QString::number(value, 'g', 4).toDouble()) : plainTickText(value);
}

}  // namespace sarvik
