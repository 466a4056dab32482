/*
 * Writes a value into one field of a target, at once or through an animation, and can take it
 * back. A revertable execute notes what was there, and revert leads back to it; both pass through
 * await or putBack to progressEnd, which tells the chain that the step is over. After an undo,
 * undone first restores the way in which the member was originally given. PassingChanges holds the
 * notes of all such actions, by which one finds out that another has changed the same member
 * since.
 */
#include "behaviours/actions/set_property_action.h"

#include <QScopedValueRollback>

#include "core/class_info.h"
#include "core/frames.h"
#include "core/numbers.h"
#include "dashboard/contracts/icontainer.h"
#include "dashboard/documents/binding_utils.h"
#include "dashboard/documents/passing_changes.h"
#include "dashboard/transform/transform_proxy.h"
#include "dashboard/walks/object_path.h"
#include "dashboard/walks/parent_search.h"
#include "dashboard/walks/target_labels.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "runtime/animation/animation_manager.h"
#include "runtime/objects/property_commit.h"

namespace sarvik {

KV_REGISTER(SetPropertyAction, ActionWithOrd, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SetPropertyAction")
    .feature(ActionName{"Set Property"})
    .implements<IBehaviorProgress>()
    .property("target", &SetPropertyAction::target,
              [](SetPropertyAction& self, const Value& target) {
                // A simple value, such as a text, is no target and leaves the present one in
                // place.
                if (!target.isSimple()) self.setTarget(target.object());
              })
    .bindingOnly()
    .property("animate", &SetPropertyAction::animate, &SetPropertyAction::setAnimate)
    .member("revertValue")
    .transient()
    .member("colorAnimate")
    .transient()
    .member("owner")
    .transient()
    .method("getRealField", &SetPropertyAction::getRealField)
    .method("isPercentValue", &SetPropertyAction::isPercentValue)
    .method("getCurrentValue", &SetPropertyAction::getCurrentValue);

// --- what is written where ---

void SetPropertyAction::setTarget(Object* target) {
  // The notes belong to the old target and mean nothing for the new one.
  if (target != target_.get()) PassingChanges::forget(*this);
  assign(target_, target, "target"_n, [&] { SarvikBindingUtils::checkSetBinding(this, "target"_n, target); });
  // Every clearing comes by here, since it takes back what the binding of the target has written.
  if (!target && references_) std::exchange(references_, nullptr)->takeBackLater();
}

bool SetPropertyAction::checkNameIsColor(const QString& name) {
  // Matches by the end of the name in any case: "backgroundColor" is a colour, "colorScale" is
  // not.
  return name == u"tint" || name.endsWith(u"color", Qt::CaseInsensitive);
}

bool SetPropertyAction::isPercentValue() const {
  if (!value_.isText() || (getRealField() != u"width" && getRealField() != u"height")) return false;
  const QString text = value_.toText();
  // The first percent sign must also be the last character: "50%" counts, "5%0%" and "50% " do
  // not.
  return !text.isEmpty() && text.indexOf('%') == text.size() - 1;
}

// A share goes to a member of its own: "50%" for width is written as the number 50 to
// percentWidth. Reading, animating and reverting use this name too, so that they stay in one unit.
Name SetPropertyAction::writtenField() const {
  if (!isPercentValue()) return Name(getRealField());
  return getRealField() == u"width" ? "percentWidth"_n : "percentHeight"_n;
}

Value SetPropertyAction::writtenValue() const {
  return isPercentValue() ? parseFloat(value_.toText()) : value_;
}

Value SetPropertyAction::getCurrentValue() const {
  return target_ ? readProperty(*target_, writtenField()) : nullptr;
}

QString SetPropertyAction::getFieldLabel() const {
  const QString ownName = getFieldName(target_, QStringLiteral("value"));
  return ownName == u"value" ? getRealField() : ownName;
}

QString SetPropertyAction::getTargetLabel() const {
  return sarvik::getTargetLabel(target_, true);
}

// --- running ---

void SetPropertyAction::execute(Event* event, bool revertable) {
  auto& animations = SarvikAnimationManager::instance();
  if (revertable) {
    // While an undo is still on its way, the value from before is the one that it is going to.
    const Ref<SarvikAnimation> running = animations.getAnimation(target_, writtenField());
    setRevertValue(running && running->animating() ? running->newValue() : getCurrentValue());
    noteReference(*this, "revertValue"_n, revertValue_);
    // A size given in pixels has no share to go back to. With a width of 200 and the value "50%",
    // percentWidth reads as not a number, so the 200 is kept apart for revert.
    const bool wasInPixels = target_ && isPercentValue() && std::isnan(revertValue_.toNumber());
    pixelsBefore_ = wasInPixels ? readProperty(*target_, Name(getRealField())) : Value();
    // Must come before the write, while the member still has its earlier value.
    if (target_) PassingChanges::note(*target_, Name(getRealField()), *this);
    // Lets revert see whether the present target is the one that was changed.
    changed_ = target_;
  }
  isUndoing_ = false;
  // A number that is to be taken back goes through the animation manager even without animate,
  // since revert leads it back by the same manager.
  if (!isNumeric() || !(animate() || revertable)) return writeAtOnce(writtenValue(), event);
  setColorAnimate(checkNameIsColor(field_));
  await(target_ ? animations.setAnimation(target_, writtenField(), animationTime(), writtenValue().toNumber(),
                                          colorAnimate_, revertable)
                : idleAnimation(),
        event);
}

// What a text member goes back to, since a label takes none as "no change"; none for other members.
static Value textBefore(const Object& target, Name field, const Value& before) {
  const Property* property = target.classInfo().property(field);
  if (!property || property->type() != u"String") return nullptr;
  return before.isNone() ? Value("") : before;
}

// A finger that slides off a button leaves it before it lifts: the look of the press stays till then, and
// gives way to that from before both.
bool SetPropertyAction::leavesItToLater() {
  Object* since = PassingChanges::changedSince(*target_, Name(getRealField()), *this);
  auto* later = dynamic_cast<SetPropertyAction*>(since);
  // A later action that is being undone can take over nothing. One that writes another field, such
  // as percentWidth against width, could not use the value either.
  if (!later || later->isUndoing_ || later->writtenField() != writtenField()) return false;
  // The later action now goes back past both changes. If this one made red blue and the later one
  // made blue green, its way back leads to red and no longer to blue.
  later->setRevertValue(revertValue_);
  later->noteReference(*later, "revertValue"_n, revertValue_);
  later->pixelsBefore_ = pixelsBefore_;
  return true;
}

void SetPropertyAction::revert(Event* event) {
  // Set before anything else, because each way below may end the step at once, and progressEnd
  // asks for it.
  isUndoing_ = true;
  // Nothing was changed on this target, so nothing is written. A numeric step still takes its
  // time, which keeps the pace of the chain.
  if (!target_ || changed_ != target_) return await(isNumeric() ? idleAnimation() : nullptr, event);
  if (leavesItToLater()) return await(nullptr, event);
  const Value text = textBefore(*target_, writtenField(), revertValue_);
  const Value before = text.isNone() ? revertValue_ : text;
  if (!isNumeric()) return writeAtOnce(before, event);
  setColorAnimate(checkNameIsColor(field_));
  // Pixels go to the member itself and not to its share. The exchange empties the note, so that it
  // serves one undo only.
  if (!pixelsBefore_.isNone()) return putBack(Name(getRealField()), std::exchange(pixelsBefore_, {}), event);
  const double number = before.toNumber();
  // A text that a number would not reproduce is put back as it was: "007" would return as "7",
  // while "12" can be animated.
  if (before.isNone() || (text.isText() && text.toText() != Value(number).toText()))
    return putBack(writtenField(), before, event);
  auto& animations = SarvikAnimationManager::instance();
  await(std::isnan(number) ? animations.revertAnimation(target_, writtenField(), animationTime())
                           : animations.revertAnimation(target_, writtenField(), animationTime(), number),
        event);
}

// What no number leads back to, such as a colour that was not set.
void SetPropertyAction::putBack(Name field, const Value& value, Event* event) {
  // Holds the target through the calls below, which may run code that lets go of it.
  const Ref<Object> target = target_.get();
  // Comes before the animation is killed, so that its end cannot be taken for the end of this
  // step.
  stopFollowing();
  // An animation left running would write over the value at its next step.
  SarvikAnimationManager::instance().killAnimation(target, writtenField());
  commitProperty(*target, field, value);
  progressEnd(event);
}

// Without a target the step still takes its time.
Ref<SarvikAnimation> SetPropertyAction::idleAnimation() const {
  auto animation = make<SarvikAnimation>();
  animation->update(animationTime(), 0, false, false);
  return animation;
}

void SetPropertyAction::writeAtOnce(const Value& value, Event* event) {
  if (const Ref<Object> target = target_.get()) {
    // Noted so that clearing the target can take the object out again.
    noteReference(*target, writtenField(), value);
    commitProperty(*target, writtenField(), Value(value));
  }
  await(nullptr, event);
}

void SetPropertyAction::noteReference(Object& holder, Name member, const Value& value) {
  // Only objects leave a reference behind; numbers and texts need no taking back.
  if (!value.isObject()) return;
  if (!references_) references_ = make<LeftReferences>();
  references_->note(holder, member);
}

// What has arrived already, or never set out, has ended now.
void SetPropertyAction::await(const Ref<SarvikAnimation>& animation, Event* event) {
  // At most one animation is followed, so that an earlier one cannot end the step that begins now.
  stopFollowing();
  if (!animation || !animation->animating()) return progressEnd(event);
  animation_ = animation;
  animation->addEventListener("animationEnd"_n, Listener(this, &SetPropertyAction::animationEnded));
}

void SetPropertyAction::animationEnded(Event& event) {
  stopFollowing();
  progressEnd(&event);
}

void SetPropertyAction::stopFollowing() {
  if (SarvikAnimation* animation = std::exchange(animation_, nullptr))
    animation->removeEventListener("animationEnd"_n, Listener(this, &SetPropertyAction::animationEnded));
}

// What has been put back is how it looked. A share of the room is one again, and what was not given follows
// others again, as an inherited colour or the bound of an axis does.
void SetPropertyAction::undone() {
  const Ref<Object> target = target_.get();
  const Name field(getRealField());
  const Value* noted = target ? PassingChanges::before(*target, field) : nullptr;
  if (!noted) return PassingChanges::forget(*this);
  // Copied, because forgetting removes the note that the pointer leads to.
  const Value before = *noted;
  PassingChanges::forget(*this);
  if (PassingChanges::before(*target, field)) return;  // others still change it
  auto* component = dynamic_cast<Component*>(target.get());
  const bool isSize = component && (field == "width"_n || field == "height"_n);
  // Three cases: a noted "50%" becomes 50 in percentWidth or percentHeight; a style that was not
  // set and is no declared property is cleared; anything else is written only if it differs from
  // what the undo has put back, with a size that was not given going to unset.
  if (isSize && before.toText().endsWith(u'%'))
    commitProperty(*target, field == "width"_n ? "percentWidth"_n : "percentHeight"_n,
                   parseFloat(before.toText()));
  else if (component && before.isNone() && !target->classInfo().property(field))
    component->clearStyle(field);
  else if (!looselyEqual(revertValue_, before))
    commitProperty(*target, field, isSize && before.isNone() ? Value(unset) : before);
}

void SetPropertyAction::progressEnd(Event* event) {
  if (isUndoing_) undone();
  // If the direct parent does not follow progress, its logical parent is asked, and no one further
  // up.
  Ref<Object> holder = parent().get();
  if (holder && !dynamic_cast<IBehaviorProgress*>(holder.get())) holder = logicalParent(*holder);
  if (auto* progress = dynamic_cast<IBehaviorProgress*>(holder.get()))
    callLater(holder, [progress, kept = Ref<Event>(event)] { progress->progressEnd(kept); });
}

// The animation itself is not stopped: it runs on, but its end is no longer reported.
void SetPropertyAction::clear() {
  setTarget(nullptr);
  KVMLBindingUtils::unbindProperty(this, "target"_n);  // one that still waits for its object
  stopFollowing();
}

// --- copies ---

Ref<BaseBehaviorAction> SetPropertyAction::clone(Object* oldTarget, Object* newTarget) const {
  // What was noted for a revert is not copied, so the copy starts as an action that has not run.
  auto copy = make<SetPropertyAction>();
  copy->setField(field_);
  copy->setValue(value_);
  copy->setAnimate(animate_);
  copy->setColorAnimate(colorAnimate_);
  copy->setDuration(duration_);
  copy->setTarget(targetInCopy(oldTarget, newTarget));
  return copy;
}

Object* SetPropertyAction::targetInCopy(Object* oldTarget, Object* newTarget) const {
  const auto& inspector = PropertyInspectorAdapter::instance();
  Object* target = target_;
  ISarvikContainer* copied = inspector.getISarvikContainer(oldTarget);
  ISarvikContainer* copy = inspector.getISarvikContainer(newTarget);
  // A target outside of the copied container is kept, so original and copy act on the same object.
  if (!copied || !copy || inspector.getISarvikContainer(target) != copied) return target;
  // The container, its chart and its transform proxy have direct counterparts in the copy; other
  // objects are found by their path.
  if (target == dynamic_cast<Object*>(copied)) return dynamic_cast<Object*>(copy);
  if (target == copied->chart()) return copy->chart();
  if (dynamic_cast<TransformProxy*>(target)) return copy->transformProxy();
  const QScopedValueRollback<WeakRef<Object>> aside(target_, nullptr);  // or the way would lead through here
  const QString path = ModelContainerUtil::getInternalObjectPath(dynamic_cast<Object&>(*copied), *target);
  Object* found = path.isNull()
                      ? nullptr
                      : ModelContainerUtil::findObjectByPath(dynamic_cast<Object*>(copy), path).object();
  // If the copy has nothing at that path, the original target remains.
  return found ? found : target;
}

}  // namespace sarvik
