/*
 * Carries out the drop that the search has prepared. handleDockComplete checks the target, settles
 * whether to copy, and then docks into a nested canvas, into tabs or beside a panel.
 * takeFromOrigin may replace the drag's source with a clone or with what an absolute canvas hands
 * out, so later steps must read source() again. An effect made beforehand runs from the old place
 * to the new one.
 */
#include "docking/contracts/idockable_divided_box.h"
#include "docking/contracts/idockable_tab_child.h"
#include "docking/dragging/dock_manager.h"
#include "docking/effects/effect_component.h"
#include "docking/effects/genie_effect_component.h"
#include "docking/geometry/dock_helper.h"
#include "docking/strategies/dockable_dock_manager.h"
#include "docking/strategies/panel_insertion.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

namespace {

ClosablePanel* panelAround(const DockableTabNavigator* tabs) {
  return tabs ? dynamic_cast<ClosablePanel*>(tabs->parent()) : nullptr;
}

bool takesAlong(const DockSource& source, const Node* node) {
  // The last tab takes its whole panel with it, so it cannot dock beside that panel. With two tabs
  // only the child leaves, and the drop splits the panel.
  const bool isLastTab = source.targetTabNav && source.targetTabNav->numChildren() == 1;
  const Component* leaving = isLastTab ? panelAround(source.targetTabNav) : source.targetChild.get();
  // A dragged panel outweighs its tabs. A copy takes nothing along, so it may land anywhere.
  if (source.targetPanel) leaving = source.targetPanel;
  return !source.copy && leaving && leaving->contains(node);
}

Ref<DockablePanel> makePanelLike(const ClosablePanel* model, const Ref<PanelProperty>& options,
                                 Component& content) {
  auto panel = make<DockablePanel>();
  panel->setProperty(options);
  if (model) DockHelper::copyStyles(*panel, *model);
  panel->addChild(&content);
  return panel;
}

Ref<DockableTabNavigator> cloneTabs(const std::vector<Node*>& children) {
  auto tabs = make<DockableTabNavigator>();
  for (Node* child : children) {
    auto* tab = dynamic_cast<IDockableTabChild*>(child);
    // Children that are no tab children, or that give no clone, are left out, so the result may be
    // empty.
    if (const Ref<Container> clone = tab ? tab->clone() : nullptr) tabs->addChild(clone);
  }
  return tabs;
}

}  // namespace

void DockableDockManager::dropToDefault(PointerEvent& event) {
  // Sets up what the search would have found at the left of the first child, then drops as usual.
  // Without such a component the canvas counts as empty.
  finder_.lastAccepter = dynamic_cast<Component*>(canvas().getChildAt(0));
  finder_.lastPosition = DockPosition::Left;
  state_ = finder_.lastAccepter ? State::Panel : State::EmptyCanvas;
  handleDockComplete(event);
}

void DockableDockManager::handleDockComplete(PointerEvent& event) {
  const bool isDockIn = state_ == State::CanvasIn || state_ == State::Outline;
  const Ref<Component> target =
      isDockIn ? dynamic_cast<Component*>(finder_.nestedCanvas()) : finder_.lastAccepter.get();
  // The target may have left the stage since the last move; an empty canvas needs none.
  const bool hasTarget =
      state_ == State::EmptyCanvas || (state_ != State::Disable && target && target->stage());
  if (!hasTarget) {
    manager_.lastSuccessCanvas = nullptr;
    return;
  }
  // The answer can turn copying on but not off. It must come before takesAlong and takeFromOrigin,
  // which both read the flag.
  Component* dragged = source().targetChild ? source().targetChild.get() : source().targetPanel.get();
  if (manager_.external && manager_.external->checkNeedCopy(
                               dragged, &canvas(), state_ == State::CanvasIn ? target.get() : nullptr))
    source().copy = true;
  if (isDockIn) return dockIn(event);
  // Nothing can stand beside itself, nor inside what it takes along.
  if (takesAlong(source(), state_ == State::EmptyCanvas ? &canvas() : target.get())) return;

  // Made before the source is taken, while the dragged panel still stands at its old place.
  const Ref<Component> effect = makeEffect();
  takeFromOrigin(&canvas());
  Ref<Component> landed;
  if (state_ == State::Tab || state_ == State::PanelTitle) {
    const Ref<DockableTabNavigator> tabs = finder_.lastTabNav.get();
    tabs->dockIn(source(), finder_.lastTab, finder_.lastPosition);
    landed = panelAround(tabs);
  } else {
    landed = movePanel();
  }
  manager_.lastSuccessCanvas = &canvas();
  // With nothing landed, the effect is let go without being shown.
  if (!landed) return;
  dynamic_cast<DockEffect&>(*effect).setTarget(landed);
  PopUps::add(effect);
}

void DockableDockManager::dockIn(PointerEvent& event) {
  IDockInto& into = *finder_.nestedCanvas();
  // An outline object takes the child itself, so neither a nested canvas nor takeFromOrigin is
  // needed.
  if (dynamic_cast<IOutlineDockObject*>(&into) && !source().copy)
    return into.liveDockIn(source().targetChild, &event);
  const Ref<Container> target = finder_.nestCreateDockCanvas();
  // Nothing has been taken yet, so the source stays where it was.
  if (!target) return;
  takeFromOrigin(target);
  // Read after takeFromOrigin, which may have put another child in the source.
  lastDockInChild_ = source().targetChild;
  manager_.addToDefaultPosition(target, event);
}

