/*
 * Keeps a table from event names to linked behaviours, and the target's listeners in step with it.
 * Changes to the list or the target only queue a rebuild, which links the chains anew, removes
 * listeners that are no longer wanted and adds those that are lacking. The table and the listeners
 * are separate maps, so an event that stays in use on the same target keeps its listeners.
 */
#include "behaviours/chains/behavior_collection.h"

#include "core/class_info.h"
#include "core/frames.h"
#include "dashboard/contracts/icontainer.h"
#include "dashboard/editing/istate_icons_client.h"
#include "dashboard/walks/parent_search.h"
#include "toolkit/passes.h"

namespace sarvik {

KV_REGISTER(SarvikBehaviorCollection, SarvikParentedCollection, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikBehaviorCollection")
    .property("target", &SarvikBehaviorCollection::target, &SarvikBehaviorCollection::setTarget)
    .transient()
    .method("addBehaviorAt", &SarvikBehaviorCollection::addBehaviorAt)
    .method("removeBehavior", &SarvikBehaviorCollection::removeBehavior)
    .method("updateListeners", &SarvikBehaviorCollection::updateListeners)
    .method("sortBehaviors", &SarvikBehaviorCollection::sortBehaviors);

// --- the list ---

std::vector<Ref<SarvikBehavior>> SarvikBehaviorCollection::behaviors() const {
  // A copy with its own references, so callers can remove behaviours while they loop.
  std::vector<Ref<SarvikBehavior>> found;
  for (const Value& item : toArray())
    if (auto* behavior = item.as<SarvikBehavior>()) found.emplace_back(behavior);
  return found;
}

void SarvikBehaviorCollection::setTarget(Node* target) {
  if (target == target_.get()) return;
  // Makes the rebuild drop all listeners, even for events that stay in use, because they sit on
  // the old target.
  hasTargetChanged_ = true;
  // Queued directly, since updateListeners() does nothing without a target, and a target that is
  // taken away still has listeners to remove.
  queueRebuild();
  assign(target_, target, "target"_n, [&] {
    for (const auto& behavior : behaviors()) behavior->setTarget(target);
    setParent(target);
  });
}

void SarvikBehaviorCollection::addBehaviorAt(const QString& event, SarvikBehavior* behavior, int index) {
  if (!behavior) return;
  behavior->setEvent(event);
  if (target_) behavior->setTarget(target_.get());
  addItemAt(behavior, index);
}

void SarvikBehaviorCollection::removeBehavior(SarvikBehavior* behavior) {
  if (behavior && contains(behavior)) {
    // Losing the target also clears the behaviour's action.
    behavior->setTarget(nullptr);
    removeItem(behavior);
  }
  updateListeners();
}

void SarvikBehaviorCollection::addItemAt(const Value& item, int index) {
  SarvikParentedCollection::addItemAt(item, index);
  updateListeners();
}

Value SarvikBehaviorCollection::removeItemAt(int index) {
  const Value old = SarvikParentedCollection::removeItemAt(index);
  updateListeners();
  return old;
}

void SarvikBehaviorCollection::clear() {
  for (const auto& behavior : behaviors()) behavior->setTarget(nullptr);
  removeAll();
  table_.clear();
  // Nothing may stay, so the listeners go at once and not with the next rebuild.
  detachUnless([](const QString&) { return false; });
}

void SarvikBehaviorCollection::sortBehaviors() {
  rebuild();
  auto sorted = behaviors();
  std::ranges::stable_sort(sorted, {}, &SarvikBehavior::event);
  // Moves each behaviour to the end in turn. From b1, a1, b2 the steps give b1, b2, a1, then b2,
  // a1, b1, and last a1, b1, b2.
  for (const auto& behavior : sorted) {
    removeItem(behavior);
    addItem(behavior);
  }
}

// --- the table of events ---

void SarvikBehaviorCollection::updateListeners() {
  if (target_) queueRebuild();
}

void SarvikBehaviorCollection::queueRebuild() {
  // Many changes before the rebuild lead to one rebuild; the flag stays set while a held target
  // puts it off.
  if (!std::exchange(isRebuildPending_, true)) rebuildLater();
}

// A large document is made over many frames, and its bindings last: until then no action has its target.
void SarvikBehaviorCollection::rebuildLater() {
  callLater(this, [this] {
    if (length() > 0 && target_ && Passes::instance().isHeld(*target_)) return rebuildLater();
    rebuild();
  });
}

void SarvikBehaviorCollection::rebuild() {
  // A direct call may have done the work already; the queued one then finds nothing pending.
  if (!std::exchange(isRebuildPending_, false)) return;
  // Most containers never have a behaviour, and need no timer to say so.
  constexpr double pause = 100;
  // Asked before the table is made anew, so that the removal of the last behaviour is still
  // reported.
  if (length() > 0 || !table_.empty()) after(pause, this, [this] { tellEditor(); });
  linkChains();
  if (!target_) table_.clear();
  const bool isNewTarget = std::exchange(hasTargetChanged_, false);
  // Needs the new table to know which names stay, and the old listenedTo_ to remove the others
  // from the right widget. Hence linkChains() comes before it and the new target is noted after
  // it.
  detachUnless([&](const QString& name) { return !isNewTarget && table_.contains(name); });
  listenedTo_ = target_;
  if (target_)
    for (const auto& behavior : behaviors()) attach(behavior->event());
  if (std::exchange(isFirstBuild_, false)) run(QStringLiteral("creationComplete"), nullptr);
}

void SarvikBehaviorCollection::linkChains() {
  table_.clear();
  for (const auto& behavior : behaviors()) {
    Chain& chain = table_[behavior->event()];
    if (std::ranges::find(chain, behavior) != chain.end()) continue;  // listed twice, it would follow itself
    // One entry can hold several chains. "At Once", "After Previous", "At Once", "With Previous"
    // gives two heads, the first and the third, with one follower each. The first behaviour of an
    // event is a head whatever its start type.
    const bool isHead = chain.empty() || behavior->startType() == SarvikBehavior::START_AT_ONCE;
    behavior->linkBehind(isHead ? nullptr : chain.back().get());
    chain.push_back(behavior);
  }
}

void SarvikBehaviorCollection::attach(const QString& name) {
  // Called once per behaviour, so several of one event would otherwise add the same listeners
  // again.
  if (attached_.contains(name)) return;
  for (const Heard& heard : attached_[name] = listenersFor(name))
    target_->addEventListener(heard.type, heard.listener);
  if (name == u"doubleClick") target_->setDoubleClickEnabled(true);
  // Starts these behaviours also when they, or the target, come after the first build.
  if (name == u"creationComplete") callLater(this, [this, name] { run(name, nullptr); });
}

// Removal needs the same listener objects that were added, which is why they are kept. If the old
// target is gone, the entries are just dropped.
void SarvikBehaviorCollection::detachUnless(const std::function<bool(const QString& name)>& stays) {
  std::erase_if(attached_, [&](const auto& entry) {
    if (stays(entry.first)) return false;
    if (listenedTo_)
      for (const Heard& heard : entry.second) listenedTo_->removeEventListener(heard.type, heard.listener);
    return true;
  });
}

// Either receiver may be lacking among the parents; the other is still told.
void SarvikBehaviorCollection::tellEditor() {
  if (auto* client = dynamic_cast<Object*>(findParentOfType<IStateIconsClient>(target_)))
    client->dispatch("updateQuilletModel"_n);
  if (auto* container = dynamic_cast<Object*>(findParentOfType<ISarvikContainer>(target_)))
    container->dispatch("sarvikBehaviorsChanged"_n);
}

}  // namespace sarvik
