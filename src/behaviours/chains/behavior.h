#pragma once

#include "behaviours/chains/base_behavior_action.h"
#include "dashboard/contracts/ibehavior_progress.h"

namespace sarvik {

// When this event of a component arrives, do that. The collection links the behaviours of one event to
// chains and starts their heads; each link then runs its action and starts or ends its neighbours.
class SarvikBehavior : public Object, public IBehaviorProgress {
  KV_OBJECT(SarvikBehavior)
  KV_MEMBER_THEN(QString, event, setEvent, requestRebuild, "")
  KV_MEMBER_THEN(QString, startType, setStartType, requestRebuild, QStringLiteral("At Once"))
  KV_MEMBER_THEN(WeakRef<Object>, target, setTarget, targetChanged)
  KV_MEMBER(WeakRef<Object>, parent, setParent)

 public:
  static constexpr QStringView START_AT_ONCE = u"At Once", START_WITH_PREVIOUS = u"With Previous",
                               START_AFTER_PREVIOUS = u"After Previous";
  enum Progress : int {
    NOTHING_INPROGRESS = 0,
    CALLBACK_INPROGRESS = 2,
    CALLBACK_END = 3,  // links behind it still run
    REVERTABLE_INPROGRESS = 4,
    REVERTABLE_END = 5,  // applied, until the other half of the pair
    REVERT_INPROGRESS = 6,
    REVERT_END = 7  // links before it still undo
  };

  explicit SarvikBehavior(const QString& event = "", Object* target = nullptr);

  const Ref<BaseBehaviorAction>& action() const { return action_; }
  void setAction(const Ref<BaseBehaviorAction>& action);
  QString actionName() const { return action_ ? action_->toText() : ""; }
  void setActionName(const QString& name);  // "" removes the action, an unknown name changes nothing
  bool withPrevious() const { return startType_ == START_WITH_PREVIOUS; }

  SarvikBehavior* previous() const { return previous_; }  // none for the head of a chain
  SarvikBehavior* next() const { return next_; }
  void linkBehind(SarvikBehavior* previous);  // as the last link so far; none makes it a head

  // A plain step: the action runs on the next frame, and its end is looked for on the one after.
  void callBack(Event* event = nullptr);
  void doCallBack(Event* event = nullptr);
  void checkInProgress();
  // The halves of a revertable pair, which run at once. Undoing begins at the last link that was applied.
  void callRevertable(Event* event = nullptr);
  void callRevert(Event* event = nullptr);

  int inProgress() const { return progress_; }
  bool isInProgress() const override { return progress_ != NOTHING_INPROGRESS; }
  void progressEnd(Event* event = nullptr) override;
  void progressFinished();  // returns a chain that has ended to idle, link by link

  Ref<SarvikBehavior> clone(Object* target) const;

 private:
  void requestRebuild();
  void targetChanged();
  bool comesRoundAtRest();
  bool isApplied() const { return progress_ == REVERTABLE_INPROGRESS || progress_ == REVERTABLE_END; }
  template <class Work>
  void runAction(const Work& work);

  Ref<BaseBehaviorAction> action_;
  WeakRef<SarvikBehavior> previous_, next_;
  Progress progress_ = NOTHING_INPROGRESS;
  uint64_t lastRest_;  // in which it was made or last began
  bool isExecutionPending_ = false;
};

}  // namespace sarvik
