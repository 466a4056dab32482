/*
 * Groups property changes so that a behaviour can run, undo and copy them as one action. Calls go
 * down from here to each SetPropertyAction in the list, and the end goes up: progressEnd() reaches
 * the parent once no change is still running. The list has this action as its parent, and loops
 * over it use the snapshot that changes() takes.
 */
#include "behaviours/actions/set_state_action.h"

#include "core/class_info.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

KV_REGISTER(SetStateAction, BaseBehaviorAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SetStateAction")
    .feature(ActionName{"Set State"})
    .implements<IBehaviorProgress>()
    .property("actions", &SetStateAction::actions, &SetStateAction::setActions)
    .method("addProperty", &SetStateAction::addProperty);

SetStateAction::SetStateAction() : actions_(make<SarvikParentedCollection>()) {
  actions_->setParent(this);
}

// The new list may be null; addProperty() then makes one when it needs it.
void SetStateAction::setActions(const Ref<ObservableList>& actions) {
  if (actions.get() == actions_.get()) return;
  const Ref<SarvikParentedCollection> list = toParentedCollection(actions);
  if (actions_) actions_->setParent(nullptr);
  if (list) list->setParent(this);
  assign(actions_, list, "actions"_n);
}

// Holds references of its own, so the list may change while a caller loops over the result. Items
// of another type are left out.
std::vector<Ref<SetPropertyAction>> SetStateAction::changes() const {
  std::vector<Ref<SetPropertyAction>> found;
  for (const Value& item : itemsOf(actions_))
    if (auto* change = item.as<SetPropertyAction>()) found.emplace_back(change);
  return found;
}

void SetStateAction::addProperty(Object* target, const QString& field, const Value& value, bool animate,
                                 double duration) {
  if (!actions_) setActions(make<SarvikParentedCollection>());
  // Fields are compared as written, with the whole dotted path.
  for (const auto& old : changes()) {
    if (old->target() != target || old->field() != field) continue;
    old->clear();
    actions_->removeItem(old);
    break;
  }
  const auto change = make<SetPropertyAction>();
  change->setOwner(target);
  change->setTarget(target);
  change->setField(field);
  change->setValue(value);
  change->setAnimate(animate);
  change->setDuration(duration);
  actions_->addItem(change);
}

void SetStateAction::execute(Event* event, bool revertable) {
  for (const auto& change : changes()) change->execute(event, revertable);
}

void SetStateAction::revert(Event* event) {
  for (const auto& change : changes()) change->revert(event);
}

bool SetStateAction::isInProgress() const {
  return std::ranges::any_of(changes(), &SetPropertyAction::isInProgress);
}

// With changes of 500 and 1000 ms, a call after 500 finds the second still animating and goes no
// further; the call after 1000 reaches the behaviour.
void SetStateAction::progressEnd(Event* event) {
  auto* behavior = dynamic_cast<IBehaviorProgress*>(parent().get());
  if (behavior && !isInProgress()) behavior->progressEnd(event);
}

void SetStateAction::clear() {
  for (const auto& change : changes()) change->clear();
  if (actions_) actions_->removeAll();
}

Ref<BaseBehaviorAction> SetStateAction::clone(Object* oldTarget, Object* newTarget) const {
  auto copy = make<SetStateAction>();
  copy->setDuration(duration_);
  copy->setAnimate(animate_);
  // The copy's list comes from its constructor, so it can be filled directly.
  for (const auto& change : changes()) copy->actions_->addItem(change->clone(oldTarget, newTarget));
  return copy;
}

}  // namespace sarvik
