/*
 * Works out which tab, panel or canvas lies under the pointer and at which side of it a drag would
 * dock. The find methods climb from a node through its parents and store what they meet; the check
 * methods then read those stored fields, choose position and accepter, and ask the target whether
 * it takes the source. A find method must therefore run before its check. The findings are weak
 * references on one shared object, so they may turn null between two calls.
 */
#include "docking/dragging/dock_finder.h"

#include "core/error.h"
#include "docking/boxes/dockable_divided_box.h"
#include "docking/dragging/drag_proxy_image.h"
#include "docking/geometry/base_hint.h"
#include "toolkit/application.h"
#include "toolkit/stage.h"

namespace sarvik {

namespace {

constexpr double sideBand = 0.25;

// Stop is tested before Wanted, so a node that is both ends the search without a result.
template <class Wanted, class Stop>
Wanted* findBefore(Node* node) {
  for (; node && !dynamic_cast<Stop*>(node); node = node->parent())
    if (auto* found = dynamic_cast<Wanted*>(node)) return found;
  return nullptr;
}

// The fractions lie between 0 and 1 only while the pointer is over the component; outside they go
// below 0 or above 1.
QPointF pointerFractionsOf(const Component& component) {
  const QSizeF size = component.ownSize();
  return {component.mouseX() / size.width(), component.mouseY() / size.height()};
}

}  // namespace

DockFinder& DockFinder::instance() {
  static auto& finder = *new DockFinder;
  return finder;
}

// --- searches ---

bool DockFinder::isCanvas(const Node* node) {
  const auto* container = dynamic_cast<const Container*>(node);
  if (!container || dynamic_cast<const Panel*>(node) || dynamic_cast<const Application*>(node)) return false;
  if (dynamic_cast<const Stage*>(node->parent())) return false;  // one of the window's layers
  return dynamic_cast<const IDockLayer*>(node) || dynamic_cast<const AbsoluteLayout*>(&container->layout());
}

Container* DockFinder::findCanvas(Node* from) {
  while (from && !isCanvas(from)) from = from->parent();
  // The cast holds because isCanvas() accepts nothing but containers; a search that ran out of
  // parents passes null through.
  return static_cast<Container*>(from);
}

Node* DockFinder::findObjectsUnderPoint(bool onStage) {
  Stage& stage = Stage::instance();
  const Node& root = onStage ? static_cast<Node&>(stage) : Application::instance();
  const std::vector<Node*> nodes = root.objectsUnder(stage.pointer());
  // The list runs from bottom to top, so it is searched from its end.
  const auto found = std::find_if(nodes.rbegin(), nodes.rend(), [](Node* node) {
    return !dynamic_cast<BaseHint*>(node) && !findBefore<DragProxyImage, Stage>(node);
  });
  return found == nodes.rend() ? nullptr : *found;
}

// On failure the earlier findings stay as they were, so callers must go by the returned value and
// not by lastPanel.
bool DockFinder::findPanel(Node* from) {
  auto* panel = findBefore<DockablePanel, IDockableDividedBox>(from);
  if (!panel) return false;
  lastPanel = panel;
  lastPanelTitle = panel->isPointerOverTitleTarget() ? &panel->titleTextField() : nullptr;
  if (lastPanelTitle) lastTabNav = panel->tabNavigator();
  return true;
}

bool DockFinder::findMaxPanel(Node* from) {
  auto* panel = findBefore<ClosablePanel, IDockableDividedBox>(from);
  if (panel) lastMaxPanel = panel;
  return panel;
}

bool DockFinder::findTabBar(Node* from) {
  auto* tabs = findBefore<DockableTabNavigator, ClosablePanel>(from);
  auto* tab = findBefore<PositionedTab, DockableTabNavigator>(from);
  // A close button stands for its tab, so pointing at it counts as pointing at the tab.
  if (auto* close = findBefore<TabCloseButton, DockableTabNavigator>(from)) tab = close->tab();
  if (!tabs || !tab || tab->parent() != &tabs->tabBar()) return false;
  lastTabNav = tabs;
  lastTab = tab;
  lastAccepter = tab;
  // checkTabBar() prefers a title to a tab, so a title left over from findPanel() would hide the
  // tab just found.
  lastPanelTitle = nullptr;
  return true;
}

// --- sides ---

bool DockFinder::checkTabBar(const DockSource& source) {
  if (!lastTabNav || (!lastPanelTitle && !lastTab)) return false;
  PositionedTab* tab = lastPanelTitle ? nullptr : lastTab.get();
  lastPosition = tab ? closestSideToBtn(*tab) : DockPosition::Whole;
  lastAccepter = tab ? static_cast<Component*>(tab) : &lastTabNav->tabBar();
  return lastTabNav->dockAsk(source, tab);
}

bool DockFinder::checkPanel(const DockSource& source) {
  if (!lastPanel || lastPanel->isMainPanel()) return false;
  lastPosition = closestSideToPanel(*lastPanel);
  // Written as a negation, the test refuses a NaN distance too.
  if (!(lastDistance < sideBand)) return false;
  lastAccepter = findHighestAccepter(*lastPanel, lastPosition);
  return lastAccepter && lastPanel->dockAsk(source, lastAccepter);
}

DockPosition DockFinder::closestSideToBtn(const Component& tab) {
  return pointerFractionsOf(tab).x() < 0.5 ? DockPosition::Left : DockPosition::Right;
}

DockPosition DockFinder::closestSideToPanel(const Component& panel) {
  const QPointF at = pointerFractionsOf(panel);
  // With the pointer at (0.9, 0.5) the distances are 0.9, 0.5, 0.1 and 0.5; the smallest has index
  // 2, which is Right. Reordering DockPosition would break this, and on a tie the earlier side
  // wins.
  const double distances[] = {at.x(), at.y(), 1 - at.x(), 1 - at.y()};  // in the order of the positions
  const double* closest = std::ranges::min_element(distances);
  lastDistance = *closest;
  return DockPosition(closest - distances);
}

double DockFinder::rateFromMouse(const Component& component, DockPosition side) {
  if (side > DockPosition::Bottom) throw Error(QStringLiteral("unknown side"));
  const QPointF at = pointerFractionsOf(component);
  // Measuring a dockable panel also records its rates for later readers; measuring a box leaves
  // them alone.
  if (dynamic_cast<const DockablePanel*>(&component)) {
    leftRate = at.x();
    topRate = at.y();
  }
  const double rate = isLeftOrRight(side) ? at.x() : at.y();
  return isLeading(side) ? rate : 1 - rate;
}

Container* DockFinder::findHighestAccepter(Container& panel, DockPosition side) {
  if (side > DockPosition::Bottom) return nullptr;
  const bool spansColumns = isLeftOrRight(side);
  const double panelRate = rateFromMouse(panel, side);
  Container *current = &panel, *previous = nullptr, *result = nullptr;
  for (double band = sideBand; panelRate < band && rateFromMouse(*current, side) < band; band /= 2) {
    result = current;
    // Null while the panel itself is the accepter; the hint code uses this to tell the two cases
    // apart.
    lastDividedChild = previous;
    if (previous) acceptLevel = panelRate * 2 / band - 1;
    while (auto* row = DockableDividedBox::as(current->parent(), !spansColumns)) current = row;
    previous = current;
    current = DockableDividedBox::as(current->parent(), spansColumns);
    if (!current) break;
  }
  // Called only for its side effect: if the child is a dockable panel, leftRate and topRate are
  // then measured on it.
  if (lastDividedChild) rateFromMouse(*lastDividedChild, side);
  return result;
}

// --- dock-ins ---

void DockFinder::setNestedCanvas(Component* target) {
  nestedCanvas_ = target;
  nestedDockCanvas_ = nullptr;
}

Container* DockFinder::nestCreateDockCanvas() {
  // A canvas once obtained is reused until the target changes or the canvas goes away; a null
  // answer is not remembered, so the next call asks again.
  if (!nestedDockCanvas_ && nestedCanvas()) nestedDockCanvas_ = nestedCanvas()->createDockCanvas();
  return nestedDockCanvas_;
}

void DockFinder::clear() {
  lastPanelTitle = nullptr;
  lastDividedChild = nullptr;
}

}  // namespace sarvik
