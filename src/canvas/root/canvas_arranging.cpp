/*
 * Changes the order and nesting of what lies on the canvas, and snaps positions. Components and
 * their nodes form two trees that have to change together: the order commands end in reparent,
 * which puts node and component at matching places. Grouping moves components into a panel and
 * converts their positions to its coordinates, and ungrouping converts them back. The snapping
 * methods ask the surface for a corrected position and fall back on the proposed one.
 */
#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/root/kv_absolute_layout_container_view.h"
#include "dashboard/editing/snapping_point.h"

namespace sarvik {

namespace {

Container& containerOf(const IQuilletModel& model) {
  return dynamic_cast<Container&>(*model.uicomponent());
}

// A missing model or one without a parent gives -1 here and in lastIndexBeside, so that the tests
// of the order commands fail and nothing moves.
int indexOf(const IQuilletModel* model) {
  return model && model->parent()
             ? model->parent()->children()->getItemIndex(const_cast<IQuilletModel*>(model))
             : -1;
}

int lastIndexBeside(const IQuilletModel* model) {
  return model && model->parent() ? model->parent()->children()->length() - 1 : -1;
}

// Node and component go to the same place among the nodes and their components; a container may have children
// without nodes between them.
void putAt(const Ref<IQuilletModel>& model, IQuilletModel& parent, int index) {
  // The node leaves its parent first, so the index counts the siblings without it. Moving A one
  // step forward in A, B, C passes 1; among the remaining B, C that gives B, A, C.
  if (model->parent()) model->parent()->removeChildModel(model);
  const auto siblings = parent.childModels();
  index = std::clamp(index, 0, int(siblings.size()));
  Container& container = containerOf(parent);
  Component* component = model->uicomponent();
  if (component->parent() != &container) container.addChild(component);
  int place = container.numChildren() - 1;
  if (index < int(siblings.size())) {
    const int next = container.getChildIndex(siblings[index]->uicomponent());
    // Taking the component out shifts what follows it down by one. With the component at 0 and the
    // next sibling at 3, place 2 puts it directly before that sibling; coming from behind, it
    // takes the sibling's own index.
    place = container.getChildIndex(component) < next ? next - 1 : next;
  }
  container.setChildIndex(component, place);
  parent.addChildModelAt(model, index);
}

}  // namespace

// --- order ---

void KvAbsoluteLayoutContainerView::bringForward(IQuilletModel* model) {
  if (indexOf(model) < lastIndexBeside(model)) moveItemTo(model, indexOf(model) + 1);
}

void KvAbsoluteLayoutContainerView::bringToFront(IQuilletModel* model) {
  if (indexOf(model) < lastIndexBeside(model)) moveItemTo(model, lastIndexBeside(model));
}

void KvAbsoluteLayoutContainerView::sendBackward(IQuilletModel* model) {
  if (indexOf(model) > 0) moveItemTo(model, indexOf(model) - 1);
}

void KvAbsoluteLayoutContainerView::sendToBack(IQuilletModel* model) {
  if (indexOf(model) > 0) moveItemTo(model, 0);
}

void KvAbsoluteLayoutContainerView::moveItemTo(IQuilletModel* model, int index) {
  if (model) reparent(model->parent(), index, {model});
}

void KvAbsoluteLayoutContainerView::reparent(IQuilletModel* newParent, int position, const Models& models) {
  if (!newParent) return;
  // A model that contains the new parent is passed over, or the tree would become a loop.
  for (const Ref<IQuilletModel>& model : models)
    if (!model->uicomponent()->contains(newParent->uicomponent())) putAt(model, *newParent, position);
  for (const Ref<IQuilletModel>& model : models) surface().addToSelection(*model);
}

void KvAbsoluteLayoutContainerView::removeComponentByModel(IQuilletModel* model) {
  if (!model || !model->parent()) return;
  // Keeps the node alive after its parent lets go, because its component is still read below.
  const Ref<IQuilletModel> kept = model;
  surface().deselect(*model);
  model->parent()->removeChildModel(model);
  if (auto* container = dynamic_cast<Container*>(model->uicomponent()->parent()))
    container->removeChild(model->uicomponent());
}

// --- groups ---

Ref<Container> KvAbsoluteLayoutContainerView::group(const Models& models, IQuilletModel* targetGroup) {
  // The first model supplies the parent and the container for the whole group, so the models must
  // be siblings.
  if (models.empty() || !models.front()->parent()) return {};
  IQuilletModel& parent = *models.front()->parent();
  Container& container = containerOf(parent);
  Ref<KvScalableAbsoluteLayoutPanel> group =
      targetGroup ? dynamic_cast<KvScalableAbsoluteLayoutPanel*>(targetGroup->uicomponent()) : nullptr;
  if (!group) group = make<KvScalableAbsoluteLayoutPanel>();
  container.addChild(group);

  QPolygonF corners;
  for (const Ref<IQuilletModel>& model : models) {
    model->modelProperties()->set("parentChange"_n, true);
    corners += QPolygonF(placedBounds(*model->uicomponent()));
  }
  QRectF area = corners.boundingRect();
  // Only a negative origin is shifted: an area from -30 to 70 moves by 30 and becomes 0 to 100,
  // while one that begins at 20 stays.
  const QPointF shift(std::max(0.0, -area.left()), std::max(0.0, -area.top()));
  area.translate(shift);
  group->move(area.x(), area.y());
  group->setWidth(area.width());
  group->setHeight(area.height());

  Models ordered = models;
  // Sorted while the components are still in the container, since their indexes there decide which
  // covers which. Adding them in this order keeps that inside the group.
  std::ranges::sort(ordered, {},
                    [&](const auto& model) { return container.getChildIndex(model->uicomponent()); });
  Container& content = *group->repeaterContainer();
  for (const Ref<IQuilletModel>& model : ordered) {
    model->setX(model->x() + shift.x());
    model->setY(model->y() + shift.y());
    parent.removeChildModel(model);
    Component* component = model->uicomponent();
    content.addChild(component);
    // From the container's coordinates to the group's: with the area at 20, a component at 50
    // lands at 30.
    component->move(component->x() - area.x(), component->y() - area.y());
    model->modelProperties()->remove("parentChange"_n);
  }

  const Ref<IQuilletModel> groupModel = buildModel(*group, targetGroup);
  parent.addChildModel(groupModel);
  group->setViewSizeWidth(area.width());
  group->setViewSizeHeight(area.height());
  group->setContentScaleMode(PxScaleMode::FIT_RATIO);
  group->setGroupLocked(true);
  surface().selectAlone(*groupModel);
  const auto* outer = dynamic_cast<Panel*>(&container);
  if (auto* inner = dynamic_cast<Panel*>(&content); inner && outer)
    inner->setArrangement(outer->arrangement());
  return group;
}

// The children keep their size, whatever the group's scale was.
void KvAbsoluteLayoutContainerView::ungroup(Object* target) {
  const Ref<IQuilletModel> model = getModel(target);
  auto* group = model ? dynamic_cast<KvScalableAbsoluteLayoutPanel*>(model->uicomponent()) : nullptr;
  if (!group || !model->parent()) return;
  IQuilletModel& parent = *model->parent();
  surface().deselect(*model);  // the children get new nodes
  // A copy of the list, because each addChild takes a child out of the group while the loop runs.
  for (const Ref<Node>& child : std::vector(group->repeaterContainer()->children().content)) {
    containerOf(parent).addChild(child);
    child->setX(child->x() + group->x());
    child->setY(child->y() + group->y());
    if (group->symbolMode()) {
      child->setWidth(group->width());
      child->setHeight(group->height());
    }
    if (isSarvikComponent(child)) parent.addChildModel(buildModel(static_cast<Component&>(*child)));
  }
  model->modelProperties()->set("parentChange"_n, true);
  // Last, because the loop still reads the position and size of the group.
  removeComponentByModel(model);
}

// --- snapping ---

bool KvAbsoluteLayoutContainerView::maySnapToComponents(const IQuilletModel& model) const {
  const auto* snapping = dynamic_cast<ISnapping*>(model.uicomponent());
  // A component with snapping points of its own joins in only when those points are ignored.
  return snappingToComponents_ && (ignoreSnappingPoints_ || !snapping || !snapping->snappingPoints());
}

QPointF KvAbsoluteLayoutContainerView::snapComponents(IQuilletModel& model, std::optional<QRectF> rect,
                                                      QPointF start, QPointF proposed) {
  IAppEditor::Snap snapped;
  if (gridSettings_ && gridSettings_->snappingToGrid())
    snapped = surface().snapComponentsToGrid(model, rect, start, proposed);
  // The result of the grid is handed on, and what comes back replaces it. Without a rectangle only
  // the grid can act.
  if (rect && maySnapToComponents(model))
    snapped = surface().snapComponentsToOtherComponents(model, *rect, start, proposed, snapped);
  return snapped.value_or(proposed);
}

QPointF KvAbsoluteLayoutContainerView::snapPoint(IQuilletModel& model, QPointF globalPoint, int handle) {
  IAppEditor::Snap snapped;
  if (gridSettings_ && gridSettings_->snappingToGrid())
    snapped = surface().snapGlobalPointToGrid(model, globalPoint);
  if (handle >= 0 && maySnapToComponents(model))
    snapped = surface().snapPointToOtherComponents(model, globalPoint, handle, snapped);
  return snapped.value_or(globalPoint);
}

}  // namespace sarvik
