/*
 * Lets the wrapper take part in docking and swaps its widget for another. A wrapper that holds a
 * dock layer offers that as its canvas; a tab with another widget gets a new tab in its position,
 * and is itself laid on the canvas in there. replaceChart builds a successor, finds it a place,
 * and only then hands over the values and, if the old wrapper goes, its queries. Without a place
 * for the successor the old wrapper keeps its data.
 */
#include "canvas/root/kv_absolute_layout_container_view.h"
#include "canvas/widgets/widget_chooser_helper.h"
#include "canvas/wrapper/component_container.h"
#include "dashboard/clipboard/clipboard.h"
#include "dashboard/walks/parent_search.h"
#include "docking/boxes/dockable_canvas.h"
#include "docking/dragging/dock_manager.h"
#include "docking/geometry/dock_helper.h"
#include "docking/tabs/dockable_tab_navigator.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/values/value.h"
#include "registry/component_service.h"
#include "registry/icontext_menu_builder.h"
#include "runtime/objects/list_items.h"
#include "toolkit/controls/containers/view_stack.h"

namespace sarvik {

bool SarvikComponentContainer::isTab() const {
  return dynamic_cast<DockableTabNavigator*>(parent());
}

bool SarvikComponentContainer::followsChildrenOf(const Component& parent) const {
  return !dynamic_cast<const DockableTabNavigator*>(&parent);
}

Ref<Container> SarvikComponentContainer::clone() {
  return SarvikClipboard::instance().duplicateContainer(*this);
}

Ref<Menu> SarvikComponentContainer::getMenu() {
  const IContextMenuBuilder* builder = ComponentService::getContextMenuBuilder(chart());
  auto* widget = dynamic_cast<Component*>(chart());
  const Ref<Menu> menu = builder && widget ? builder->buildMenu(*widget) : nullptr;
  const ClassInfo* itemRenderer =
      flag("isKvSkinedStyle"_n) ? getStyle("menuItemRenderer"_n).classInfo() : nullptr;
  if (menu && itemRenderer) menu->setItemRenderer(*itemRenderer);
  return menu;
}

// --- what is docked into it ---

bool SarvikComponentContainer::allowDockIn(Component* source) const {
  // Docking needs a tab in design mode. If the tab already shows an absolute layout, a wrapper
  // that holds a canvas or a widget marked NeverOnCanvas is refused; other sources are accepted.
  if (!isTab() || !NavigationManagerAdapter::instance().designEnabled()) return false;
  const auto* wrapper = dynamic_cast<SarvikComponentContainer*>(source);
  if (!wrapper || !allowLiveDockin(source)) return true;
  return !dynamic_cast<DockableCanvas*>(wrapper->chart()) && !featureOf<NeverOnCanvas>(wrapper->chart());
}

bool SarvikComponentContainer::allowLiveDockin(Component*) const {
  return dynamic_cast<IKvAbsoluteLayoutContainer*>(chart());
}

void SarvikComponentContainer::liveDockIn(Component*, PointerEvent*) {
  if (auto* canvas = dynamic_cast<IKvAbsoluteLayoutContainer*>(chart()))
    canvas->startLastPlacedComponentDragging();
}

QRectF SarvikComponentContainer::getDockRect() const {
  // The middle half in both directions: a wrapper of 400 by 200 gives its local points 100, 50 and
  // 300, 150, in global coordinates.
  const QPointF corner(ownSize().width(), ownSize().height());
  return {localToGlobal(corner / 4), localToGlobal(corner * 3 / 4)};
}

// The canvas is of the kind that the application edits with. One that places nothing leaves this tab beside
// it.
Container* SarvikComponentContainer::createDockCanvas() {
  if (dynamic_cast<IDockLayer*>(chart())) return dynamic_cast<Container*>(chart());
  if (!isTab()) return nullptr;
  const Ref<Object> made = NavigationManagerAdapter::navigationManager()->defaultAbsoluteContainer();
  Ref<Container> canvas = dynamic_cast<Container*>(made.get());
  if (!canvas) canvas = make<KvAbsoluteLayoutContainerView>();
  auto tab = make<SarvikComponentContainer>();
  tab->setLabel(label());
  tab->setWidth(width());
  tab->setHeight(height());
  tab->addChild(canvas);

  // Keeps this wrapper alive while placeComponent moves it out of the navigator.
  const Ref<Container> self = this;
  auto& navigator = static_cast<DockableTabNavigator&>(*parent());
  // Inserted at this tab's own index, the new tab takes its position and pushes it one further.
  navigator.addChildAt(tab, navigator.getChildIndex(this));
  navigator.setSelectedIndex(navigator.getChildIndex(tab));
  tab->validateNow();
  dynamic_cast<IAbsoluteCanvas&>(*canvas).placeComponent({}, *this);
  for (const Name side : {"left"_n, "right"_n, "top"_n, "bottom"_n}) setStyle(side, 0);
  return canvas;
}

// --- another widget for the same data ---

// They find their values again in the new wrapper. Without them these would stand still, and those of tables
// be empty in the saved dashboard.
static void moveQueries(SarvikComponentContainer& old, SarvikComponentContainer& successor) {
  // Read before the next line clears the old wrapper's list, which must no longer name queries
  // that belong to the successor.
  const std::vector<Value> queries = itemsOf(old.sarvikQueries());
  old.setSarvikQueries(nullptr);
  for (const Value& query : queries) {
    KVMLBindingUtils::unbindProperty(query.object(), "sarvikComponentContainer"_n);
    successor.addQuery(query.object());
  }
}

// A canvas that places nothing new still shows another widget in the place of an old one. A page of a stack
// keeps its title and stays open.
static void takePlaceOf(SarvikComponentContainer& old, SarvikComponentContainer& successor) {
  Container* layer = DockHelper::containerOf(old);
  if (!layer) return;
  successor.move(old.x(), old.y());
  // The old wrapper stays until replaceChart removes it; inserted in front of it, the successor
  // ends up at the old index.
  layer->addChildAt(&successor, layer->getChildIndex(&old));
  auto* pages = dynamic_cast<ViewStack*>(layer);
  if (!pages) return;
  successor.setLabel(old.label());
  // The old page is still in the stack here, so whether it is the open one can still be asked.
  if (pages->selectedChild() == &old) pages->setSelectedChild(&successor);
}

Ref<Container> SarvikComponentContainer::replaceChart(const QString& widgetClass, bool removeOld,
                                                      const QString& labelSuffix) {
  const ClassInfo* type = ClassInfo::find(widgetClass);
  const Ref<Object> made = type ? type->create() : nullptr;
  auto* widget = dynamic_cast<Component*>(made.get());
  if (!widget) return {};
  const Ref<Container> self = this;
  const Ref<SarvikComponentContainer> successor = SarvikWidgetChooserHelper::createWidget(*widget);
  auto* canvas = findParentOrOwnerOfType<IKvAbsoluteLayoutContainer>(this, true);

  // The data follows only once the new wrapper has a place.
  if (isTab()) {
    DockManager::addSiblingTab(*this, *successor, label() + labelSuffix);
  } else if (canvas) {
    successor->setWidth(width());
    successor->setHeight(height());
    canvas->placeComponentAt(localToGlobal({}), successor);
    // If the canvas has placed nothing, only a real replacement may take the old position; with
    // removeOld false the call then returns an empty reference.
    if (removeOld && !successor->parent()) takePlaceOf(*this, *successor);
  }
  if (!successor->parent()) return {};
  // If the old wrapper stays, both now show the same values; queries move only when it goes.
  for (const Ref<SarvikValue>& value : boundValues()) successor->addSarvikValueBinding(value);
  if (!removeOld) return successor;

  removeAllMaps();
  setSarvikDataProviders(nullptr);  // leaving the display would switch them off
  moveQueries(*this, *successor);
  if (isTab()) {
    DockManager::removeSiblingTab(*this);
  } else {
    // This wrapper is no tab, so the successor got its parent through the canvas branch above and
    // canvas cannot be null here.
    canvas->removeComponent(*this);
    DockHelper::removeFromParent(*this);
  }
  return successor;
}

}  // namespace sarvik
