/*
 * Turns right clicks and long presses anywhere on the stage into context menus. A press stores its
 * target and point and schedules two calls, one for a marker and one for the menu; moving too far,
 * letting go or a gesture ends it before that. Both ways meet in externalDoPopup, which climbs
 * from the target to the nearest node whose builder returns a menu. endPress is the one place that
 * clears the state of a press, so whoever needs the target must take it first. Nothing is listened
 * to until init has run.
 */
#include "dialogs/menus/kv_context_menu_manager.h"

#include <QLineF>
#include "canvas/wrapper/component_container.h"
#include "dashboard/walks/parent_search.h"
#include "dialogs/menus/context_menu_builder_base.h"
#include "docking/geometry/dock_helper.h"
#include "docking/selection/selection_manager.h"
#include "docking/tabs/dockable_tab_navigator.h"
#include "environment/navigation/istage_container.h"
#include "inspector/facade/property_inspector_manager.h"
#include "registry/component_service.h"
#include "registry/icontext_menu_builder.h"
#include "runtime/settings/settings.h"
#include "stage/editors/irenderer_component_editor.h"
#include "toolkit/controls/progress/loading_animation.h"
#include "toolkit/controls/tabs/positioned_tab_bar.h"
#include "toolkit/display.h"
#include "toolkit/stage.h"

