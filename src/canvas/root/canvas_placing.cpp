/*
 * Decides what form a component takes when it comes onto the canvas, replaces or joins something
 * there, or is dragged away. The way in is placeComponentHelper: it turns a wrapped canvas into a
 * group, frees a container from its wrapper, and measures other widgets and leaves them wrapped.
 * Both replace and placeFromLink build on it, put the result into the container and only then make
 * and select a node. On the way out, a group bound for something other than a canvas becomes a
 * wrapped canvas again.
 */
#include "behaviours/chains/behavior_collection.h"
#include "behaviours/filters/filter_collection.h"
#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/root/kv_absolute_layout_container_view.h"
#include "canvas/widgets/component_container_property_helper.h"
#include "canvas/widgets/widget_chooser_helper.h"
#include "core/error.h"
#include "dashboard/clipboard/clipboard.h"
#include "dashboard/editing/ipoint_shape.h"
#include "dashboard/editing/snapping_point.h"
#include "dashboard/palette/link.h"
#include "dashboard/transform/transform_proxy.h"
#include "kvml/kvml_runtime_manager.h"

namespace sarvik {

namespace {

using Group = KvScalableAbsoluteLayoutPanel;

void takeOffParent(Component& component) {
  if (auto* parent = dynamic_cast<Container*>(component.parent())) parent->removeChild(&component);
}

void giveSize(Component& component, QSizeF size) {
  component.setWidth(size.width());
  component.setHeight(size.height());
}

void setScrollPolicies(Container& container, Name policy) {
  container.setHorizontalScrollPolicy(policy.text());
  container.setVerticalScrollPolicy(policy.text());
}

const SnappingPoint* snappingPointOf(const Component& component, int index) {
  const auto* snapping = dynamic_cast<const ISnapping*>(&component);
  const Ref<ObservableList> points = snapping ? snapping->snappingPoints() : nullptr;
  return points && index >= 0 && index < points->length() ? points->getItemAt(index).as<SnappingPoint>()
                                                          : nullptr;
}

// Anywhere but on a canvas a group stands as a canvas of its own.
Group* groupLeavingCanvases(Component* component, const Container* target) {
  return dynamic_cast<const KvAbsoluteLayoutContainerView*>(target) ? nullptr
                                                                    : dynamic_cast<Group*>(component);
}

Ref<SarvikComponentContainer> wrappedCanvasFrom(Group& group) {
  auto canvas = make<KvAbsoluteLayoutContainerView>();
  const Ref<KvAbsoluteLayoutPanel> panel = dynamic_cast<KvAbsoluteLayoutPanel*>(group.repeaterContainer());
  canvas->setRootPanel(panel);
  // The group may have scaled the panel to fit; on its own canvas the panel starts again at its
  // natural scale.
  panel->setScaleX(1);
  panel->setScaleY(1);
  panel->setLabel(group.label());
  canvas->setLabel(group.label());
  canvas->setArrangement(panel->arrangement());
  canvas->setBorder(group.border());
  canvas->setBackground(group.background());
  // Any other mode needs the view size as the content size to scale against; with "100%" the new
  // canvas keeps its defaults.
  if (group.contentScaleMode() != u"100%") {
    canvas->setScaleMode(group.contentScaleMode());
    canvas->setContentWidth(group.viewSizeWidth());
    canvas->setContentHeight(group.viewSizeHeight());
  }
  const Ref<SarvikComponentContainer> wrapper = SarvikWidgetChooserHelper::createWidget(*canvas);
  const Ref<SarvikFilterCollection> filters = group.sarvikFilters();
  // Detached from the group before the wrapper takes them, so that the collection has one owner at
  // a time.
  group.setSarvikFilters(nullptr);
  wrapper->setSarvikFilters(filters);
  return wrapper;
}

}  // namespace

// --- what stands for a component on a canvas ---

Ref<Component> KvAbsoluteLayoutContainerView::placeComponentHelper(Component& component) {
  const Ref<SarvikComponentContainer> wrapper = dynamic_cast<SarvikComponentContainer*>(&component);
  if (!wrapper) return &component;
  // The result can be empty: a canvas that stands for opening a graphic leaves nothing to place,
  // and callers have to test for that.
  if (auto* canvas = dynamic_cast<Self*>(wrapper->chart())) return groupFromCanvas(*wrapper, *canvas);

  QSizeF size = measureWidget(*wrapper);
  // The cap works on each side separately: 1200 by 300 in an editor of 800 by 600 becomes 800 by
  // 300. A surface under 10 on either side sets no cap.
  if (surface().width() >= 10 && surface().height() >= 10)
    size = size.boundedTo({editor_->width(), editor_->height()});
  if (!isSarvikContainer(wrapper->chart())) {
    setScrollPolicies(*wrapper, "off"_n);
    giveSize(*wrapper, size);
    return wrapper;
  }
  const Ref<Component> container = static_cast<Component*>(wrapper->chart());
  // Measuring may have left the wrapper on this canvas, so it is taken off before the container
  // goes on alone.
  takeOffParent(*wrapper);
  takeOffParent(*container);
  giveSize(*container, size);
  return container;
}

Ref<Container> KvAbsoluteLayoutContainerView::groupFromCanvas(SarvikComponentContainer& wrapper,
                                                              Self& canvas) {
  takeOffParent(wrapper);
  if (canvas.openPXFile()) {
    browseStationGraphics();
    setOpenPXFile(false);
    return {};
  }
  Ref<KvAbsoluteLayoutPanel> panel = canvas.rootPanel();
  if (panel) {
    takeOffParent(canvas);
    canvas.setRootPanel(nullptr);
    // A canvas without a real size, with 0 or NaN on a side, lets the panel size itself.
    if (canvas.width() > 0 && canvas.height() > 0)
      giveSize(*panel, {canvas.width(), canvas.height()});
    else
      panel->doAutoSize();
    setScrollPolicies(*panel, "auto"_n);
  } else {
    panel = make<KvAbsoluteLayoutPanel>();
    giveSize(*panel, {400, 300});
  }

  auto group = make<Group>();
  // Named before it is added, because panes place their children by name.
  panel->setName(PxCanvasPane::CONTENT_NAME);
  group->setLabel(panel->label());
  giveSize(*group, {panel->width(), panel->height()});
  group->addChild(panel);
  // The scaling of the arriving canvas counts only while this canvas has no content size in
  // percent.
  if (std::isnan(percentContentWidth_) && std::isnan(percentContentHeight_)) {
    group->setContentScaleMode(canvas.scaleMode());
    group->setViewSizeWidth(canvas.contentWidth());
    group->setViewSizeHeight(canvas.contentHeight());
  }
  group->setBackground(canvas.background());
  group->setBorder(canvas.border());
  const Ref<SarvikFilterCollection> filters = wrapper.sarvikFilters();
  wrapper.setSarvikFilters(nullptr);
  group->setSarvikFilters(filters);
  return group;
}

// Takes the first source that knows both sides: explicit size, preferred size, measured size, the
// bounds of a shape, and last a real layout on this canvas. An explicit width without a height is
// passed over.
QSizeF KvAbsoluteLayoutContainerView::measureWidget(SarvikComponentContainer& wrapper) {
  auto isKnown = [](QSizeF size) { return !std::isnan(size.width()) && !std::isnan(size.height()); };
  if (const QSizeF size(wrapper.explicitWidth(), wrapper.explicitHeight()); isKnown(size)) return size;
  auto* widget = dynamic_cast<Component*>(wrapper.chart());
  if (!widget) throw Error(QStringLiteral("Don`t know what`s this"));
  if (const QSizeF size(wrapper.absolutePreferedWidth(), wrapper.absolutePreferedHeight()); isKnown(size))
    return size;
  if (widget->measuredWidth() != 0 && widget->measuredHeight() != 0)
    return {widget->measuredWidth(), widget->measuredHeight()};
  if (dynamic_cast<IPointShape*>(widget)) return widget->bounds(&wrapper).size();

  // Only on the display does a widget know its size. The wrapper stays here until it is placed.
  KVMLRuntimeManager& runtimes = KVMLRuntimeManager::instance();
  if (IKVMLRuntime* runtime = runtimes.getRuntimeForObject(this))
    runtimes.registerObjectWithRuntime(&wrapper, runtime);
  // Without percentages the widget measures what it needs itself, not what the wrapper offers.
  // They go back to 100 afterwards, so that it fills the wrapper.
  widget->setPercentWidth(unset);
  widget->setPercentHeight(unset);
  addChild(&wrapper);
  wrapper.validateNow();
  const QSizeF measured(widget->measuredWidth(), widget->measuredHeight());
  widget->setPercentWidth(100);
  widget->setPercentHeight(100);
  // Both sides must exceed 5. A result of 200 by 4 is dropped as a whole for 50 by 50.
  return measured.width() > 5 && measured.height() > 5 ? measured : QSizeF(50, 50);
}

// --- placing beside, and in place of, what is there ---

IQuilletModel* KvAbsoluteLayoutContainerView::selectNewModel(IQuilletModel& parent, Component& component,
                                                             int index) {
  const Ref<IQuilletModel> model = buildModel(component);
  parent.addChildModelAt(model, index);
  surface().selectAlone(*model);
  return model;
}

IQuilletModel* KvAbsoluteLayoutContainerView::replace(IQuilletModel& model, Component& component,
                                                      bool keepSize) {
  IQuilletModel* parent = model.parent();
  const Ref<Component> placed = parent ? placeComponentHelper(component) : nullptr;
  if (!placed) return nullptr;
  // Held because its children and constraints are copied after it has left the canvas.
  const Ref<Component> old = model.uicomponent();
  // Taken before the old node goes, so that the new one gets the same place: with the old node at
  // 2, its removal frees 2 for the new.
  const int index = parent->children()->getItemIndex(&model);
  auto& container = dynamic_cast<Container&>(*parent->uicomponent());
  container.addChildAt(placed, container.getChildIndex(old));
  placed->move(old->x(), old->y());
  if (keepSize) giveSize(*placed, {old->width(), old->height()});
  removeComponentByModel(&model);
  ComponentContainerPropertyHelper::checkCopyChildren(
      this, *old, *placed, [this](Container& made) { return placeComponentHelper(made); });
  ComponentContainerPropertyHelper::copyConstraints(old, placed);
  return selectNewModel(*parent, *placed, index);
}

IQuilletModel* KvAbsoluteLayoutContainerView::placeFromLink(IQuilletModel& model, Component& component,
                                                            const Link& link) {
  IQuilletModel* parent = model.parent();
  const Ref<Component> placed = parent ? placeComponentHelper(component) : nullptr;
  if (!placed) return nullptr;
  const Component& partner = *model.uicomponent();
  const SnappingPoint *there = snappingPointOf(partner, link.i1()),
                      *own = snappingPointOf(*placed, link.i2());
  if (!there || !own) {
    removeChild(placed);  // it may have been measured here
    return nullptr;
  }
  dynamic_cast<Container&>(*parent->uicomponent()).addChild(placed);
  // Brings the two points together: with the partner at 100, its point at 80 and the own point at
  // 10, the component moves to 170, and 170 + 10 equals 100 + 80.
  placed->move(partner.x() + there->x() - own->x(), partner.y() + there->y() - own->y());
  return selectNewModel(*parent, *placed, parent->children()->length());
}

// --- dragged off the canvas ---

Ref<Component> KvAbsoluteLayoutContainerView::groupOf(Component& component, const DraggedGroup& dragged) {
  // Items without a node are left out. When none remains, group gives back nothing and the
  // component itself is used.
  Models models;
  for (const Ref<Object>& item : dragged.models)
    if (IQuilletModel* model = getModel(item)) models.emplace_back(model);
  const Ref<Component> grouped = group(models);
  return grouped ? grouped.get() : &component;
}

Ref<Component> KvAbsoluteLayoutContainerView::moveComponent(Component& component, Container* target,
                                                            const DraggedGroup& dragged) {
  const Ref<Component> moved = groupOf(component, dragged);
  removeComponent(*moved);
  Group* group = groupLeavingCanvases(moved, target);
  if (!group) return moved;
  const Ref<SarvikComponentContainer> wrapper = wrappedCanvasFrom(*group);
  const Ref<TransformProxy> proxy = group->transformProxy();
  const Ref<ObservableList> maps = group->sarvikDataBindings();
  const Ref<SarvikBehaviorCollection> behaviors = group->sarvikBehaviors();
  // The group lets go of proxy, bindings and behaviours before the wrapper takes them, and is left
  // with empty collections of its own.
  group->setTransformProxy(nullptr);
  group->setSarvikDataBindings(make<SarvikParentedCollection>());
  group->setSarvikBehaviors(make<SarvikBehaviorCollection>());
  wrapper->setTransformProxy(proxy);
  wrapper->setSarvikDataBindings(maps);
  wrapper->setSarvikBehaviors(behaviors);
  return wrapper;
}

Ref<Component> KvAbsoluteLayoutContainerView::cloneComponent(Component& component, Container* target,
                                                             const DraggedGroup& dragged) {
  const Ref<Component> original = groupOf(component, dragged);
  auto* container = dynamic_cast<Container*>(original.get());
  // A component that is no container gives an empty result, and the clipboard is left as it was.
  if (!container) return {};
  SarvikClipboard::instance().copy(*container);
  const Ref<Component> copy = SarvikClipboard::instance().paste();
  // Copying several items needs a group for a moment; it is dissolved again once the copy exists.
  if (original != &component) ungroup(original);
  Group* group = groupLeavingCanvases(copy, target);
  return group ? Ref<Component>(wrappedCanvasFrom(*group)) : copy;
}

}  // namespace sarvik
