#pragma once

#include <limits>

#include "core/object.h"

namespace sarvik {

// Moves one number or colour of an object to a new value, a step a frame, each written like an edit. Sends
// "animationEnd" whenever it arrives. It lives by itself while it runs, and does not keep its target.
class SarvikAnimation : public Object {
  KV_OBJECT(SarvikAnimation)

 public:
  SarvikAnimation() = default;
  SarvikAnimation(Object* target, Name field) : target_(target), field_(field) {}

  // From the present value, also while it runs. The value to go back to is remembered once; later ones don't
  // count.
  void update(double milliseconds, double value, bool isColor, bool rememberRevert);
  void endAnimation();  // arrives now
  double getCurrentValue() const;

  Object* target() const { return target_; }
  Name field() const { return field_; }
  bool animating() const;
  double newValue() const { return newValue_; }  // where it goes
  bool isColor() const { return isColor_; }
  double revertValue() const { return revertValue_; }  // not-a-number without one

 private:
  void step(double part);
  void write(double value);

  WeakRef<Object> target_;
  Name field_;
  double oldValue_ = 0;
  double newValue_ = 0;
  double revertValue_ = std::numeric_limits<double>::quiet_NaN();
  bool isColor_ = false;
};

}  // namespace sarvik
