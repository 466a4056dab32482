#pragma once

#include "behaviours/actions/action_with_ord.h"
#include "dashboard/contracts/ibehavior_progress.h"
#include "dashboard/documents/left_references.h"
#include "runtime/animation/animation.h"

namespace sarvik {

// Writes one value into one property, at once or, for numbers and colours, over time. It writes as a user's
// edit does, so a binding of that property ends.
class SetPropertyAction : public ActionWithOrd, public IBehaviorProgress {
  KV_OBJECT(SetPropertyAction)
  KV_MEMBER(QString, field, setField, "")  // of a dotted path only the last name counts
  KV_MEMBER(Value, value, setValue)        // "50%" for a width or height
  KV_MEMBER(double, duration, setDuration, 1000)
  KV_MEMBER(Value, revertValue, setRevertValue)
  KV_MEMBER(bool, colorAnimate, setColorAnimate, false)
  KV_MEMBER(WeakRef<Object>, owner, setOwner)  // what the editor recorded this change of a state for

 public:
  static bool checkNameIsColor(const QString& name);
  // For the editor's lists.
  QString getFieldLabel() const;
  QString getTargetLabel() const;

  Object* target() const { return target_; }  // held through a binding, which saving keeps
  void setTarget(Object* target);
  bool animate() const { return animate_ && field_ != u"selectedIndex"; }
  void setAnimate(bool animate) { assign(animate_, animate, "animate"_n); }

  QString getRealField() const { return field_.mid(field_.lastIndexOf('.') + 1); }
  bool isPercentValue() const;
  Value getCurrentValue() const;

  void execute(Event* event, bool revertable = false) override;
  void revert(Event* event) override;
  bool isInProgress() const override { return animation_ && animation_->animating(); }
  void progressEnd(Event* event = nullptr) override;  // tells the owner, on the next frame
  void clear() override;
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;

 protected:
  Name ordMember() const override { return "value"_n; }

 private:
  Name writtenField() const;
  Value writtenValue() const;
  bool isNumeric() const { return value_.isNumber() || isPercentValue(); }
  double animationTime() const { return animate() ? duration_ : 0; }
  Ref<SarvikAnimation> idleAnimation() const;
  void writeAtOnce(const Value& value, Event* event);
  bool leavesItToLater();
  void putBack(Name field, const Value& value, Event* event);
  void noteReference(Object& holder, Name member, const Value& value);
  void await(const Ref<SarvikAnimation>& animation, Event* event);
  void animationEnded(Event& event);
  void stopFollowing();
  void undone();
  Object* targetInCopy(Object* oldTarget, Object* newTarget) const;

  mutable WeakRef<Object> target_;
  WeakRef<Object> changed_;  // the target that the undo is for; another may have come since
  WeakRef<SarvikAnimation> animation_;
  Ref<LeftReferences> references_;
  Value pixelsBefore_;  // what a percentage took the place of
  bool animate_ = false;
  bool isUndoing_ = false;
};

}  // namespace sarvik
