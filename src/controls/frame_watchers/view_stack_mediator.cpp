/*
 * Finds the view stacks around the frame and works out whether each has selected the branch that
 * holds it. Stage events and changes in those stacks only request a commit; the commit searches
 * the ancestors again, moves the listeners to the stacks found and announces a changed answer. The
 * search is repeated because the frame may have been moved under other parents.
 */
#include "controls/frame_watchers/view_stack_mediator.h"

#include "toolkit/controls/accordion/accordion.h"

namespace sarvik {

using StackMediator = ViewStackSelectedChildChangeDetectorIFrameVisualPropertyMediator;

static std::vector<WeakRef<ViewStack>> stacksAround(const Node& node) {
  std::vector<WeakRef<ViewStack>> stacks;
  for (Component* parent = node.parent(); parent; parent = parent->parent())
    if (auto* stack = dynamic_cast<ViewStack*>(parent); stack && !dynamic_cast<Accordion*>(stack))
      stacks.emplace_back(stack);
  return stacks;
}

StackMediator::ViewStackSelectedChildChangeDetectorIFrameVisualPropertyMediator(Component& frame)
    : frame_(&frame) {
  for (Name type : {"addedToStage"_n, "removedFromStage"_n})
    frame.addEventListener(type, {this, &InvalidatableBase::invalidateProperties});
  // A frame already on the stage will send no "addedToStage" for it, so the first commit is
  // requested here.
  if (frame.stage()) invalidateProperties();
}

void StackMediator::watch(std::vector<WeakRef<ViewStack>> stacks) {
  const Listener listener(this, &StackMediator::stackChanged);
  for (Name type : {"change"_n, "childAdd"_n, "childRemove"_n}) {
    // Old listeners go before new ones come, so a stack in both lists ends up with one. Old stacks
    // may have died meanwhile; the new ones were only just collected.
    for (const WeakRef<ViewStack>& stack : stacks_)
      if (stack) stack->removeEventListener(type, listener);
    for (const WeakRef<ViewStack>& stack : stacks) stack->addEventListener(type, listener);
  }
  stacks_ = std::move(stacks);
}

// The changes of controls inside rise through the stack too.
void StackMediator::stackChanged(Event& event) {
  if (dynamic_cast<Container*>(event.target())) invalidateProperties();
}

void StackMediator::commitProperties() {
  if (!frame_) return;
  watch(stacksAround(*frame_));
  // With no stack around it the frame counts as shown. A stack without a selected child hides it.
  const bool isShown = std::ranges::all_of(stacks_, [this](const WeakRef<ViewStack>& stack) {
    return stack->selectedChild() && stack->selectedChild()->contains(frame_);
  });
  if (std::exchange(isShown_, isShown) != isShown) dispatch("shouldBeVisibleChanged"_n);
}

void StackMediator::clear() {
  // Comes before the frame test, so the stacks are released even when the frame is already gone.
  watch({});
  if (!frame_) return;
  for (Name type : {"addedToStage"_n, "removedFromStage"_n})
    frame_->removeEventListener(type, {this, &InvalidatableBase::invalidateProperties});
  frame_ = nullptr;
}

}  // namespace sarvik
