/*
 * Gives the closable panel dragging and its maximized, floated and collapsed states. Each state
 * takes the content through DockableDummy::standIn, puts it into another panel and records this
 * one as the origin. What then happens to the docked panel differs: it loses its title panel,
 * leaves the layout, or is replaced by a strip. A drag starts at the title box and goes to
 * DockManager as a DockSource, and dockAsk judges such a source.
 */
#include "docking/panels/dockable_panel.h"

#include "core/class_info.h"
#include "docking/contracts/idockable_divided_box.h"
#include "docking/dragging/dock_finder.h"
#include "docking/dragging/dock_manager.h"
#include "docking/dragging/drag_starter.h"
#include "docking/geometry/dock_helper.h"
#include "docking/panels/panel_events.h"
#include "docking/selection/selection_manager.h"
#include "docking/states/collapsed_panel.h"
#include "docking/states/dockable_dummy.h"
#include "docking/states/float_panel.h"
#include "docking/states/maximu_panel.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(DockablePanel, ClosablePanel, "net.pranto.mx.dockable")
    .element("dockable", "DockablePanel")
    .method("maximizePanel", &DockablePanel::maximizePanel)
    .method("floatPanel", &DockablePanel::floatPanel)
    .method("minimizePanel", &DockablePanel::minimizePanel);

DockablePanel::DockablePanel(Container* content) : ClosablePanel(content) {}

DockablePanel::~DockablePanel() = default;

void DockablePanel::setIncludeInLayout(bool include) {
  if (include == includeInLayout()) return;
  ClosablePanel::setIncludeInLayout(include);
  // The box is told after the base class has the new value, so it can lay out by it.
  if (auto* box = dynamic_cast<IDockableDividedBox*>(parent())) box->updatedIncludeInLayout(this);
  setVisible(include);
}

// --- the title bar ---

void DockablePanel::createChildren() {
  ClosablePanel::createChildren();
  dragStarter_ = make<DragStarter>(titleHBox());
  dragStarter_->startListen([this](PointerEvent& press) { startDragDockPanel(press); });
  maxButton().addEventListener("click"_n, Listener(this, &DockablePanel::maximizePanel));
  minButton().addEventListener("click"_n, Listener(this, &DockablePanel::minButtonClicked));
}

void DockablePanel::updateToolButtons() {
  ClosablePanel::updateToolButtons();
  // The base class has just set the maximize text on this button, so the float text has to come
  // after it.
  if (options().showFloat) setToolTip(maxButton(), "DockablePanel.floatButton_toolTip");
}

void DockablePanel::handleMouseOver() {
  if (!frameless() || !isMainPanel_) ClosablePanel::handleMouseOver();
}

// Maximizes only when floating is off, and otherwise minimizes if that is allowed. With showFloat
// and showMinimize on, the panel is minimized; with showFloat alone, only the title bar is
// removed.
void DockablePanel::handleDoubleClickTitle() {
  const Ref<DockablePanel> kept = this;
  if (options().showMaximise && !options().showFloat)
    maximizePanel();
  else if (options().showMinimize)
    minimizePanel();
  removeFloatTitle();
}

// --- dragging ---

void DockablePanel::startDragDockPanel(PointerEvent& press) {
  DockSource source{.dockType = DockSource::Type::Panel,
                    .targetTabNav = tabNavigator(),
                    .property = property(),
                    .targetPanel = this};
  // Dragging a panel with a single tab amounts to dragging that tab, so it is named too. With more
  // tabs, targetChild keeps its default.
  if (tabNavigator() && tabNavigator()->numChildren() == 1)
    source.targetChild = dynamic_cast<Component*>(tabNavigator()->getChildAt(0));
  DockManager::instance().doDock(this, std::move(source), press);
}

bool DockablePanel::dockAsk(const DockSource& source, const Component* accepter) const {
  if (source.copy) return true;
  if (accepter == this && source.targetPanel == this) return false;
  // Refuses a source from this panel's own navigator when it has just one tab, as nothing would be
  // left to dock beside. With three tabs, one may go to a side.
  return !tabNavigator() || source.targetTabNav != tabNavigator() || tabNavigator()->numChildren() != 1;
}

// --- states ---

void DockablePanel::maximizePanel() {
  if (options().showFloat) return floatPanel();
  const Ref<DockablePanel> kept = this;
  removeFloatTitle();
  DockManager::instance().hideHint();
  const Ref<Container> canvas = DockFinder::findCanvas(this);
  if (!canvas) return;
  // Panels already maximized are put back before this one gives up its content.
  MaximuPanel::restoreAllOn(*canvas);
  const Ref<Container> content = DockableDummy::standIn(*this);
  if (!content) return;

  auto maximized = make<MaximuPanel>(content);
  maximized->setOrigin(this);
  maximized->setCanvasMainChild(dynamic_cast<Component*>(canvas->getChildAt(0)));
  DockHelper::copyStyles(*maximized, *this);
  canvas->addChild(maximized);
  // Needs the maximized panel on the canvas, and the docked one still at its old size, so it
  // stands between addChild and hideTitlePanel.
  maximized->growFrom(DockHelper::getRect(*this, *canvas));
  hideTitlePanel();
  SelectionManager::instance().panelMaxmized(this, maximized, canvas);
  Stage::instance().dispatchEvent(*make<PanelStateChangedEvent>(this, PanelStateChangedEvent::Maximized));
}

void DockablePanel::floatPanel() {
  const Ref<Container> canvas = DockFinder::findCanvas(this);
  const Ref<Container> content = canvas ? DockableDummy::standIn(*this) : nullptr;
  if (!content) return;
  const QRectF area = DockHelper::improvePopupRect(DockHelper::getRect(*this, *canvas), canvas->ownSize());
  auto floating = make<FloatPanel>(content);
  floating->setOrigin(this);
  DockHelper::copyTextStyles(*floating, *this);
  floating->place(area.toRect());
  floating->setShowMenuButton(options().showMenu);
  floating->setShowCloseButton(options().showClose);
  canvas->addChild(floating);
  // Comes last, since the floating panel's area was read from this panel's place in the layout. It
  // also hides the panel.
  setIncludeInLayout(false);
}

void DockablePanel::minimizePanel() {
  // Both conditions are checked before standIn, which already moves the content.
  if (!tabNavigator() || !DockHelper::containerOf(*this)) return;
  auto strip = make<CollapsedPanel>(DockableDummy::standIn(*this));
  strip->setOrigin(this);
  DockHelper::replace(*this, *strip);
}

int DockablePanel::moveToMaxPanel(MaximuPanel& panel) {
  // Read before the first tab is selected, so the caller can restore it: with the third tab
  // selected, the result is 2. Without a navigator it is 0.
  const int selected = tabNavigator() ? tabNavigator()->selectedIndex() : 0;
  if (tabNavigator()) tabNavigator()->setSelectedIndex(0);
  if (const Ref<Container> content = DockableDummy::standIn(*this)) {
    panel.addChild(content);
    panel.setOrigin(this);
  }
  return selected;
}

}  // namespace sarvik
