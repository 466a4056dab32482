/*
 * Evaluates a quadratic curve and finds the parameter of its point nearest to a given one by
 * searching 64 intervals.
 */
#include "toolkit/vector/quadratic.h"

#include <QLineF>

namespace sarvik {

QPointF Quadratic::at(double t) const {
  return (1 - t) * (1 - t) * start + 2 * t * (1 - t) * control + t * t * end;
}

// The distance is least where its slope passes zero upwards.
double Quadratic::nearestParameter(QPointF point) const {
  const auto distance = [&](double t) { return QLineF(at(t), point).length(); };
  const auto slope = [&](double t) {
    return QPointF::dotProduct(at(t) - point, (1 - t) * (control - start) + t * (end - control));
  };
  constexpr int intervals = 64, halvings = 50;
  // The nearer end is the first candidate, because the distance can be least there without its
  // slope being zero.
  double best = distance(0) < distance(1) ? 0 : 1;
  for (int i = 0; i < intervals; ++i) {
    double low = double(i) / intervals, high = double(i + 1) / intervals;
    // Only an interval where the slope goes from falling to rising can hold a minimum; halving
    // then closes in on it.
    if (slope(low) > 0 || slope(high) < 0) continue;
    for (int round = 0; round < halvings; ++round) {
      const double middle = (low + high) / 2;
      (slope(middle) < 0 ? low : high) = middle;
    }
    if (distance(high) < distance(best)) best = high;
  }
  return best;
}

}  // namespace sarvik
