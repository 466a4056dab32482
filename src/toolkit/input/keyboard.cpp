/*
 * Delivers a key to one component and, unless a listener prevents the default, tries the built-in
 * uses of a press in turn: the edited text field, Tab, then Enter for the default button. The
 * target comes from reachableFocus, which first drops a focus that can no longer be reached. A
 * release ends after the dispatch. Tab stops are collected afresh for every move of the focus, so
 * no list of them has to be kept current.
 */
#include "toolkit/input/keyboard.h"

#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"
#include "toolkit/text/text_editor.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

namespace {

// A hidden node or a disabled component cuts off its whole subtree, while one that is merely no
// stop itself is still searched for stops inside it.
void gatherTabStops(const Node& node, std::vector<Ref<Component>>& stops) {
  if (!node.visible()) return;
  auto* component = dynamic_cast<const Component*>(&node);
  if (component && !component->enabled()) return;
  if (component && component->tabEnabled() && component->focusEnabled())
    stops.emplace_back(const_cast<Component*>(component));
  const Node::Children& children = node.children();
  for (const auto* list : {&children.behind, &children.content, &children.above})
    for (const Ref<Node>& child : *list) gatherTabStops(*child, stops);
}

bool isWithinReach(const Component& component) {
  for (const Component* one = &component; one; one = one->parent())
    if (!one->visible() || !one->enabled()) return false;
  return component.stage() && !PopUps::isUnderModal(component);
}

}  // namespace

Component* Keyboard::reachableFocus() {
  if (stage_.focus() && !isWithinReach(*stage_.focus())) stage_.setFocus(nullptr);
  return stage_.focus();
}

bool Keyboard::handle(const KeyInput& input) {
  Component* focus = reachableFocus();
  Component* modal = PopUps::topmostModal();
  // A strong reference, since a listener may drop the component while its key is still being
  // handled.
  const Ref<Component> target = focus ? focus : modal ? modal : &stage_;
  const Name type = input.pressed ? "keyDown"_n : "keyUp"_n;
  const bool heard = target->willTrigger(type);
  if (heard && !target->dispatchEvent(*make<KeyboardEvent>(type, input))) return true;
  if (!input.pressed) return heard;
  if (TextField* field = target->editedField(); field && field->editor().key(input)) return true;
  if (input.code == KeyCode::Tab) {
    moveFocus(input.modifiers.shift);
    return true;
  }
  if (input.code == KeyCode::Enter && defaultButton_ && isWithinReach(*defaultButton_)) {
    clickByKey(*defaultButton_);
    return true;
  }
  return heard;
}

void Keyboard::moveFocus(bool backwards) {
  std::vector<Ref<Component>> stops;
  const Component* popUp = PopUps::around(reachableFocus());
  if (!popUp) popUp = PopUps::topmostModal();
  gatherTabStops(popUp ? *popUp : stage_, stops);
  if (stops.empty()) return;
  // Those with an index come first, in its order.
  std::stable_sort(stops.begin(), stops.end(), [](const auto& a, const auto& b) {
    const auto rank = [](const Component& component) {
      return component.tabIndex() < 0 ? INT_MAX : component.tabIndex();
    };
    return rank(*a) < rank(*b);
  });
  const auto current = std::find(stops.begin(), stops.end(), stage_.focus());
  const int count = int(stops.size());
  int next = backwards ? count - 1 : 0;
  // Going back adds count - 1 instead of subtracting 1, so that the remainder is not negative:
  // from the first of 4 stops, (0 + 3) % 4 = 3, the last.
  if (current != stops.end()) next = (int(current - stops.begin()) + (backwards ? count - 1 : 1)) % count;
  stops[next]->setFocus();
}

}  // namespace sarvik
