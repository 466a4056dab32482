#include "dashboard/documents/passing_changes.h"

#include "core/class_info.h"
#include "core/weak_table.h"
#include "toolkit/component.h"

namespace sarvik::PassingChanges {

namespace {

struct PassingChange {
  const Object* by;
  Name member;
  Value before;
  bool isHandedOn = false;  // by an earlier change that was taken back first
};

WeakTable<std::vector<PassingChange>>& passingChanges() {
  static auto& changes = *new WeakTable<std::vector<PassingChange>>;
  return changes;
}

Value sizeInDocument(double pixels, double percent) {
  if (!std::isnan(percent)) return Value(percent).toText() + u'%';
  return std::isnan(pixels) ? Value() : Value(pixels);
}

Value inDocument(const Object& target, Name member) {
  const auto* component = dynamic_cast<const Component*>(&target);
  if (component && member == "width"_n)
    return sizeInDocument(component->explicitWidth(), component->percentWidth());
  if (component && member == "height"_n)
    return sizeInDocument(component->explicitHeight(), component->percentHeight());
  if (!component || target.classInfo().property(member)) return target.get(member);
  const Value* given = component->styles().given(member);
  return given ? *given : Value();
}

}  // namespace

void note(Object& target, Name member, const Object& by) {
  std::vector<PassingChange>& changes = passingChanges()[&target];
  if (std::ranges::count(changes, &by, &PassingChange::by) > 0) return;  // it has not been taken back yet
  const Value before = inDocument(target, member);
  // An object could lead back to the target, and keep it.
  if (!before.isObject()) changes.push_back({&by, member, before});
}

const Value* takeBack(const Object& target, const Object& by) {
  auto* changes = passingChanges().find(&target);
  if (!changes) return nullptr;
  const auto own = std::ranges::find(*changes, &by, &PassingChange::by);
  if (own == changes->end()) return nullptr;
  const auto later = std::find_if(own + 1, changes->end(),
                                  [&](const PassingChange& change) { return change.member == own->member; });
  if (later != changes->end()) {
    later->before = own->before;
    later->isHandedOn = true;
  }
  return own->isHandedOn ? &own->before : nullptr;
}

void forget(const Object& target, const Object& by) {
  auto* changes = passingChanges().find(&target);
  if (!changes) return;
  std::erase_if(*changes, [&](const PassingChange& change) { return change.by == &by; });
  if (changes->empty()) passingChanges().remove(&target);
}

const Value* before(const Object& target, Name member) {
  const auto* changes = passingChanges().find(&target);
  if (!changes) return nullptr;
  const auto found = std::ranges::find(*changes, member, &PassingChange::member);
  return found == changes->end() ? nullptr : &found->before;
}

}  // namespace sarvik::PassingChanges
