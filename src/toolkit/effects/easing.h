#pragma once

#include <QString>

namespace sarvik {

// From the elapsed part of a duration, 0 to 1, to the part of the way; it may overshoot.
using Easing = double (*)(double part);

// "Sine.easeOut", "Quintic.easeInOut", ...: Back, Bounce, Circular, Cubic, Elastic, Exponential, Linear,
// Quadratic, Quartic, Quintic, Sine, each with easeIn, easeOut and easeInOut. "default", and any name that is
// none of these, is Sine.easeOut.
Easing easing(const QString& name);
QStringList easingNames();

}  // namespace sarvik
