#pragma once

#include "behaviours/chains/base_behavior_action.h"
#include "core/clock.h"

namespace sarvik {

// Holds up its chain until the first frame at or after so many milliseconds.
class DelayAction : public BaseBehaviorAction {
  KV_OBJECT(DelayAction)
  KV_MEMBER_THEN(double, duration, setDuration, schedule, 500)

 public:
  ~DelayAction() override { DelayAction::clear(); }

  void execute(Event* event, bool revertable = false) override;
  void revert(Event* event) override;  // shortens a running wait by what has passed of it; else waits anew
  bool isInProgress() const override { return isWaiting_; }
  void clear() override;
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;

 private:
  double timeLeft() const;
  void schedule();
  void sleep();
  void frameCame(Event& event);

  double start_ = 0;
  bool isWaiting_ = false;
  PendingCall wakeUp_;
};

}  // namespace sarvik