namespace sarvik {

namespace {

// Builds the whole menu, even for callers that only want to know whether there is one. Null when
// the node has no builder, is no Component or has nothing to offer.
Ref<Menu> contextMenuOf(Node& node) {
  const IContextMenuBuilder* builder = ComponentService::getContextMenuBuilder(&node);
  auto* component = dynamic_cast<Component*>(&node);
  return builder && component ? builder->buildMenu(*component) : nullptr;
}

// The tab of a document stands for that; tabs within dashboards are only held to be dragged.
Node* heldTarget(Node* pressed) {
  if (dynamic_cast<DockableTabNavigator*>(pressed)) return nullptr;
  auto* tab = dynamic_cast<PositionedTab*>(pressed);
  // The press may have hit a part directly inside the tab.
  if (!tab && pressed) tab = dynamic_cast<PositionedTab*>(pressed->parent());
  if (!tab) return pressed;
  const auto* bar = findParentOfType<PositionedTabBar>(tab);
  const auto* pages = bar ? bar->dataProvider().as<ViewStack>() : nullptr;
  if (!pages || findParentOfType<ISarvikStageContainer>(tab)) return nullptr;
  // Tabs and pages share their order: the tab at index 2 stands for the page at index 2.
  return pages->getChildAt(bar->getChildIndex(tab));
}

// Climbs as far as the wrapper, which is still asked itself, or stops before a component editor. A
// menu further up, such as that of the dashboard around a widget, doesn't count here.
bool hasMenuWithinWrapper(Node& pressed) {
  for (Node* node = &pressed; node && !dynamic_cast<IRendererComponentEditor*>(node); node = node->parent()) {
    if (contextMenuOf(*node)) return true;
    if (dynamic_cast<SarvikComponentContainer*>(node)) break;
  }
  return false;
}

}  // namespace

void installContextMenus() {
  constexpr double holdTime = 700;
  KvContextMenuManager::instance().init(holdTime);
}

KvContextMenuManager& KvContextMenuManager::instance() {
  // Leaked on purpose, so that the stage's listeners, which point to it, stay valid until the
  // program ends.
  static auto& manager = *make<KvContextMenuManager>().leak();
  return manager;
}

void KvContextMenuManager::init(double delay) {
  // A positive delay_ marks the manager as started, so the delay must be above 0; a second call
  // would otherwise add the listeners again.
  if (delay_ > 0) return;
  delay_ = delay;
  Stage& stage = Stage::instance();
  stage.addEventListener("mouseDown"_n, {this, &KvContextMenuManager::pressed});
  stage.addEventListener("contextMenu"_n, {this, &KvContextMenuManager::menuAsked});
  // Goes to endPress and not to released, so a cancelled press doesn't select the dashboard.
  stage.addEventListener("pointerCancel"_n, {this, &KvContextMenuManager::endPress});
}

// --- press and hold ---

void KvContextMenuManager::pressed(PointerEvent& event) {
  // Finishes an earlier press that is still pending, before its target is overwritten.
  released();
  Node* target = heldTarget(dynamic_cast<Node*>(event.target()));
  if (!target || !ContextMenuBuilderBase::isContextMenuAllowed(*target)) return;
  target_ = target;
  point_ = event.stagePoint;
  // With a hold of 700 ms the marker shows after 175 ms.
  markerCall_ = after(delay_ / 4, this, [this] { showMarker(); });
  menuCall_ = after(delay_, this, [this] { held(); });
  followPointer(true);
}

// Removing needs the same type, method and capture flag as adding, so both go through this one
// function.
void KvContextMenuManager::followPointer(bool follows) {
  Stage& stage = Stage::instance();
  const auto follow = [&](Name type, const Listener& listener, bool capture) {
    if (follows) return stage.addEventListener(type, listener, capture);
    stage.removeEventListener(type, listener, capture);
  };
  for (const bool capture : {true, false}) {  // the stage itself may be the target
    follow("mouseMove"_n, {this, &KvContextMenuManager::moved}, capture);
    follow("mouseUp"_n, {this, &KvContextMenuManager::released}, capture);
  }
  for (const Name gesture : {"gestureZoom"_n, "gestureRotate"_n})
    follow(gesture, {this, &KvContextMenuManager::endPress}, true);
}

// No finger holds quite still.
void KvContextMenuManager::moved(PointerEvent& event) {
  constexpr double tremble = 8;
  // With a mouse any movement ends the press. A finger may stray 8 from where it went down: 6
  // across and 5 down is about 7.8 and still holds, 6 and 6 is about 8.5 and doesn't.
  if (!Stage::instance().isPointerAFinger() || QLineF(point_, event.stagePoint).length() > tremble)
    released();
}

// A press on a dashboard that ends before the menu opens selects the dashboard in the inspector,
// if editing is on. The target is read before endPress clears it; a second call for the same
// release finds none and does nothing more.
void KvContextMenuManager::released() {
  const Ref<Node> dashboard = dynamic_cast<ISarvikStageContainer*>(target_.get());
  endPress();
  if (!dashboard || !PropertyInspectorManager::isEditable() || !hasMenuWithinWrapper(*dashboard)) return;
  SelectionManager::instance().setSelectedPanel(nullptr);
  PropertyInspectorManager::instance().setData(make<List>(std::vector<Value>{dashboard}));
}

// May be called at any time, also with no press under way. It leaves point_ alone, which held
// still needs afterwards.
void KvContextMenuManager::endPress() {
  target_ = nullptr;
  markerCall_.cancel();
  menuCall_.cancel();
  followPointer(false);
  endLoadingAnimation(Stage::instance(), std::exchange(marker_, nullptr));
}

// Whether there is a menu is asked only now: that describes the whole widget, which a tap must not pay for.
void KvContextMenuManager::showMarker() {
  const Ref<Node> target = target_.get();
  // Ending the press here also cancels the pending menu call.
  if (!target || !target->stage() || !hasMenuWithinWrapper(*target)) return endPress();
  marker_ = startLoadingAnimation(Stage::instance(), SarvikSettings::loadingAnimationClass);
  if (!marker_) return;
  // The marker lies right under the pointer and must not take its events.
  marker_->setMouseEnabled(false);
  marker_->setX(point_.x());
  marker_->setY(point_.y());
}

void KvContextMenuManager::held() {
  const Ref<Node> target = target_.get();
  endPress();
  if (!target || !target->stage()) return;
  // The pointer is cancelled before the menu opens, so that letting go doesn't count as a click on
  // what lies beneath.
  Display::instance().pointerInput().cancel();
  externalDoPopup(*target, point_);
}

// --- showing ---

void KvContextMenuManager::menuAsked(PointerEvent& event) {
  if (const Ref<Node> target = dynamic_cast<Node*>(event.target()))
    externalDoPopup(*target, event.stagePoint);
}

void KvContextMenuManager::externalDoPopup(Node& target, QPointF stagePoint) {
  // Held because closing the open menus may run code that lets go of the target.
  const Ref<Node> kept = &target;
  endPress();
  Menu::closeAllMenus();
  for (Ref<Node> node = kept; node; node = node->parent())
    if (const Ref<Menu> menu = contextMenuOf(*node)) {
      // The menu must not outlive its node on the screen.
      node->addEventListener("removedFromStage"_n, {menu.get(), &Menu::hide});
      return DockHelper::showMenu(*menu, stagePoint);
    }
}

}  // namespace sarvik
