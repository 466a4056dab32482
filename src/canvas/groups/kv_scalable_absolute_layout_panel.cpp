/*
 * Registers the group's properties and runs its life on the stage, its content panel and its
 * scaling. Setters and child changes mark work as due, and commitProperties does it in a fixed
 * order, in which the gathering of components in one panel comes before the steps that use them.
 * The display pass relates the view size to the group's size: in the mode "100%" they are equal,
 * else a missing view size is measured from the panel. Scroll policies follow from the scale mode,
 * unless a later write sets them apart.
 */
#include "canvas/groups/kv_scalable_absolute_layout_panel.h"

#include "core/stored_as.h"
#include "dashboard/metadata/class_features.h"
#include "docking/geometry/hint_manager.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "live/nodes/tree_node.h"
#include "runtime/application_mode.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

using Group = KvScalableAbsoluteLayoutPanel;

// NONE scrolls both ways, while a fitting mode scrolls only in the direction it does not fit.
// FIT_WIDTH gives "auto" for the vertical policy and "off" for the horizontal one, and "100%"
// gives "off" for both.
static QString policyOfMode(const QString& mode, QLatin1String scrollingMode) {
  const bool scrolls = mode == PxScaleMode::NONE || mode == scrollingMode;
  return scrolls ? QStringLiteral("auto") : QStringLiteral("off");
}

// A document names a policy only where it is not the one that the mode brings.
static StoredAs storedPolicy(const QString& (Container::*policy)() const, QLatin1String scrollingMode) {
  return {[=](const Object& object) {
    const auto& group = static_cast<const Group&>(object);
    const QString& own = (group.*policy)();
    // With "100%" as the mode, "off" is left out of a document and "auto" is written.
    return own == policyOfMode(group.contentScaleMode(), scrollingMode) ? Value(nullptr) : Value(own);
  }};
}

// Without a policy that of the mode is back, as it is when a highlight ends.
static auto policySetter(void (Container::*set)(const QString&), QLatin1String scrollingMode) {
  return [=](Group& group, const Value& policy) {
    (group.*set)(policy.isNone() ? policyOfMode(group.contentScaleMode(), scrollingMode) : policy.toText());
  };
}

KV_REGISTER(KvScalableAbsoluteLayoutPanel, PxCanvasPane, "com.tolvane.sarvik.components.absoluteLayout")
    .element("absoluteLayout", "KvScalableAbsoluteLayoutPanel")
    .feature(MxContainer{})
    .feature(InspectableClass{.watchDynamicProperties = true})
    .include(addGroupMembers)
    .include(addComponentOrdMembers)
    .implements<IAutoSize>()
    .implements<IRepeaterChildRenderer>()
    .implements<IStateIconsClient>()
    .implements<ISymbol>()
    .property("viewSizeWidth", &Group::viewSizeWidth, &Group::giveViewSizeWidth)
    .everyWrite()
    .property("viewSizeHeight", &Group::viewSizeHeight, &Group::giveViewSizeHeight)
    .everyWrite()
    .property("horizontalScrollPolicy", &Group::horizontalScrollPolicy,
              policySetter(&Container::setHorizontalScrollPolicy, PxScaleMode::FIT_HEIGHT))
    .with(storedPolicy(&Group::horizontalScrollPolicy, PxScaleMode::FIT_HEIGHT))
    .property("verticalScrollPolicy", &Group::verticalScrollPolicy,
              policySetter(&Container::setVerticalScrollPolicy, PxScaleMode::FIT_WIDTH))
    .with(storedPolicy(&Group::verticalScrollPolicy, PxScaleMode::FIT_WIDTH))
    .member("model")
    .transient()
    .property("clipContentProperty", &Group::clipContentProperty, &Group::setClipContentProperty)
    .property("containerContentNumChildren", &Group::containerContentNumChildren)
    .changes("contentChildrenChanged")
    .property("resizeEnabled", &Group::resizeEnabled)
    .changes("contentChildrenChanged")
    .property("queryProperties", &Group::queryProperties, &Group::setQueryProperties)
    .property("repeaterChildData", &Group::repeaterChildData, &Group::setRepeaterChildData)
    .transient()
    .property("factory", &Group::factory, &Group::setFactory)
    .transient()
    .property("needUpdateFlag", &Group::needUpdateFlag, &Group::setNeedUpdateFlag)
    .transient()
    .method("doAutoSize", &Group::doAutoSize)
    .style("borderThickness", StyleType::Number, 0)
    .style("headerHeight", StyleType::Number, 0)
    .style("footerColors", StyleType::List, nullptr)
    .style("horizontalGap", StyleType::Number, 8)
    .style("verticalGap", StyleType::Number, 6)
    .style("horizontalAlign", StyleType::Text, "left")
    .style("verticalAlign", StyleType::Text, "top")
    .style("backgroundAlpha", StyleType::Number, 0)
    .style("backgroundColor", StyleType::Color, 0);

