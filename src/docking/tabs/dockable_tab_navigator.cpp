/*
 * Makes the tabs of a panel a source and a target of docking. A press on the tab bar becomes a
 * DockSource that the DockManager carries; dockAsk tells whether such a source may land here, and
 * dockIn turns the drop into a child index and moves one tab or all pages of a panel. Closing goes
 * through the page itself, which can refuse.
 */
#include "docking/tabs/dockable_tab_navigator.h"

#include "core/class_info.h"
#include "core/error.h"
#include "docking/contracts/idockable_tab_child.h"
#include "docking/dragging/dock_manager.h"
#include "docking/dragging/drag_starter.h"
#include "toolkit/controls/tabs/tab_event.h"

namespace sarvik {

KV_REGISTER(DockableTabNavigator, ClosableTabNavigator, "net.pranto.mx.dockable")
    .element("dockable", "DockableTabNavigator")
    .implements<IDockableContainer>()
    .property("panelType", &DockableTabNavigator::panelType)
    .method("clearChildren", &DockableTabNavigator::clearChildren);

DockableTabNavigator::DockableTabNavigator() {
  addEventListener("tabClose"_n, Listener(this, &DockableTabNavigator::tabClosing));
}

DockableTabNavigator::~DockableTabNavigator() = default;

void DockableTabNavigator::createChildren() {
  ClosableTabNavigator::createChildren();
  dragStarter_ = make<DragStarter>(tabBar());
  dragStarter_->startListen([this](PointerEvent& press) { startTabDrag(press); });
}

// Only what the page insists on counts as its minimum: a dashboard can be made as small as the user likes.
Layout::Measure DockableTabNavigator::measureAround(const Layout::Measure& page) const {
  const Component* child = selectedChild();
  // An explicit minimum that is not set is NaN and counts as 0, so a page that merely measures 300
  // does not keep the navigator at 300.
  const auto orZero = [](double size) { return std::isnan(size) ? 0 : size; };
  const QSizeF least =
      child ? QSizeF(orZero(child->explicitMinWidth()), orZero(child->explicitMinHeight())) : QSizeF(0, 0);
  return ClosableTabNavigator::measureAround({page.preferred, least});
}

// --- tab children ---

void DockableTabNavigator::clearChildren() {
  // Walks a copy, because closing a tab can change the list of children.
  for (const Ref<Node>& child : std::vector(children().content))
    if (auto* tab = dynamic_cast<IDockableTabChild*>(child.get())) tab->closeTab();
}

Ref<Menu> DockableTabNavigator::getMenu() {
  auto* tab = dynamic_cast<IDockableTabChild*>(selectedChild());
  return tab ? tab->getMenu() : nullptr;
}

void DockableTabNavigator::tabClosing(TabEvent& event) {
  auto* tab = dynamic_cast<IDockableTabChild*>(getChildAt(event.index()));
  // A page that declines to close cancels the event. A page that is no dockable tab child is not
  // asked.
  if (tab && !tab->closeTab()) event.preventDefault();
}

// --- drags and drops ---

void DockableTabNavigator::startTabDrag(PointerEvent& press) {
  auto* pressed = dynamic_cast<Node*>(press.target());
  if (!dragTabEnabled_ || !pressed || !selectedChild()) return;
  auto* component = dynamic_cast<Component*>(pressed);
  // The press can hit a node that is no component; its parent then stands for it.
  DockManager::instance().doDock(component ? component : pressed->parent(),
                                 {.dockType = DockSource::Type::Tab,
                                  .targetTabNav = this,
                                  .property = property(),
                                  .targetChild = selectedChild(),
                                  .panelType = panelType()},
                                 press);
}

bool DockableTabNavigator::dockAsk(const DockSource& source, const PositionedTab* tab) const {
  if (!multiTabEnabled_ || !property()->equal(source.property)) return false;
  // Dropping the selected tab on itself would change nothing.
  if (source.targetChild == selectedChild() && tab == getTabAt(selectedIndex())) return false;
  // Within one navigator a tab can be moved, but a panel cannot be dropped on its own tabs.
  if (source.targetTabNav == this) return source.dockType == DockSource::Type::Tab;
  return source.panelType != PanelType::Maximized;
}

void DockableTabNavigator::dockIn(const DockSource& source, const PositionedTab* tab, DockPosition position) {
  // Without a tab, or for the whole of one, there is no neighbour and the drop goes to the end.
  const int beside = tab && position != DockPosition::Whole ? getChildIndex(tab->data().as<Node>()) : -1;
  const int index = beside < 0 ? numChildren() : beside + (position == DockPosition::Right ? 1 : 0);
  if (source.dockType != DockSource::Type::Panel) {
    if (source.targetChild) dropTab(*source.targetChild, index);
  } else if (source.targetTabNav && source.targetTabNav != this) {
    dropTabs(*source.targetTabNav, index);
  }
}

void DockableTabNavigator::dropTab(Component& child, int index) {
  const int old = getChildIndex(&child);
  // A child that is already here leaves its slot first, which shifts the later ones down. With
  // tabs A, B, C, dropping A at the right of B asks for index 2; A was at 0, so it goes to 1 and
  // the order is B, A, C.
  addChildAt(&child, old >= 0 && old < index ? index - 1 : index);
  setSelectedChild(&child);
}

void DockableTabNavigator::dropTabs(DockableTabNavigator& source, int index) {
  const std::vector<Component*> shown = inLayout(source);
  // The pages go in from last to first, each at the same index, which keeps their order. The
  // references hold them while they change parents.
  for (const Ref<Component>& child : std::vector<Ref<Component>>(shown.rbegin(), shown.rend()))
    guard(this, [&] { addChildAt(child, index); });
}

}  // namespace sarvik
