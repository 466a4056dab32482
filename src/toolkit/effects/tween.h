#pragma once

#include <functional>
#include <vector>

#include "core/object.h"
#include "toolkit/effects/easing.h"

namespace sarvik {

// Moves members of an object to new values, once a frame by the clock. Members are reached by name, or by a
// getter and setter of their own. A new tween of a member replaces the one that runs.
namespace Tween {

struct Target {
  Name member;
  double to;
  bool relative = false;  // `to` is added to the present value
  std::function<double()> read = {};
  std::function<void(double)> write = {};
};

struct Options {
  Easing easing = sarvik::easing(QStringLiteral("default"));
  std::function<void()> onUpdate = {};
  std::function<void()> onEnd = {};  // not after cancel()
};

// A duration of 0 arrives at once.
void start(Object* object, double milliseconds, std::vector<Target> targets, Options options = {});
void cancel(Object* object);  // leaves it where it stands
void finish(Object* object);  // puts it where it was going, now
bool isTweened(const Object* object);

}  // namespace Tween

}  // namespace sarvik
