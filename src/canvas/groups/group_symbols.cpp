// The group as the instance of a symbol, and its locks.

#include <QScopedValueRollback>

#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/machinery/built_content.h"
#include "canvas/properties/property_values.h"
#include "core/error.h"
#include "dashboard/clipboard/clipboard.h"
#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "dashboard/palette/widget_chooser.h"
#include "dashboard/relativization/relativization_helper.h"
#include "dashboard/walks/parent_search.h"
#include "runtime/objects/members.h"
#include "toolkit/stage.h"

namespace sarvik {

using Group = KvScalableAbsoluteLayoutPanel;

namespace {

// While it lives, no group from that one upwards is locked.
class OpenedGroups {
 public:
  // Starts with the given node itself and goes up to the root. Only groups found locked are noted,
  // so that the destructor closes those again and leaves alone the ones that were open before.
  explicit OpenedGroups(Node& innermost) {
    for (Node* node = &innermost; node; node = node->parent()) {
      auto* group = dynamic_cast<IGroupContainer*>(node);
      if (!group || !group->groupLocked()) continue;
      group->setGroupLocked(false);
      opened_.emplace_back(node);
    }
  }
  ~OpenedGroups() {
    for (const Ref<Node>& node : opened_) dynamic_cast<IGroupContainer&>(*node).setGroupLocked(true);
  }
  OpenedGroups(const OpenedGroups&) = delete;

