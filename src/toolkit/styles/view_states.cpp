/*
 * Records differences from a base state as closures and runs them on demand. Each builder appends
 * a step that applies its change when run and returns a closure that reverts it; enter() collects
 * those closures and leave() runs them from the last to the first. Targets are held weakly, so a
 * step whose target is gone does nothing.
 */
#include "toolkit/styles/view_states.h"

#include "toolkit/container.h"

namespace sarvik {

ViewState& ViewState::change(std::function<Undo()> change) {
  changes_.push_back(std::move(change));
  return *this;
}

ViewState& ViewState::set(Object* target, Name member, const Value& value) {
  return change([target = WeakRef<Object>(target), member, value]() -> Undo {
    if (!target) return {};
    const Value before = target->get(member);
    target->set(member, value);
    return [target, member, before] {
      if (target) target->set(member, before);
    };
  });
}

ViewState& ViewState::setStyle(Component* target, Name style, const Value& value) {
  return change([target = WeakRef<Component>(target), style, value]() -> Undo {
    if (!target) return {};
    // A value that is not the target's own is noted as undefined, so the undo clears the style
    // instead of pinning an inherited value.
    const Value before = target->isOwnStyle(style) ? target->getStyle(style) : Value();
    target->setStyle(style, value);
    return [target, style, before] {
      if (target) target->setStyle(style, before);
    };
  });
}

ViewState& ViewState::add(Container* parent, std::function<Ref<Node>()> make, int index) {
  return change([parent = WeakRef<Container>(parent), make = std::move(make), index,
                 child = Ref<Node>()]() mutable -> Undo {
    if (!parent) return {};
    if (!child) child = make();
    parent->addChildAt(child, index < 0 ? parent->numChildren() : index);
    return [parent, child] {
      if (parent) parent->removeChild(child);
    };
  });
}

ViewState& ViewState::remove(Node* child) {
  return change([weak = WeakRef<Node>(child)]() -> Undo {
    // A strong reference, which the undo also holds: the removed child must outlive its time
    // without a parent.
    const Ref<Node> child = weak.get();
    const WeakRef<Container> parent = child ? dynamic_cast<Container*>(child->parent()) : nullptr;
    if (!parent) return {};
    const int index = parent->getChildIndex(child);
    parent->removeChild(child);
    return [parent, child, index] {
      if (parent) parent->addChildAt(child, index);
    };
  });
}

void ViewState::enter() {
  for (const auto& change : changes_) undo_.push_back(change());
}

void ViewState::leave() {
  // A step that found no target returned an empty closure, which must not be called.
  for (; !undo_.empty(); undo_.pop_back())
    if (undo_.back()) undo_.back()();
}

}  // namespace sarvik