// Once a drop: what is docked from here on is the copy, or what the canvas has handed out.
void DockableDockManager::takeFromOrigin(Container* target) {
  DockManager::Drag& drag = manager_.drag();
  // A live dock-in and the drop after it belong to one drag; without this the second would copy or
  // move the child once more.
  if (std::exchange(drag.isTaken, true)) return;
  if (source().copy)
    copyDockSource(target);
  else if (drag.absoluteCanvas() && !isSpecial_)
    source().targetChild =
        drag.absoluteCanvas()->moveComponent(*source().targetChild, target, source().userData);
}

void DockableDockManager::copyDockSource(Container* target) {
  DockSource& old = source();
  if (IAbsoluteCanvas* from = manager_.drag().absoluteCanvas()) {
    old.targetChild = from->cloneComponent(*old.targetChild, target, old.userData);
    return;
  }
  // Dragging a panel copies all its tabs, dragging a tab just that one.
  const bool isPanel = old.dockType == DockSource::Type::Panel && old.targetTabNav;
  const Ref<DockableTabNavigator> tabs =
      cloneTabs(isPanel ? old.targetTabNav->getChildren() : std::vector<Node*>{old.targetChild});
  // Built before the source is overwritten below, since the model and the options come from the
  // old one.
  const Ref<DockablePanel> panel = makePanelLike(panelAround(old.targetTabNav), old.property, *tabs);
  // One cloned tab also counts as the dragged child; with three there is no single child and the
  // panel stands for them.
  const bool hasChild = old.targetChild && tabs->numChildren() == 1;
  manager_.drag().copyHolder = panel;
  // Fields not named here, such as copy and userData, fall back to their defaults, so the clone is
  // docked like something moved. A panel is set only if one was dragged and has tabs; otherwise
  // takePanel builds one around the child.
  old = {.dockType = old.dockType,
         .targetTabNav = tabs,
         .property = panel->property(),
         .targetChild = hasChild ? dynamic_cast<Component*>(tabs->getChildAt(0)) : nullptr,
         .targetPanel = old.targetPanel && tabs->numChildren() > 0 ? panel.get() : nullptr};
}

Ref<Component> DockableDockManager::makeEffect() const {
  const DockManager::Drag& drag = manager_.drag();
  // The widest thing that is dragged gives the start: the panel, else the panel around its tabs,
  // else the child. If that is not on the stage, the effect starts from the drag's initiator.
  const Component* from =
      source().targetPanel ? source().targetPanel.get() : panelAround(source().targetTabNav);
  if (!from) from = source().targetChild;
  Stage& stage = Stage::instance();
  if (from && from->stage()) return make<EffectComponent>(from, &stage);
  if (drag.isAddtoDock) return make<GenieEffectComponent>(drag.initiator, &stage);
  return make<EffectComponent>(drag.initiator, &stage);
}

// The dragged panel, or a new one around the dragged child; off the layout.
Ref<DockablePanel> DockableDockManager::takePanel() const {
  if (const Ref<DockablePanel>& panel = source().targetPanel) {
    DockHelper::removeFromParent(*panel);
    return panel;
  }
  if (!source().targetChild) return nullptr;
  // The new panel takes its styles from the first model found: the absolute panel, the one around
  // the tabs, or one around the child.
  const ClosablePanel* model = manager_.drag().absolutePanel;
  if (!model) model = panelAround(source().targetTabNav);
  // A finder of its own leaves the shared one alone, whose last accepter and position the drop
  // still needs.
  if (DockFinder finder; !model && finder.findPanel(source().targetChild)) model = finder.lastPanel;
  return makePanelLike(model, source().property, *source().targetChild);
}

Ref<DockablePanel> DockableDockManager::movePanel() {
  // Held before takePanel, which may change the layout around it.
  Ref<Component> target = finder_.lastAccepter.get();
  const Ref<DockablePanel> panel = takePanel();
  if (!panel) return nullptr;
  panel->setVisible(false);  // until the effect has arrived
  if (state_ == State::EmptyCanvas) {
    DockHelper::clearConstraints(*panel);
    panel->move(0, 0);
    panel->setPercentWidth(100);
    panel->setPercentHeight(100);
    // The first index is where enter and dropToDefault look for the root of the layout.
    canvas().addChildAt(panel, 0);
    // Makes the new panel the accepter, so that the next search starts from a place in this
    // canvas.
    finder_.lastAccepter = panel;
    finder_.lastPosition = DockPosition::Left;
    return panel;
  }
  // Where a box names a single area, the panel goes beside that area and not beside the box.
  if (const auto* box = dynamic_cast<IDockableDividedBox*>(target.get()); box && box->getAdvancedSingleArea())
    target = box->getAdvancedSingleArea();
  insertPanel(*panel, *target, finder_.lastPosition);
  return panel;
}

}  // namespace sarvik
