/*
 * Keeps a table from names to curves that lead from 0 at 0 to 1 at 1. Each family is written once,
 * as its way in, and the templates out and inOut derive the other two from it at compile time.
 * easing() looks a name up and falls back to out<sine>.
 */
#include "toolkit/effects/easing.h"

#include <QHash>
#include <QStringList>
#include <cmath>
#include <numbers>

namespace sarvik {

namespace {

constexpr double pi = std::numbers::pi;

template <int exponent>
double power(double t) {
  double result = t;
  for (int i = 1; i < exponent; ++i) result *= t;
  return result;
}

// Goes below 0 first: at 0.5 it is 0.25 * (1.35079 - 1.70158), about -0.088.
double back(double t) {
  constexpr double overshoot = 1.70158;
  return t * t * ((overshoot + 1) * t - overshoot);
}

// Four parabolas that meet at 1, each with a higher low point than the one before. As 7.5625 is
// 2.75 squared, t = 0.5 gives (1.375 - 1.5) squared + 0.75 = 0.765625.
double bounceOut(double t) {
  constexpr double height = 7.5625, length = 2.75;
  if (t < 1 / length) return height * t * t;
  if (t < 2 / length) {
    t -= 1.5 / length;
    return height * t * t + 0.75;
  }
  if (t < 2.5 / length) {
    t -= 2.25 / length;
    return height * t * t + 0.9375;
  }
  t -= 2.625 / length;
  return height * t * t + 0.984375;
}
double bounce(double t) {
  return 1 - bounceOut(1 - t);
}

double circular(double t) {
  return 1 - std::sqrt(1 - t * t);
}

double elastic(double t) {
  constexpr double period = 0.3;
  // The formula gives about -0.0005 at 0, so the ends are set exactly.
  if (t == 0 || t == 1) return t;
  return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * pi / period);
}

double exponential(double t) {
  return t == 0 ? 0 : std::exp2(10 * (t - 1));
}
double linear(double t) {
  return t;
}
double sine(double t) {
  return 1 - std::cos(t * pi / 2);
}

// Every family is told by its way in; the ways out and in-and-out are its mirror images.
template <Easing in>
double out(double t) {
  return 1 - in(1 - t);
}
template <Easing in>
double inOut(double t) {
  // Each half runs the way in at double speed and half height: with power<2>, 0.25 gives 0.125 and
  // 0.75 gives 0.875.
  return t < 0.5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

template <Easing in>
void enter(QHash<QString, Easing>& table, const QString& family) {
  table.insert(family + QStringLiteral(".easeIn"), in);
  table.insert(family + QStringLiteral(".easeOut"), out<in>);
  table.insert(family + QStringLiteral(".easeInOut"), inOut<in>);
}

const QHash<QString, Easing>& table() {
  static const QHash<QString, Easing> easings = [] {
    QHash<QString, Easing> table;
    enter<back>(table, "Back");
    enter<bounce>(table, "Bounce");
    enter<circular>(table, "Circular");
    enter<power<3>>(table, "Cubic");
    enter<elastic>(table, "Elastic");
    enter<exponential>(table, "Exponential");
    enter<linear>(table, "Linear");
    enter<power<2>>(table, "Quadratic");
    enter<power<4>>(table, "Quartic");
    enter<power<5>>(table, "Quintic");
    enter<sine>(table, "Sine");
    return table;
  }();
  return easings;
}

}  // namespace

Easing easing(const QString& name) {
  return table().value(name, out<sine>);
}

QStringList easingNames() {
  QStringList names = table().keys();
  // The keys of a hash come in no fixed order.
  names.sort();
  return names;
}

}  // namespace sarvik
