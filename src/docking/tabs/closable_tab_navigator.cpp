/*
 * Keeps the tab bar, the selection and the panel around it in step with the pages that are in the
 * layout. Adding, removing or hiding a page ends in countChildrenInLayout, which hides or shows
 * the parent panel and decides whether the tabs show. Changes of selection or of pages also end in
 * dispatchChildChangeEvent, from which the title is taken. The options live in the shared
 * PanelProperty record and are pushed to the tab bar, so they have to be applied again when the
 * record is replaced.
 */
#include "docking/tabs/closable_tab_navigator.h"

#include "core/class_info.h"
#include "docking/contracts/child_change_event.h"
#include "docking/geometry/dock_helper.h"
#include "docking/looks/dock_colors.h"
#include "docking/panels/closable_panel.h"

namespace sarvik {

KV_REGISTER(ClosableTabNavigator, PositionedTabNavigator, "net.pranto.mx.dockable")
    .element("dockable", "ClosableTabNavigator")
    .property("autoRemove", &ClosableTabNavigator::autoRemove, &ClosableTabNavigator::setAutoRemove)
    .property("property", &ClosableTabNavigator::property, &ClosableTabNavigator::setProperty)
    .transient()
    .silent()
    .property("labelEditEnabled", &ClosableTabNavigator::labelEditEnabled,
              &ClosableTabNavigator::setLabelEditEnabled)
    .silent()
    .property("closeEnabled", &ClosableTabNavigator::closeEnabled, &ClosableTabNavigator::setCloseEnabled)
    .silent()
    .property("childrenInLayout", &ClosableTabNavigator::childrenInLayout,
              &ClosableTabNavigator::setChildrenInLayout)
    .transient()
    .property("tabVisible", &ClosableTabNavigator::tabVisible)
    .silent()
    .style("backgroundColor", StyleType::Color, nullptr)
    .style("borderStyle", StyleType::Text, "none")
    .style("paddingTop", StyleType::Number, 0)
    .style("horizontalGap", StyleType::Number, 0)
    .style("tabHeight", StyleType::Number, 36)
    .style("tabStyleName", StyleType::Text, "DockTab")
    .event("childChange");

ClosableTabNavigator::ClosableTabNavigator() : property_(make<PanelProperty>()) {
  // The keys belong to the tabs while they show, not to the whole of a dashboard.
  setTabEnabled(false);
  tabBar().setTabEnabled(true);
  tabBar().setVisible(false);
  setLabelEditEnabled(true);
  addEventListener("tabUpdated"_n, Listener(this, &ClosableTabNavigator::dispatchChildChangeEvent));
}

// --- options ---

bool ClosableTabNavigator::autoRemove() const {
  // The flag stored here counts only while the parent is no closable panel.
  const auto* panel = dynamic_cast<const ClosablePanel*>(parent());
  return panel ? panel->autoRemove() : autoRemove_;
}

void ClosableTabNavigator::setProperty(const Ref<PanelProperty>& property) {
  // Null is ignored, because the option getters read through the record without a check.
  if (!property) return;
  property_ = property;
  // The tab bar holds its own settings, so both options are read from the new record and written
  // to it.
  setCloseEnabled(closeEnabled());
  setLabelEditEnabled(labelEditEnabled());
}

void ClosableTabNavigator::setCloseEnabled(bool enabled) {
  tabBar().setClosePolicy(enabled ? QStringLiteral("on pointer over") : QStringLiteral("never"));
}

// --- children ---

void ClosableTabNavigator::setSelectedIndex(int index) {
  PositionedTabNavigator::setSelectedIndex(index);
  dispatchChildChangeEvent();
}

Node* ClosableTabNavigator::addChildAt(Node* child, int index) {
  if (getChildIndex(child) >= 0) {  // taking it out first could take the navigator away
    setChildIndex(child, index < 0 ? numChildren() : index);
    return child;
  }
  PositionedTabNavigator::addChildAt(child, index);
  if (auto* component = dynamic_cast<Component*>(child)) {
    // A page fills the navigator whatever size it had where it came from.
    component->setPercentWidth(100);
    component->setPercentHeight(100);
  }
  // Only this listener tells the navigator that a page was hidden in place, without being removed.
  // removeChild takes it off again.
  child->addEventListener("includeInLayoutChanged"_n,
                          Listener(this, &ClosableTabNavigator::childLayoutChanged));
  countChildrenInLayout();
  dispatchChildChangeEvent();
  return child;
}

Ref<Node> ClosableTabNavigator::removeChild(Node* child) {
  if (getChildIndex(child) < 0) return child;
  // Both references last until the method returns: taking the child out, or the navigator out of
  // its parent, could otherwise free an object that the lines below still use.
  const Ref<Node> keptChild = child, kept = this;
  PositionedTabNavigator::removeChild(child);
  if (numChildren() == 0 && autoRemove()) DockHelper::removeFromParent(*this);
  child->removeEventListener("includeInLayoutChanged"_n,
                             Listener(this, &ClosableTabNavigator::childLayoutChanged));
  countChildrenInLayout();
  dispatchChildChangeEvent();
  return child;
}

void ClosableTabNavigator::dispatchChildChangeEvent() {
  auto event = make<ChildChangeEvent>();
  // With several pages the navigator's own label wins; with one page, or no label, it is the
  // selected page's. If neither applies the event goes out without a new title.
  if (numChildren() > 1 && !label().isEmpty())
    event->setNewTitle(label());
  else if (const auto* page = dynamic_cast<Container*>(selectedChild()))
    event->setNewTitle(page->label());
  dispatchEvent(*event);
}

// --- children that leave the layout ---

void ClosableTabNavigator::childLayoutChanged(Event& event) {
  const Ref<Component> child = static_cast<Component*>(event.currentTarget());
  // Visibility is settled later, and only for a page that came back or is selected; another page
  // that leaves was not showing. By then the page may be gone or have moved to another navigator,
  // hence the weak reference and the check of the parent.
  if (child->includeInLayout() || child == selectedChild())
    callLater([this, child = WeakRef<Component>(child)] {
      if (child && child->parent() == this) fixChildVisible(*child);
    });
  countChildrenInLayout();
}

void ClosableTabNavigator::countChildrenInLayout() {
  setChildrenInLayout(!inLayout(*this).empty());
  if (childrenInLayout_) setCloseEnabled(closeEnabled());
  updateTarBar();
}

void ClosableTabNavigator::setChildrenInLayout(bool any) {
  assign(childrenInLayout_, any, "childrenInLayout"_n, [&] {
    // A panel whose pages have all left the layout gives up its place too, and returns with the
    // first page that comes back.
    auto* panel = dynamic_cast<ClosablePanel*>(parent());
    if (!panel) return;
    panel->setIncludeInLayout(any);
    panel->setVisible(any);
  });
}

void ClosableTabNavigator::selectChildInLayout() {
  const std::vector<Component*> shown = inLayout(*this);
  // When no page is left in the layout the selection stays as it is, so the same page is there
  // again when it returns.
  if (!shown.empty() && selectedChild() && !selectedChild()->includeInLayout())
    setSelectedChild(shown.front());
}

void ClosableTabNavigator::fixChildVisible(Component& child) {
  if (!childrenInLayout_) return;
  // The selection has to be put right first, since the child's visibility is derived from it.
  selectChildInLayout();
  child.setVisible(&child == selectedChild() && child.includeInLayout());
}

void ClosableTabNavigator::organizeTabs() {
  selectChildInLayout();
  PositionedTabNavigator::organizeTabs();
}

void ClosableTabNavigator::updateTarBar() {
  static const QString withTabs = QStringLiteral("dockableTabNavigatorShowTab"),
                       withoutTabs = QStringLiteral("dockableTabNavigatorNoTab");
  // A single page needs no tabs unless they are asked for; from the second page in the layout on
  // they show.
  const bool shown = alwaysShowTab_ || inLayout(*this).size() > 1;
  tabBar().setVisible(shown);
  const QString name = styleName().isNone() ? QString() : styleName().toText();
  // Only an empty name or one of the two set here is replaced, so a style name given from outside
  // survives.
  if (name.isEmpty() || name == withTabs || name == withoutTabs) setStyleName(shown ? withTabs : withoutTabs);
}

// --- passes ---

void ClosableTabNavigator::createChildren() {
  PositionedTabNavigator::createChildren();
  setCloseEnabled(closeEnabled());
  updateTarBar();
}

// An index that was asked for before there were pages is settled here.
void ClosableTabNavigator::commitProperties() {
  const Component* before = selectedChild();
  PositionedTabNavigator::commitProperties();
  if (selectedChild() != before) dispatchChildChangeEvent();
}

void ClosableTabNavigator::updateDisplay(QSizeF size) {
  PositionedTabNavigator::updateDisplay(size);
  // Clearing comes before the check, so that no band is left behind when the tabs hide.
  drawing().clear();
  if (!tabVisible()) return;
  const bool isRow = tabBar().direction() == QLatin1String("horizontal");
  // The band runs along the whole navigator, not just behind the tabs: a bar of height 36 at y 0
  // in a width of 400 gives 400 by 36, with the line at y 35.
  const QRectF band = isRow ? QRectF(0, tabBar().y(), size.width(), tabBar().height())
                            : QRectF(tabBar().x(), 0, tabBar().width(), size.height());
  drawing().fillRect(band, DockColors::tabs);
  drawing().fillRect({band.left(), band.bottom() - 1, band.width(), 1}, DockColors::line);
}

}  // namespace sarvik