 private:
  std::vector<Ref<Node>> opened_;
};

void fillParent(Component& component) {
  component.setPercentWidth(100);
  component.setPercentHeight(100);
}

}  // namespace

void Group::setSymbolMode(bool symbol) {
  GroupMachinery::setSymbolMode(symbol);
  symbolModeChanged_ = true;
  invalidateProperties();
}

void Group::setNeedUpdateFlag(bool needed) {
  needUpdateFlag_ = needed;
  invalidateProperties();
}

void Group::setWidgetUid(const QString& id) {
  GroupMachinery::setWidgetUid(id);
  followWidgetGroups();
}

// Content that no markup stands for would be lost.
bool Group::shouldSerializeChildren() const {
  // A group that is no symbol stores its children. A symbol does so only while they came from
  // elsewhere than its markup: 3 children read from a document are stored, but after
  // replaceSymbolContent none are.
  return !symbolMode() || (!holdsBuiltContent_ && containerContentNumChildren() > 0);
}

// --- building the content ---

void Group::commitSymbol() {
  // The flags are cleared before the build, so a setter that runs during it can ask for another
  // pass. They are cleared as well when the mode is off or no content panel exists.
  const bool isDue = symbolModeChanged_ || needUpdateFlag_;
  symbolModeChanged_ = needUpdateFlag_ = false;
  if (!isDue || !symbolMode() || !contentPanel()) return;
  const QString markup = lookUpWidgetMarkup();
  if (markup.isEmpty()) return;

  auto* canvas = findParentOfType<IKvAbsoluteLayoutContainer>(this);
  // Null without a canvas above or after a failed build. The old content then stays, and still
  // gets the dynamic properties below.
  const Ref<Container> built = canvas ? buildSymbolContent(markup) : nullptr;
  if (built) replaceSymbolContent(*canvas, *built);
  setChart(nullptr);
  if (IModelContainer* content = symbolContent()) synchronizeDynamicProperties(*content);
  fillParent(*contentPanel());
  if (built) fillParent(*built);
  invalidateDisplay();
}

// Without a palette the stored markup serves. With one, a widget it does not know gives empty
// markup, which ends commitSymbol, and a known one refreshes the stored markup on the way.
QString Group::lookUpWidgetMarkup() {
  IXMLWidgetChooser* palette = getWidgetChooser(*this);
  if (!palette) return widgetKvml_;
  const Ref<Object> button = palette->getWidgetById(widgetUid());
  if (!button) return {};
  setWidgetKvml(textOf(button, "kvml"_n));
  return widgetKvml_;
}

Ref<Container> Group::buildSymbolContent(const QString& markup) {
  // Has to come before the building, since content that holds the same symbol would build it again
  // inside itself without end.
  if (const Ref<Object> outer = endlessBuilderAbove(*this, markup)) {
    reportError(outer, QStringLiteral("The symbol holds itself"));
    return nullptr;
  }
  Ref<Container> built;
  guard(this, [&] {
    built = SarvikClipboard::instance().duplicateContainer(markup);
    if (!built) throw Error(QStringLiteral("The markup of the symbol builds nothing"));
  });
  return built;
}

// The canvas removes and places only what it has nodes for.
void Group::replaceSymbolContent(IKvAbsoluteLayoutContainer& canvas, Container& built) {
  const Ref<Container> panel = contentPanel();
  // Counts down because a removal can shift the later children: with 3 children it visits 2, 1 and
  // 0.
  for (int index = panel->numChildren(); index-- > 0;) {
    const Ref<Component> old = dynamic_cast<Component*>(panel->getChildAt(index));
    if (old) canvas.removeComponent(*old);
  }
  panel->removeAllChildren();

  built.move(0, 0);
  if (getWidgetChooser(*this)) {
    // The canvas gets the group's own origin as a global point. The locks of this group and those
    // above are lifted for the placing alone; the end of this scope puts them back.
    const OpenedGroups opened(*this);
    canvas.placeComponentAt(localToGlobal({}), &built, false);
  }
  // Covers both the group without a palette and a canvas that has not placed the content.
  if (!built.parent()) panel->addChild(&built);
  holdsBuiltContent_ = true;
}

// --- its properties ---

IModelContainer* Group::symbolContent() const {
  const Container* panel = contentPanel();
  return panel ? dynamic_cast<IModelContainer*>(panel->getChildAt(0)) : nullptr;
}

void Group::handDown(IDynamicProperty& property) {
  // Repeating rows takes precedence over symbol mode. As a symbol, the group hands down its whole
  // list, not just the given property.
  if (itemRendererFactory() && (simpleRepeater() || query())) return GroupMachinery::handDown(property);
  if (IModelContainer* content = symbolMode() ? symbolContent() : nullptr)
    synchronizeDynamicProperties(*content);
}

void Group::synchronizeDynamicProperties(IModelContainer& content) {
  const Ref<ObservableList> own = dynamicProperties();
  // Should merging lead back here through handDown, the flag ends the inner call at once.
  if (!own || isSynchronizing_) return;
  const QScopedValueRollback synchronizing(isSynchronizing_, true);
  ModelContainerUtil::mergeContentProperties(*own, content.dynamicProperties());
}

// --- publishing ---

void Group::updateComponents(const QString& widgetUid) {
  for (const Ref<Container>& instance : instances(staticClass())) {
    auto& group = static_cast<Group&>(*instance);
    // Groups off the stage are passed over. The others are only marked and build in their own
    // commit pass.
    if (group.widgetUid() == widgetUid && group.symbolMode() && group.stage()) group.setNeedUpdateFlag(true);
  }
}

Ref<Container> Group::contentAsOnePiece(IKvAbsoluteLayoutContainer& canvas) {
  const Container& panel = *contentPanel();
  if (panel.numChildren() == 1) {
    const Ref<Container> only = dynamic_cast<Container*>(panel.getChildAt(0));
    if (!only) return nullptr;
    // Read before the percentages go, to freeze the size shown: content at 100% of a group of 300
    // by 200 becomes 300 by 200 fixed.
    const QSizeF size(only->width(), only->height());
    only->setPercentWidth(unset);
    only->setPercentHeight(unset);
    only->setWidth(size.width());
    only->setHeight(size.height());
    return only;
  }
  IKvAbsoluteLayoutContainer::Models models;
  for (Node* child : panel.getChildren())
    if (IQuilletModel* node = canvas.getModel(child)) models.emplace_back(node);
  const Ref<Container> piece = canvas.group(models);
  if (!piece) return nullptr;
  if (auto* group = dynamic_cast<IGroupContainer*>(piece.get())) group->setGroupLocked(false);
  auto& runtimes = KVMLRuntimeManager::instance();
  runtimes.registerObjectWithRuntime(piece, runtimes.getRuntimeForObject(this));
  return piece;
}

// Sends the edited content to the palette. The piece is copied to the clipboard, which thereby
// gets new content, and its markup is read from there; markup equal to the stored one ends the
// matter.
void Group::needUpdate() {
  auto* canvas = findParentOfType<IKvAbsoluteLayoutContainer>(this);
  const Ref<Container> piece = canvas && resizeEnabled() ? contentAsOnePiece(*canvas) : nullptr;
  if (!piece) return;
  RelativizationHelper::unrelativize(piece);
  RelativizationHelper::relativize(piece, true);
  SarvikClipboard& clipboard = SarvikClipboard::instance();
  clipboard.copy(*piece, false);
  IXMLWidgetChooser* palette = getWidgetChooser(*this);
  if (!palette || clipboard.kvml() == widgetKvml_) return;
  palette->updateWidgetByIdWithNotification(widgetUid(), clipboard.kvml(), piece);
  // Comes after the palette has the new markup, because each marked group asks the palette for it.
  updateComponents(widgetUid());
}

// Without a palette there is nobody to tell of a change.
void Group::followWidgetGroups() {
  // Tried when the uid is set and when the group reaches the stage, since either may come last.
  if (stage() && !widgetUid().isEmpty() && getWidgetChooser(*this))
    stage()->addEventListener(XMLWidgetChooserEvent::GROUP_CHANGED, {this, &Group::widgetGroupChanged});
}

void Group::widgetGroupChanged(XMLWidgetChooserEvent& event) {
  if (event.concerns(widgetUid())) dispatch(IQuilletModel::UPDATE_QUILLET_VIEW_EVENT);
}

// --- locks ---

void Group::setMouseChildren(bool enabled) {
  // Disabling locks the group, but enabling does not unlock it.
  if (!enabled) setGroupLocked(true);
  WithGroupMachinery::setMouseChildren(enabled);
  setMouseEnabled(enabled);
}

void Group::startForceUnlock(IQuilletModel* model) {
  auto* canvas = findParentOfType<IKvAbsoluteLayoutContainer>(this);
  if (!canvas || !model) return;
  setModel(model);
  model->setDirtyKvVisible(true);
  traverseCleanReversedChildren(model);
  canvas->changeVisualComponentsTree(model);
  canvas->selectComponent(nullptr);
}

void Group::finishForceUnlock() {
  auto* canvas = findParentOfType<IKvAbsoluteLayoutContainer>(this);
  if (!canvas) return;
  // The model was stored by startForceUnlock and is held weakly; the walk accepts null if it is
  // gone.
  traverseCleanReversedChildren(model_);
  canvas->changeVisualComponentsTree(nullptr);
  canvas->selectComponent(this, false);
}

void Group::traverseCleanReversedChildren(IQuilletModel* node) {
  if (!node) return;
  if (node->modelProperties()->hasMember("reversedChildren"_n))
    node->modelProperties()->set("needUpdateTreeDescriptorListeners"_n, true);
  for (const auto& child : node->childModels()) traverseCleanReversedChildren(child);
}

}  // namespace sarvik
