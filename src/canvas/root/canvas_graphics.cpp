/*
 * Brings graphics read from a station onto the canvas as components that can be edited one by one.
 * A graphic arrives inside a stage, either through an include already on the canvas or through the
 * editor's browser, and its first child is the tree to keep. In both cases the bindings are
 * withdrawn, the widgets of the tree are wrapped in place, and the tree then replaces the include
 * or the whole root panel.
 */
#include "canvas/root/kv_absolute_layout_container_view.h"
#include "canvas/wrapper/component_container.h"
#include "core/error.h"
#include "dashboard/contracts/iinner_children.h"
#include "dashboard/walks/parent_search.h"
#include "dashboard/walks/tree_walk.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/users/user_manager.h"
#include "px/stage/px_stage_container.h"
#include "registry/component_service.h"
#include "toolkit/vector/surface.h"

namespace sarvik {

// A dashboard cannot store the value bindings of a graphic. Had they stayed, their last values would be
// saved, and be taken for live ones ever after.
static void withdrawBindings(Node& graphics) {
  if (auto* stage = dynamic_cast<PxStageContainer*>(&graphics)) stage->withdrawBindings();
}

Ref<SarvikComponentContainer> KvAbsoluteLayoutContainerView::wrapComponentToSarvikComponentContainer(
    Component& component) {
  auto wrapper = make<SarvikComponentContainer>();
  wrapper->setHorizontalScrollPolicy("off"_n.text());
  wrapper->setVerticalScrollPolicy("off"_n.text());
  wrapper->setShowLegend(false);
  wrapper->addChild(&component);
  if (dynamic_cast<Surface*>(&component)) {
    const QRectF drawn = component.bounds(wrapper);
    // Right and bottom edges instead of width and height, as the drawing keeps its offset inside
    // the wrapper: one drawn from 10 to 60 needs a width of 60.
    wrapper->setWidth(drawn.right());
    wrapper->setHeight(drawn.bottom());
    return wrapper;
  }

  const auto* widget = dynamic_cast<PxWidget*>(&component);
  if (widget && !std::isnan(widget->percentX()))
    wrapper->setStyle("left"_n, widget->percentX());
  else
    wrapper->setX(component.x());
  if (widget && !std::isnan(widget->percentY()))
    wrapper->setStyle("top"_n, widget->percentY());
  else
    wrapper->setY(component.y());
  // No binding: saved, it would tie the wrapper to a widget that only fills it, and both would come back
  // empty.
  if (std::isnan(component.percentWidth()))
    wrapper->setWidth(component.width());
  else
    wrapper->setPercentWidth(component.percentWidth());
  if (std::isnan(component.percentHeight()))
    wrapper->setHeight(component.height());
  else
    wrapper->setPercentHeight(component.percentHeight());
  // After its place and size have gone to the wrapper, the component fills it from the corner.
  // Doing this earlier would copy 100 percent and 0 instead.
  component.setPercentWidth(100);
  component.setPercentHeight(100);
  component.setX(0);
  component.setY(0);
  return wrapper;
}

// Panes place their children by name, so the wrapper takes that too.
void KvAbsoluteLayoutContainerView::wrapPxTreeHelper(Container& container) {
  const auto* nesting = dynamic_cast<IInnerChildren*>(&container);
  const std::vector<Node*> given = nesting ? nesting->givenChildren() : container.getChildren();
  // The references are copied first, since wrapping changes the children of the containers being
  // walked.
  for (const Ref<Node>& node : NodeList(given.begin(), given.end())) {
    auto* child = dynamic_cast<Component*>(node.get());
    if (!ComponentService::checkSarvikComponent(child)) continue;
    // Containers are not wrapped themselves; only what they hold is.
    if (ComponentService::checkContainer(child)) {
      wrapPxTreeHelper(dynamic_cast<Container&>(*child));
      continue;
    }
    auto& holder = dynamic_cast<Container&>(*child->parent());
    // Read before wrapping, which takes the child out of its holder and leaves the place free for
    // the wrapper.
    const int index = holder.getChildIndex(child);
    const Ref<SarvikComponentContainer> wrapper = wrapComponentToSarvikComponentContainer(*child);
    wrapper->setName(child->name());
    holder.addChildAt(wrapper, index);
  }
}

void KvAbsoluteLayoutContainerView::convertPxIncludeComponent(Container& include) {
  const std::vector<Node*> inside = include.getChildren();
  const auto graphics = std::ranges::find_if(inside, isDocumentStage);
  Node* first = graphics == inside.end() ? nullptr : static_cast<Container*>(*graphics)->getChildAt(0);
  if (!first) return;
  const Ref<Container> tree = dynamic_cast<Container*>(first);
  if (!tree) {
    qWarning("Weird first children in px");
    return;
  }
  // The node looked up is that of the wrapper around the include, so the wrapper is what gets
  // replaced, and the tree takes over its size.
  IQuilletModel* model = getModel(findParentOfType<SarvikComponentContainer>(&include));
  if (!model) return;
  withdrawBindings(**graphics);
  wrapPxTreeHelper(*tree);
  replace(*model, *tree, true);
}

void KvAbsoluteLayoutContainerView::browseStationGraphics() {
  // The choice may come after the canvas is gone, hence the weak reference.
  const auto open = [canvas = WeakRef(this)](const QString& ord, const QString&) {
    if (!canvas) return;
    const auto graphics = make<PxStageContainer>();
    graphics->setHost(UserManager::instance().host());
    graphics->setOrd(ord);
    graphics->addEventListener("ordChanged"_n, {canvas.get(), &Self::adoptStationGraphic});
    // The graphic stays a child of the canvas until adoptStationGraphic has moved its tree out.
    canvas->addChild(graphics);
  };
  NavigationManagerAdapter::instance().editor().openOrdBrowser("Open Px", ".px", "baja:PxView", open,
                                                               "file:^px", false);
}

// It takes the place of all that was on the canvas.
void KvAbsoluteLayoutContainerView::adoptStationGraphic(Event& read) {
  // Holds the graphic until the end, past its removal from the canvas.
  const Ref<Container> graphics = static_cast<Container*>(read.currentTarget());
  graphics->validateNow();
  if (graphics->numChildren() == 0) return;
  const Ref<Container> tree = dynamic_cast<Container*>(graphics->getChildAt(0));
  if (!tree) throw Error(QStringLiteral("Weird first children in px"));
  withdrawBindings(*graphics);
  wrapPxTreeHelper(*tree);
  setRootPanel(defaultRootPanel());
  rootPanel_->addChild(tree);
  removeChild(graphics);
}

}  // namespace sarvik
