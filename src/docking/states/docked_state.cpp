/*
 * Answers what a property would read if all panels were docked, so that a temporary state need not
 * count as the layout's own. valueWhenDocked picks the rule by property name and gives none where
 * the current value already holds. Shares are scaled by what floating siblings will take back,
 * opacity is judged by tweens and maximized siblings, and visibility by floating content or a
 * running dock effect.
 */
#include "docking/states/docked_state.h"

#include "docking/boxes/dockable_divided_box.h"
#include "docking/effects/dock_effect.h"
#include "docking/states/dockable_dummy.h"
#include "docking/states/float_panel.h"
#include "docking/states/maximu_panel.h"
#include "docking/states/print_panel.h"
#include "docking/tabs/dockable_tab_navigator.h"
#include "toolkit/effects/tween.h"

namespace sarvik {

namespace {

bool isLayoutPart(const Node& node) {
  return dynamic_cast<const ClosablePanel*>(&node) || dynamic_cast<const IDockableDividedBox*>(&node);
}

bool hasFloatingContent(const Node& node) {
  // A box counts as soon as one panel at any depth below it has floating content.
  if (dynamic_cast<const IDockableDividedBox*>(&node))
    return std::ranges::any_of(node.children().content,
                               [](const Ref<Node>& child) { return hasFloatingContent(*child); });
  const auto* panel = dynamic_cast<const ClosablePanel*>(&node);
  // The panel's main child must be a placeholder whose tabs now sit in a FloatPanel. Tabs held by
  // a MaximuPanel fail that last cast, and so do tabs with none in layout.
  const auto* placeholder = panel ? dynamic_cast<DockableDummy*>(panel->mainChild()) : nullptr;
  const auto* tabs = placeholder ? dynamic_cast<DockableTabNavigator*>(placeholder->orign()) : nullptr;
  return tabs && dynamic_cast<FloatPanel*>(tabs->parent()) && tabs->childrenInLayout();
}

// Under a maximized panel, or fading in after one.
bool isFadedOut(const Component& component) {
  // Without a parent there are no siblings to search below.
  if (!component.parent() || component.alpha() == 1) return false;
  if (isLayoutPart(component) && Tween::isTweened(&component)) return true;
  return std::ranges::any_of(component.parent()->children().content, [&](const Ref<Node>& sibling) {
    const auto* maximized = dynamic_cast<MaximuPanel*>(sibling.get());
    return maximized && maximized->canvasMainChild() == &component;
  });
}

// While others float, those that stay have their shares too.
std::optional<Value> shareWhenDocked(const Component& component, Name member) {
  const auto* box = dynamic_cast<const DockableDividedBox*>(component.parent());
  // A vertical box shares out height, so there only percentHeight goes on; percentWidth gives
  // none.
  if (!box || box->isVertical() != (member == "percentHeight"_n) || !component.includeInLayout()) return {};
  const double returning = floatingShares(*box);
  if (returning == 0) return {};
  return Value(box->percentOf(component) * DockableDividedBox::shareFactor(box->sharesInLayout(), returning));
}

}  // namespace

double floatingShares(const DockableDividedBox& box, const Component* except) {
  double shares = 0;
  // With shares of 50, 30 and 20, where the last two float, the sum is 50, or 30 with the last as
  // `except`. A NaN share is skipped because it would turn the whole sum into NaN.
  for (const Node* node : box.getChildren())
    if (const auto* child = dynamic_cast<const Component*>(node);
        child && child != except && !child->includeInLayout() && !std::isnan(box.percentOf(*child)) &&
        hasFloatingContent(*child))
      shares += box.percentOf(*child);
  return shares;
}

bool isPassingPanel(const Node& node) {
  // PrintPanel derives from ClosablePanel, not BaseFloatPanel, so it needs its own test.
  return dynamic_cast<const BaseFloatPanel*>(&node) || dynamic_cast<const PrintPanel*>(&node);
}

std::optional<Value> valueWhenDocked(const Object& object, Name member) {
  const bool isShare = member == "percentWidth"_n || member == "percentHeight"_n;
  if (!isShare && member != "alpha"_n && member != "visible"_n && member != "includeInLayout"_n) return {};
  const auto* component = dynamic_cast<const Component*>(&object);
  if (!component) return {};
  if (isShare) return shareWhenDocked(*component, member);
  if (member == "alpha"_n) return isFadedOut(*component) ? std::optional<Value>(1) : std::nullopt;
  if (hasFloatingContent(*component)) return Value(true);
  // DockableDockManager::movePanel hides a panel until its effect has arrived; meanwhile
  // includeInLayout tells whether it will show.
  if (member == "visible"_n && DockEffect::isOnItsWayTo(*component))
    return Value(component->includeInLayout());
  return {};
}

}  // namespace sarvik
