/*
 * Keeps one list for the whole program of members that are changed for a while. An entry holds the
 * value as a document would state it, and the objects that still have to take their change back.
 * note() reads that value, so it has to come before the change; forget() strikes an object off,
 * and the entry goes with its last one. Saving can then ask before() for the value to write.
 */
#include "dashboard/documents/passing_changes.h"

#include "core/class_info.h"
#include "dashboard/contracts/icontainer.h"
#include "dashboard/transform/transform_proxy.h"
#include "runtime/animation/animation_manager.h"
#include "runtime/objects/member_features.h"
#include "runtime/objects/stored_members.h"

namespace sarvik::PassingChanges {

namespace {

// One entry stands for one member of one target, however many objects have changed it. Target and
// objects are held weakly, so an entry keeps none of them alive.
struct PassingChange {
  WeakRef<Object> target;
  Name member;
  Value before;
  std::vector<WeakRef<Object>> by;  // who still has to take it back, the first one first

  bool isOf(const Object& object, Name name) const { return target.get() == &object && member == name; }
};

std::vector<PassingChange>& passingChanges() {
  static auto& changes = *new std::vector<PassingChange>;
  return changes;
}

// With null it strikes off just the objects that have died. The lists are thinned out first,
// because an emptied list is what makes an entry removable.
void dropTakenBack(const Object* by) {
  for (PassingChange& change : passingChanges())
    std::erase_if(change.by, [by](const auto& each) { return !each || each == by; });
  std::erase_if(passingChanges(),
                [](const PassingChange& change) { return change.by.empty() || !change.target; });
}

Value sizeInDocument(double pixels, double percent) {
  // A percentage goes before pixels: 200 and 50 give "50%", 200 and NaN give 200. With NaN for
  // both no size was given, and the result is none.
  if (!std::isnan(percent)) return Value(percent).toText() + u'%';
  return std::isnan(pixels) ? Value() : Value(pixels);
}

// An axis makes up the bounds that it was not given; a new one has none.
std::optional<Value> valueNotGiven(const Object& target, const Property& property) {
  // The condition must hold for the target and for the default instance of its class as well. If
  // the latter then has none or NaN, that is returned in place of the number which the target has
  // worked out; otherwise the stored value counts.
  const auto* unless = FeaturesOfMember(target.classInfo(), property.name).find<StoredUnless>();
  const Object* fresh = unless && unless->holds(target) ? target.classInfo().defaultInstance() : nullptr;
  if (!fresh || !unless->holds(*fresh)) return {};
  const Value value = storedValue(*fresh, property);
  const bool isNone = value.isNone() || (value.isNumber() && std::isnan(value.toNumber()));
  return isNone ? std::optional(value) : std::nullopt;
}

// Reads a member as saving would state it, which can differ from what get() returns: sizes may be
// percentages, and a name that is no property of a component is looked up as a style.
Value inDocument(const Object& target, Name member) {
  const Ref<SarvikAnimation> running = SarvikAnimationManager::instance().getAnimation(&target, member);
  // In the middle of an animation the member holds a passing value, so newValue() is taken
  // instead.
  if (running && running->animating()) return running->newValue();
  const auto* component = dynamic_cast<const Component*>(&target);
  if (component && member == "width"_n)
    return sizeInDocument(component->explicitWidth(), component->percentWidth());
  if (component && member == "height"_n)
    return sizeInDocument(component->explicitHeight(), component->percentHeight());
  const Property* property = target.classInfo().property(member);
  if (property && property->read) {
    const std::optional<Value> notGiven = valueNotGiven(target, *property);
    return notGiven ? *notGiven : storedValue(target, *property);
  }
  if (property || !component) return target.get(member);
  // A style that the component was not given itself is noted as none.
  const Value* given = component->styles().given(member);
  return given ? *given : Value();
}

void noteMember(Object& target, Name member, Object& by) {
  const auto known = std::ranges::find_if(
      passingChanges(), [&](const PassingChange& change) { return change.isOf(target, member); });
  // The value from before the first change stays. If one object turns red into blue and a second
  // blue into green, the entry still says red, and the second is merely added to the list. An
  // object that notes the member twice is listed once and keeps its position.
  if (known != passingChanges().end()) {
    if (std::ranges::find(known->by, &by, &WeakRef<Object>::get) == known->by.end())
      known->by.emplace_back(&by);
    return;
  }
  const Value before = inDocument(target, member);
  // An object could lead back to the target, and keep it.
  if (!before.isObject()) passingChanges().push_back({&target, member, before, {&by}});
}

// None for a container that was never turned: asking it would make one.
TransformProxy* proxyOf(Object& target) {
  if (auto* proxy = dynamic_cast<TransformProxy*>(&target)) return proxy;
  const auto* container = dynamic_cast<const ISarvikContainer*>(&target);
  const auto* members = container ? storedMembers(target) : nullptr;
  return members && std::ranges::count(*members, "transformProxy"_n) > 0 ? container->transformProxy()
                                                                         : nullptr;
}

// A change to one of these makes note() record the corner and centre of a turned target too.
bool isOfPlace(Name member) {
  static const QSet<Name> members{"x"_n,         "y"_n,         "width"_n,  "height"_n, "rotationX"_n,
                                  "rotationY"_n, "rotationZ"_n, "scaleX"_n, "scaleY"_n, "scaleZ"_n,
                                  "flipH"_n,     "flipV"_n,     "raw3D"_n};
  return members.contains(member);
}

}  // namespace

void note(Object& target, Name member, Object& by) {
  // Entries whose objects have all died go first. Otherwise noteMember() would find the old entry
  // and keep its outdated value.
  dropTakenBack(nullptr);
  noteMember(target, member, by);
  // In space, the corner and the centre follow whatever else is changed of a place.
  TransformProxy* proxy = isOfPlace(member) ? proxyOf(target) : nullptr;
  if (!proxy || !proxy->target()) return;
  // These are noted under the same object, so that its one forget() releases them together with
  // the member itself.
  for (const Name each : {"centerPoint"_n, "last3Dx"_n, "last3Dy"_n}) noteMember(*proxy, each, by);
  for (const Name each : {"x"_n, "y"_n}) noteMember(*proxy->target(), each, by);
}

void forget(const Object& by) {
  dropTakenBack(&by);
}

// The list is in the order in which the objects first noted the member. With A, B and C in it, the
// answer for A is B, and for C null. An object that is not listed gets null too.
Object* changedSince(const Object& target, Name member, const Object& by) {
  for (const PassingChange& change : passingChanges()) {
    if (!change.isOf(target, member)) continue;
    const auto own = std::ranges::find(change.by, &by, &WeakRef<Object>::get);
    return own == change.by.end() || own + 1 == change.by.end() ? nullptr : own[1].get();
  }
  return nullptr;
}

// The pointer leads into the list and holds only until the next note() or forget(). An object may
// have died since the list was last thinned out, so an entry counts here only while one of its
// objects is alive.
const Value* before(const Object& target, Name member) {
  for (const PassingChange& change : passingChanges())
    if (change.isOf(target, member) && std::ranges::any_of(change.by, &WeakRef<Object>::get))
      return &change.before;
  return nullptr;
}

}  // namespace sarvik::PassingChanges
