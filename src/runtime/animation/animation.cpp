/*
 * Moves a property from its present value to a new one with a tween whose part runs evenly from 0
 * to 1. update() notes both ends and starts the tween, step() writes the values between, and
 * endAnimation() writes the exact goal, sends "animationEnd" and lets the manager drop the
 * animation if it has nothing left to go back to.
 */
#include "runtime/animation/animation.h"

#include "core/class_info.h"
#include "core/numbers.h"
#include "runtime/animation/animation_manager.h"
#include "runtime/objects/property_commit.h"
#include "runtime/pictures/gradient.h"
#include "toolkit/component.h"
#include "toolkit/effects/tween.h"

namespace sarvik {

KV_REGISTER(SarvikAnimation, Object, "").event("animationEnd");

bool SarvikAnimation::animating() const {
  return Tween::isTweened(this);
}

double SarvikAnimation::getCurrentValue() const {
  const Ref<Object> target = target_.get();
  if (!target) return 0;
  const auto* component = dynamic_cast<const Component*>(target.get());
  // Width and height of a component are read from its accessors; other fields, and these two on
  // other objects, go through the property by name.
  if (component && field_ == "width"_n) return component->width();
  if (component && field_ == "height"_n) return component->height();
  return readProperty(*target, field_).toNumber();
}

void SarvikAnimation::update(double milliseconds, double value, bool isColor, bool rememberRevert) {
  oldValue_ = getCurrentValue();
  newValue_ = value;
  isColor_ = isColor;
  if (rememberRevert && std::isnan(revertValue_)) revertValue_ = oldValue_;

  // The tween's closures hold this reference, so the animation outlives its callers while it runs.
  // The target stays weakly held, and write() does nothing once it is gone.
  const Ref<SarvikAnimation> self = this;
  Tween::Target way{.member = "part"_n, .to = 1};
  way.read = [] { return 0.0; };
  way.write = [self](double part) { self->step(part); };
  Tween::start(this, milliseconds, {way},
               {.easing = easing("Linear.easeIn"), .onEnd = [self] { self->endAnimation(); }});
}

void SarvikAnimation::step(double part) {
  if (part == 1) return;  // the end writes the value itself
  write(isColor_ ? colorInterpolation(toUInt32(oldValue_), toUInt32(newValue_), 0, 1, part)
                 : interpolation(oldValue_, newValue_, 0, 1, part));
}

void SarvikAnimation::endAnimation() {
  // Cancelling may drop the closures that hold the last reference, so this one keeps the object
  // until the end of the method.
  const Ref<SarvikAnimation> self = this;
  Tween::cancel(this);
  write(newValue_);
  dispatch("animationEnd"_n);
  // A width moved from 100 to 200 that remembered 100 stays in the table; once it has gone back to
  // 100, goal and remembered value agree and it is forgotten.
  if (std::isnan(revertValue_) || revertValue_ == newValue_) SarvikAnimationManager::instance().forget(*this);
}

void SarvikAnimation::write(double value) {
  if (const Ref<Object> target = target_.get())
    commitProperty(*target, field_, isColor_ ? Value(toUInt32(value)) : Value(value));
}

}  // namespace sarvik
