/*
 * Runs one action for an event and hands control along a chain of behaviours. A plain step goes
 * from callBack() over doCallBack() to progressEnd(), which starts a waiting neighbour; a
 * revertable pair goes forward with callRevertable() and back with callRevert(). The field
 * progress_ decides which calls a link accepts and where the next one goes, so it is set before an
 * action runs.
 */
#include "behaviours/chains/behavior.h"

#include "behaviours/chains/behavior_collection.h"
#include "core/class_info.h"
#include "core/error.h"
#include "core/frames.h"
#include "core/known_words.h"
#include "core/rest.h"

namespace sarvik {

KV_REGISTER(SarvikBehavior, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikBehavior")
    .feature(knownWords("startType", SarvikBehavior::START_AT_ONCE, SarvikBehavior::START_WITH_PREVIOUS,
                        SarvikBehavior::START_AFTER_PREVIOUS))
    .implements<IBehaviorProgress>()
    .member("target")
    .transient()
    .member("parent")
    .transient()
    .property("action", &SarvikBehavior::action, &SarvikBehavior::setAction)
    .property("actionName", &SarvikBehavior::actionName, &SarvikBehavior::setActionName)
    .transient()
    .property("withPrevious", &SarvikBehavior::withPrevious)
    .property("previous", &SarvikBehavior::previous)
    .property("next", &SarvikBehavior::next)
    .property("inProgress", &SarvikBehavior::inProgress)
    .method("callBack", &SarvikBehavior::callBack)
    .method("callRevertable", &SarvikBehavior::callRevertable)
    .method("callRevert", &SarvikBehavior::callRevert)
    .method("isInProgress", &SarvikBehavior::isInProgress)
    .method("progressEnd", &SarvikBehavior::progressEnd)
    .method("clone", &SarvikBehavior::clone);

// A behaviour made during a rest counts as having begun in it, so its first callBack() in that
// same rest is already put off.
SarvikBehavior::SarvikBehavior(const QString& event, Object* target)
    : event_(event), target_(target), lastRest_(Rest::current()) {}

void SarvikBehavior::requestRebuild() {
  if (auto* collection = dynamic_cast<SarvikBehaviorCollection*>(parent_.get()))
    collection->updateListeners();
}

// Only the loss of the target clears the action; a change to another target leaves it as it is.
void SarvikBehavior::targetChanged() {
  if (!target_ && action_) action_->clear();
}

void SarvikBehavior::setAction(const Ref<BaseBehaviorAction>& action) {
  if (action == action_) return;
  if (action_) action_->clear();
  assign(action_, action, "action"_n, [this] {
    if (action_) action_->setParent(this);
  });
}

void SarvikBehavior::setActionName(const QString& name) {
  if (name.isEmpty()) return setAction(nullptr);
  const ClassInfo* type = BaseBehaviorAction::actionTypes().value(name);
  // The same name again keeps the present action and its settings.
  if (type && name != actionName()) setAction(static_cast<BaseBehaviorAction*>(type->create().get()));
}

// The copy has no parent and no neighbours yet; linkBehind() sets the latter.
Ref<SarvikBehavior> SarvikBehavior::clone(Object* target) const {
  auto copy = make<SarvikBehavior>(event_, target);
  copy->setStartType(startType_);
  if (action_) copy->setAction(action_->clone(target_, target));
  return copy;
}

// --- the chain ---

void SarvikBehavior::linkBehind(SarvikBehavior* previous) {
  // Links must be made from front to back. For A, B, C each call empties its own next_ and the
  // following call fills it; linking B after C would cut C off.
  next_ = nullptr;
  previous_ = previous;
  if (previous) previous->next_ = this;
}

// An action that fails is reported; the chain goes on, since nothing else would return it to idle.
template <class Work>
void SarvikBehavior::runAction(const Work& work) {
  // This reference keeps the action alive if its own work replaces or removes it.
  const Ref<BaseBehaviorAction> action = action_;
  if (!action) return;
  action->setEventTarget(target_);
  guard(action, [&] { work(*action); });
}

// A chain goes to its end also when nobody sees it, since it may have to take a write back; a ring of chains
// waits for the end of the rest, and so does a ring of dashboards that open each other.
bool SarvikBehavior::comesRoundAtRest() {
  const uint64_t rest = Rest::current();
  // Stores the current rest and compares it with the stored one: the first start in a rest gives
  // false, a second in the same rest true. Zero never counts as coming round.
  return std::exchange(lastRest_, rest) == rest && rest != 0;
}

void SarvikBehavior::callBack(Event* event) {
  // A link that is still busy, or waits for its chain to end, ignores a new start.
  if (isInProgress()) return;
  const Ref<SarvikBehavior> self = this;  // an action may take the whole dashboard away
  isExecutionPending_ = true;
  progress_ = CALLBACK_INPROGRESS;
  const auto run = [this, kept = Ref<Event>(event)] { doCallBack(kept); };
  if (comesRoundAtRest())
    Rest::after(0, this, run);
  else if (action_ && action_->runsAtOnce())
    run();
  else
    callLater(this, run);
  // The call recurses, so a whole run of "With Previous" links starts together, without waiting
  // for this action to end.
  if (next_ && next_->withPrevious()) next_->callBack(event);
}

void SarvikBehavior::doCallBack(Event* event) {
  // The flag lets one callBack() lead to one execution; a direct call without it does nothing.
  if (!std::exchange(isExecutionPending_, false)) return;
  const Ref<SarvikBehavior> self = this;
  runAction([event](BaseBehaviorAction& action) { action.execute(event); });
  // The end is looked for later, when an action that takes time can report that it is in progress.
  // A link without an action ends here too, so the chain passes over it.
  callLater(this, [this] { checkInProgress(); });
}

void SarvikBehavior::checkInProgress() {
  if (!action_ || !action_->isInProgress()) progressEnd();
}

void SarvikBehavior::progressEnd(Event* event) {
  const Ref<SarvikBehavior> self = this;
  // A "With Previous" neighbour was started along with this link, so only another kind still has
  // to be started here.
  const bool nextWaits = next_ && !next_->withPrevious();
  switch (progress_) {
    case CALLBACK_INPROGRESS:
      progress_ = CALLBACK_END;
      if (nextWaits) return next_->callBack(event);
      return progressFinished();
    case REVERTABLE_INPROGRESS:
      // The link stays in this state instead of going idle, since callRevert() accepts only links
      // that are applied.
      progress_ = REVERTABLE_END;
      if (nextWaits) next_->callRevertable(event);
      return;
    case REVERT_INPROGRESS:
      progress_ = REVERT_END;
      if (previous_ && !withPrevious()) return previous_->callRevert(event);
      return progressFinished();
    default:
      return;
  }
}

// Idle spreads from the far end. When B ends last in A, B, it goes idle first and then calls A,
// which finds B idle and follows. After an undo the same walk goes from the head to the last link.
void SarvikBehavior::progressFinished() {
  if (progress_ != CALLBACK_END && progress_ != REVERT_END) return;
  const SarvikBehavior* awaited = progress_ == CALLBACK_END ? next_ : previous_;
  SarvikBehavior* waiting = progress_ == CALLBACK_END ? previous_ : next_;
  if (awaited && awaited->isInProgress()) return;
  progress_ = NOTHING_INPROGRESS;
  if (waiting) waiting->progressFinished();
}

void SarvikBehavior::callRevertable(Event* event) {
  // Passes the call on to where the chain stands. With A applied and B being undone, a new call
  // goes through A to B, which executes again.
  if (progress_ == REVERTABLE_END && next_) return next_->callRevertable(event);
  if (progress_ != NOTHING_INPROGRESS && progress_ != REVERT_INPROGRESS) return;
  const Ref<SarvikBehavior> self = this;
  progress_ = REVERTABLE_INPROGRESS;
  runAction([event](BaseBehaviorAction& action) { action.execute(event, true); });
  if (next_ && next_->withPrevious()) next_->callRevertable(event);
}

void SarvikBehavior::callRevert(Event* event) {
  if (!isApplied()) return;
  if (next_ && next_->isApplied()) return next_->callRevert(event);
  // A link may be undone once its follower is idle, has finished undoing, or is undoing in step
  // with it. With A and B applied and B "After Previous", B is undone first and its progressEnd()
  // calls A.
  const bool isLast = !next_ || !next_->isInProgress() || next_->progress_ == REVERT_END ||
                      (next_->progress_ == REVERT_INPROGRESS && next_->withPrevious());
  if (!isLast) return;
  const Ref<SarvikBehavior> self = this;
  progress_ = REVERT_INPROGRESS;
  runAction([event](BaseBehaviorAction& action) { action.revert(event); });
  if (withPrevious() && previous_) previous_->callRevert(event);
}

}  // namespace sarvik
