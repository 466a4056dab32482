/*
 * Keeps a tree of models beside the canvas's components and uses it to select and highlight them.
 * Callers may hand in a component or a model; getModel turns a component into its model in the
 * tree, which is built from the root panel on first request. A choice then goes through
 * selectComponent to the surface, or to the docked panel around the canvas when the root itself is
 * meant. An outline and a hierarchy navigator can be attached, and their events come back as
 * selections or, from the outline, also as edits.
 */
#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/model/quillet_model_impl.h"
#include "canvas/root/kv_absolute_layout_container_view.h"
#include "canvas/wrapper/component_container.h"
#include "dashboard/contracts/ikvml_include.h"
#include "dashboard/contracts/istacked_container.h"
#include "dashboard/editing/editor_events.h"
#include "dashboard/editing/igroup_container.h"
#include "dashboard/editing/ioutline_view.h"
#include "dashboard/editing/ipoint_shape.h"
#include "dashboard/walks/parent_search.h"
#include "dashboard/walks/target_labels.h"
#include "docking/panels/closable_panel.h"
#include "docking/selection/selection_manager.h"
#include "environment/navigation/ihierarchy_navigator_control.h"
#include "registry/component_service.h"
#include "runtime/application_mode.h"

namespace sarvik {

namespace {

// The flags are read off the component once, when its model is made. An open point shape gets
// CLOSED_FIGURE_FLAG as false; for a closed one the flag is not set here, so a missing flag and a
// false one mean different things.
Ref<IQuilletModel> newModelOf(Component& component) {
  auto model = make<QuilletModelImpl>(&component);
  Record& flags = *model->modelProperties();
  if (dynamic_cast<IStackedContainer*>(&component)) flags.set("stackedContainer"_n, true);
  if (component.name() == u"content") flags.set("disableFeedback"_n, true);
  if (const auto* group = dynamic_cast<KvScalableAbsoluteLayoutPanel*>(&component))
    flags.set("limitActions"_n, group->limitActions());
  const auto* wrapper = dynamic_cast<SarvikComponentContainer*>(&component);
  if (const auto* shape = wrapper ? dynamic_cast<IPointShape*>(wrapper->chart()) : nullptr) {
    flags.set(PointShapeDefinitions::MODEL_REFERENCE_NAME, wrapper->chart());
    if (shape->isOpenFigure()) flags.set(PointShapeDefinitions::CLOSED_FIGURE_FLAG, false);
  }
  return model;
}

// Only the nodes on the way to the component are searched.
IQuilletModel* findModel(IQuilletModel& from, const Component& component) {
  // With a panel that holds A, and A that holds B, the search for B goes from the panel to A to B
  // without descending into A's siblings. A component that lies inside a modelled one but has no
  // model itself yields null, not the nearest model above it.
  if (from.uicomponent() == &component) return &from;
  for (const Ref<IQuilletModel>& child : from.childModels())
    if (child->uicomponent()->contains(&component)) return findModel(*child, component);
  return nullptr;
}

// The update event is sent last, when the four values are already in place, so a listener does not
// meet a half-changed model.
void markHighlighted(IQuilletModel& model, bool highlighted, bool withEffect, const QString& label) {
  model.setHighlight(highlighted);
  model.setProposedContainer(highlighted);
  model.setHighlightWithEffect(withEffect);
  model.setHighlightedLabelText(label);
  model.uicomponent()->dispatch(IQuilletModel::UPDATE_QUILLET_VIEW_EVENT);
}

// Registering and unregistering both walk this one list, which keeps the added and the removed
// listeners the same.
std::array<Name, 8> outlineRequests() {
  using Request = OutlineViewEvent;
  return {Request::SELECT_ITEM,   Request::REMOVE_ITEM,   Request::DUBLICATE_ITEM, Request::ADD_ITEM,
          Request::SEND_BACKWARD, Request::BRING_FORWARD, Request::REPARENT,       Request::MOVE_ITEM_TO};
}

}  // namespace

// --- the model tree ---

IQuilletModel* KvAbsoluteLayoutContainerView::rootModel() {
  // Without a root panel the answer is null. setRootPanel drops the tree, and the next call here
  // builds one for the new panel.
  if (rootModel_ || !rootPanel_) return rootModel_;
  rootModel_ = buildModel(*rootPanel_);
  rootModel_->modelProperties()->set("disableFeedback"_n, true);
  return rootModel_;
}

Ref<IQuilletModel> KvAbsoluteLayoutContainerView::buildModel(Component& component, IQuilletModel* existing) {
  const Ref<IQuilletModel> model = existing ? Ref(existing) : newModelOf(component);
  // An existing model keeps its identity, so pointers to it stay valid while it takes over another
  // component. Its old children are dropped, since they described the former content.
  if (existing) {
    existing->setUicomponent(&component);
    existing->modelProperties()->set("parentChange"_n, true);
    for (const Ref<IQuilletModel>& child : existing->childModels()) existing->removeChildModel(child);
  }
  // In viewer mode and inside an include the tree ends at its top model, so getModel finds nothing
  // for the components below the root panel.
  if (!isViewerMode() && !findParentOfType<IKVMLInclude>(this)) addChildModels(*model);
  return model;
}

// What a repeater has made is not the user's to arrange.
void KvAbsoluteLayoutContainerView::addChildModels(IQuilletModel& model) {
  const auto* container = dynamic_cast<Container*>(model.uicomponent());
  const auto* content = dynamic_cast<const IKVMLShouldSerializeChildren*>(container);
  if (!isSarvikContainer(&model)) return;
  const bool isRepeated = content && !content->shouldSerializeChildren();
  for (Node* child : container->getChildren()) {
    // A child that is passed over takes its whole subtree with it: nothing below it gets a model
    // either.
    if (!isSarvikComponent(child) || (isRepeated && child->name() != u"content")) continue;
    const Ref<IQuilletModel> childModel = newModelOf(static_cast<Component&>(*child));
    childModel->setParent(&model);
    model.children()->addItem(childModel);
    addChildModels(*childModel);
  }
}

IQuilletModel* KvAbsoluteLayoutContainerView::getModel(Object* target) {
  // An object that is no component is taken for a model and handed back without a check that it
  // belongs to this tree; isOnStage answers that question.
  const auto* component = dynamic_cast<Component*>(target);
  if (!component) return dynamic_cast<IQuilletModel*>(target);
  return rootModel() ? findModel(*rootModel_, *component) : nullptr;
}

// Climbs the parents until it meets the root model. A null model, or one whose chain ends
// elsewhere, runs out at null and gives false.
bool KvAbsoluteLayoutContainerView::isOnStage(const IQuilletModel* model) {
  while (model && model != rootModel_) model = model->parent();
  return model;
}

bool KvAbsoluteLayoutContainerView::isSarvikContainer(Object* target) const {
  const auto* model = dynamic_cast<IQuilletModel*>(target);
  return ComponentService::checkContainer(model ? model->uicomponent() : target);
}

bool KvAbsoluteLayoutContainerView::isSarvikComponent(Node* component) const {
  return dynamic_cast<SarvikComponentContainer*>(component) || isSarvikContainer(component);
}

// --- selection ---

void KvAbsoluteLayoutContainerView::selectComponent(Object* target, bool add) {
  // Null means "select nothing": the selection is cleared and an event without a target is sent.
  if (!target) {
    clearSelection();
    dispatchEvent(*make<EditorAPIEvent>());
    return;
  }
  IQuilletModel* model = getModel(target);
  if (!model) return;
  if (model != rootModel_) {
    selectBelowRoot(*model, add);
    surface().setFocus();
    return;
  }
  // The root panel is not selected on the surface. Choosing it selects the dock panel that holds
  // the canvas, if there is one.
  SelectionManager::instance().setSelectedPanel(nullptr);
  if (auto* panel = findParentOfType<ClosablePanel>(this)) SelectionManager::instance().select(panel);
}

// Takes one of two ways. A component that can be seen is selected directly, with a few
// substitutions; one that is hidden, or lies on a back page of a stack, first has its page brought
// forward where a stack is found, and is then selected alone, whatever `add` says.
void KvAbsoluteLayoutContainerView::selectBelowRoot(IQuilletModel& model, bool add) {
  Component* component = model.uicomponent();
  auto* page = dynamic_cast<Container*>(component);
  auto* stack = dynamic_cast<IStackedContainer*>(component->parent());
  if (component->visible() && (!stack || stack->selectedChild() == page)) {
    // The "content" part stands for the component around it, so that one is selected, and alone
    // even when `add` is set.
    if (component->name() == u"content" && model.parent()) return surface().selectAlone(*model.parent());
    auto* group = findParentOfType<IGroupContainer>(component);
    // Members of a locked group cannot be picked singly: the group is chosen in their place. If
    // the group has no model, the component itself is chosen after all.
    IQuilletModel* locked = group && group->groupLocked() ? getModel(dynamic_cast<Object*>(group)) : nullptr;
    IQuilletModel& chosen = locked ? *locked : model;
    return add ? surface().addToSelection(chosen) : surface().selectAlone(chosen);
  }
  if (stack) {
    stack->setSelectedChild(page);
    // The page change is laid out at once, so that the selection below meets the page in its new
    // state.
    component->parent()->validateNow();
  } else if (auto* owner = dynamic_cast<IStackedContainer*>(component->owner())) {
    // The owner may be a stack that does not hold this component; then neither the page nor the
    // selection changes.
    if (!dynamic_cast<Node&>(*owner).contains(component)) return;
    owner->setSelectedChild(page);
  }
  surface().selectAlone(model);
}

void KvAbsoluteLayoutContainerView::clearSelection() {
  if (editor_) editor_->clearSelection();
}

Component* KvAbsoluteLayoutContainerView::getSelectedComponet() const {
  // With several components selected, this is the first in the editor's list.
  return hasSelection() ? editor_->selectedModels().front()->uicomponent() : nullptr;
}

// At most one model is highlighted through here. The former one is unmarked before the new target
// is looked up, so a null target, an unknown one or the root simply ends the highlight.
void KvAbsoluteLayoutContainerView::highlightComponent(Object* target, bool withEffect, bool withLabel) {
  if (IQuilletModel* before = std::exchange(highlighted_, nullptr))
    markHighlighted(*before, false, false, {});
  IQuilletModel* model = getModel(target);
  if (!model || model == rootModel_) return;
  highlighted_ = model;
  markHighlighted(*model, true, withEffect,
                  withLabel ? getTargetLabel(model->uicomponent(), true) : QString());
}

void KvAbsoluteLayoutContainerView::redispatchMouseDownEvent(std::optional<QPointF> globalPoint) {
  if (!globalPoint) return;
  Container& documents = surface().layer(LayeredSurface::Layer::Document);
  // The press goes to the first child of the document layer, or to the layer itself while it is
  // empty.
  Node* view = documents.numChildren() > 0 ? documents.getChildAt(0) : &documents;
  auto press = make<PointerEvent>("mouseDown"_n);
  press->stagePoint = *globalPoint;
  press->buttonDown = true;
  view->dispatchEvent(*press);
}

// --- the outline ---

void KvAbsoluteLayoutContainerView::registerOutline(ISarvikOutlineView* outline) {
  // Attaching another outline detaches the present one first, which also clears the selection.
  // Null only detaches.
  if (outline != outline_) unregisterOutline();
  outline_ = outline;
  if (!outline) return;
  outline->setVisualComponentsTree(rootModel());
  for (const Name request : outlineRequests())
    outline->addEventListener(request, {this, &Self::outlineRequested});
}

void KvAbsoluteLayoutContainerView::unregisterOutline() {
  // The member is emptied before anything else runs, so code that the cleared selection triggers
  // finds no outline. The local reference keeps the object alive until its listeners are gone.
  const Ref<ISarvikOutlineView> outline = std::exchange(outline_, nullptr).get();
  if (!outline) return;
  outline->setVisualComponentsTree(nullptr);
  selectComponent(nullptr);
  for (const Name request : outlineRequests())
    outline->removeEventListener(request, {this, &Self::outlineRequested});
}

void KvAbsoluteLayoutContainerView::changeVisualComponentsTree(IQuilletModel* group) {
  if (!outline_) return;
  // The group is set before the tree, and the tree goes through null on its way to the new one,
  // even when both are the same. Without a group the outline shows the root model.
  outline_->setInsideEditedGroup(group);
  outline_->setVisualComponentsTree(nullptr);
  outline_->setVisualComponentsTree(group ? group : rootModel());
}

void KvAbsoluteLayoutContainerView::outlineRequested(OutlineViewEvent& request) {
  const Name type = request.type();
  Object* handle = request.handle();
  if (type == OutlineViewEvent::SELECT_ITEM) return selectComponent(handle);
  if (type == OutlineViewEvent::ADD_ITEM) return selectComponent(request.parent());
  if (type == OutlineViewEvent::DUBLICATE_ITEM) return surface().duplicateSelection();
  if (type == OutlineViewEvent::REMOVE_ITEM) return removeComponentByModel(getModel(handle));
  if (type == OutlineViewEvent::BRING_FORWARD) return bringForward(getModel(handle));
  if (type == OutlineViewEvent::SEND_BACKWARD) return sendBackward(getModel(handle));
  if (type == OutlineViewEvent::MOVE_ITEM_TO) return moveItemTo(getModel(handle), request.index());
  // What is left is REPARENT. Its handle carries the moved "items", the "newParent" and the
  // "position"; items without a model are left out of the move.
  if (!handle) return;
  Models moved;
  for (const Value& item : toObservableList(handle->get("items"_n))->toArray())
    if (IQuilletModel* model = getModel(item.object())) moved.emplace_back(model);
  reparent(getModel(handle->get("newParent"_n).object()), handle->get("position"_n).toInt(), moved);
}

// --- the hierarchy navigator ---

void KvAbsoluteLayoutContainerView::registerHierarchyNavigatorControl(IHierarchyNavigatorControl* control) {
  if (control != navigator_) unregisterHierarchyNavigatorControl();
  navigator_ = control;
  if (control)
    control->addEventListener(HierarchyNavigatorControlEvent::SELECT_ITEM, {this, &Self::navigatorSelected});
}

void KvAbsoluteLayoutContainerView::unregisterHierarchyNavigatorControl() {
  IHierarchyNavigatorControl* control = std::exchange(navigator_, nullptr);
  if (!control) return;
  control->setThereIsSelection(false);
  control->removeEventListener(HierarchyNavigatorControlEvent::SELECT_ITEM, {this, &Self::navigatorSelected});
}

void KvAbsoluteLayoutContainerView::navigatorSelected(HierarchyNavigatorControlEvent& event) {
  // selectComponent adds by default, so the old selection is cleared first and the navigator's
  // choice replaces it. An event without data leaves nothing selected.
  selectComponent(nullptr);
  if (event.data()) selectComponent(event.data());
}

}  // namespace sarvik