Group::KvScalableAbsoluteLayoutPanel() {
  static uint64_t count = 0;
  setName(QStringLiteral("Group_%1").arg(++count));
  // The default mode has not passed through the setter, so its scale mode and policies are brought
  // in here.
  applyContentScaleMode();
}

Group::~KvScalableAbsoluteLayoutPanel() {
  clearAll();
}

void Group::addedToStage() {
  WithGroupMachinery::addedToStage();
  // A uid set before the group was on the stage found no stage to listen on.
  followWidgetGroups();
  // Only an editor changes the mode.
  if (isClean() || !dynamic_cast<INavigationManagerEditable*>(NavigationManagerAdapter::navigationManager()))
    return;
  NavigationManagerAdapter::instance().addEventListener("applicationMode_changed"_n,
                                                        {this, &Group::applicationModeChanged});
}

void Group::removeChangeWatcher() {
  NavigationManagerAdapter::instance().removeEventListener("applicationMode_changed"_n,
                                                           {this, &Group::applicationModeChanged});
}

void Group::commitProperties() {
  WithGroupMachinery::commitProperties();
  // Must precede commitSymbol, which empties the panel: stray children that moved in later would
  // stand beside the built content.
  gatherContent();
  commitSymbol();
  commitFilters();
  commitRow();
  // A search asked for during a refresh stays requested and waits for a later pass.
  if (isSearchRequested_ && !isRefreshing()) search();
  commitComponentOrd();
  commitScriptProperties();
}

// --- a node of the server's tree that is dropped on it becomes its component ---

static const SarvikTreeNode* draggedTreeNode(const DragEvent& event) {
  const Value items = event.dragSource() ? event.dragSource()->dataForFormat("treeItems"_n) : Value();
  // Only the first dragged item counts. Null tells both drag handlers to leave the event to the
  // machinery.
  return itemAt(items.object(), 0).as<SarvikTreeNode>();
}

void Group::onDragEnter(DragEvent& event) {
  if (!draggedTreeNode(event)) return GroupMachinery::onDragEnter(event);
  DataDrag::acceptDragDrop(this);
  HintManager::instance().setHintposition(this);
}

void Group::onDrapDrop(DragEvent& event) {
  const SarvikTreeNode* node = draggedTreeNode(event);
  if (!node) return GroupMachinery::onDrapDrop(event);
  setComponentOrd(node->navOrd());
  PropertyInspectorAdapter::instance().checkUpdateSelectedComponent(this);
}

// --- the content panel ---

bool Group::isContentType(const Node& child) const {
  return dynamic_cast<const KvAbsoluteLayoutPanel*>(&child);
}

// The panels that a document stores side by side are merged; later a new one takes the place of the old.
bool Group::isReplaceable(const Container& holder) const {
  return initialized() || holder.numChildren() == 0;
}

Node* Group::addChildAt(Node* child, int index) {
  if (child && isContentType(*child)) child->setName(CONTENT_NAME);
  WithGroupMachinery::addChildAt(child, index);
  // Has gatherContent run in the next commit pass, which sorts out what stands beside the panel.
  if (numChildren() > 1) invalidateProperties();
  return child;
}

void Group::createContentPane() {
  const auto panel = make<KvAbsoluteLayoutPanel>();
  panel->setStyle("backgroundAlpha"_n, 0);
  panel->setStyle("backgroundColor"_n, 0x333333);
  panel->setHorizontalScrollPolicy(QStringLiteral("off"));
  panel->setVerticalScrollPolicy(QStringLiteral("off"));
  addChildAt(panel, 0);
}

void Group::applyContentProperties() {
  KvAbsoluteLayoutPanel* panel = contentPanel();
  if (!panel) return;
  panel->setClipContent(clipContent());
  // Passes changes on as the group's own event, which containerContentNumChildren and
  // resizeEnabled are registered with.
  panel->addEventListener("childrenChanged"_n, {this, &Group::contentChildrenChanged});
  // A repeater has to draw its rows into the new panel, unless a refresh is under way already.
  if (itemRendererFactory() && !isRefreshing()) refreshItemRenderers();
}

// The panel is the only child: what stands beside it, or in other panels, moves in.
void Group::gatherContent() {
  const Ref<KvAbsoluteLayoutPanel> panel = contentPanel();
  if (!panel || numChildren() == 1) return;
  // Works on a copy of the list, since moving and removing children changes the original. Panels
  // of 2 and 3 components end as one panel of 5.
  for (const Ref<Node>& child : std::vector(children().content)) {
    if (child == panel || child == background() || child == border()) continue;
    if (!isContentType(*child)) {
      panel->addChild(child);
      continue;
    }
    for (const Ref<Node>& component : std::vector(child->children().content)) panel->addChild(component);
    removeChild(child);
  }
}

void Group::applicationModeChanged() {
  if (KvAbsoluteLayoutPanel* panel = contentPanel()) panel->hideBorderInViewMode(!isEditMode());
}

int Group::containerContentNumChildren() const {
  const Container* panel = content();
  return panel ? panel->numChildren() : 0;
}

void Group::setClipContentProperty(bool clip) {
  const bool old = clipContent();
  setClipContent(clip);
  // The panel gets the value even when the group had it already, which keeps both alike; a panel
  // that comes later gets it in applyContentProperties.
  if (Container* panel = content()) panel->setClipContent(clip);
  if (clip != old) announce("clipContentProperty"_n, old, clip);
}

// --- size and scale ---

void Group::applyContentScaleMode() {
  setScaleMode(fillsItself() ? PxScaleMode::NONE : contentScaleMode_);
  // Derived from contentScaleMode_ and not from the scale mode just set: with "100%" that is NONE,
  // which would bring "auto" instead of "off". A policy given earlier is overwritten here.
  setHorizontalScrollPolicy(policyOfMode(contentScaleMode_, PxScaleMode::FIT_HEIGHT));
  setVerticalScrollPolicy(policyOfMode(contentScaleMode_, PxScaleMode::FIT_WIDTH));
  invalidateDisplay();
}

void Group::giveViewSizeWidth(double width) {
  sizeCheck_.isWidthGiven = true;
  setViewSizeWidth(width);
}

void Group::giveViewSizeHeight(double height) {
  sizeCheck_.isHeightGiven = true;
  setViewSizeHeight(height);
}

void Group::updateDisplay(QSizeF size) {
  if (fillsItself()) {
    setViewSizeQuietly(size);
  } else {
    // Comes before doAutoSize, which overwrites the view size and resets the check.
    sizeCheck_.check(*this, "view", {viewSizeWidth(), viewSizeHeight()});
    if (std::isnan(viewSizeWidth()) || std::isnan(viewSizeHeight())) doAutoSize();
  }
  WithGroupMachinery::updateDisplay(size);
}

void Group::doAutoSize() {
  KvAbsoluteLayoutPanel* panel = contentPanel();
  if (!panel) return;
  // The scale is taken off first, so that the measured size does not depend on the present
  // scaling.
  panel->setScaleX(1);
  panel->setScaleY(1);
  panel->doAutoSize();
  setViewSizeWidth(panel->width());
  setViewSizeHeight(panel->height());
  // The measured size replaces any given one, so the marks of a given size are dropped.
  sizeCheck_ = {};
  invalidateDisplay();
  // In other modes the group keeps its size and the content is scaled into it; with "100%" the
  // group takes the size of the panel.
  if (!fillsItself()) return;
  setWidth(panel->width());
  setHeight(panel->height());
}

void Group::setActualSize(double width, double height) {
  if (limitActions_ && (width < 0 || height < 0)) {
    // Keeps the covered area the same: at x 100 with width -40 the group moves to 60 and gets
    // width 40. A side that is not negative adds 0 to its position.
    move(x() + std::min(width, 0.0), y() + std::min(height, 0.0));
    width = std::abs(width);
    height = std::abs(height);
  }
  WithGroupMachinery::setActualSize(width, height);
}

}  // namespace sarvik
