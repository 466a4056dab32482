/*
 * Handles dropped data, the property inspector and the resizing of ducts. A drop goes through the
 * binder to addDropDataChildren, which settles the data type and asks the user only if neither the
 * binder nor the points decide it. bindDropped then goes point by point: business data through the
 * axis selector window, the rest through addBinding. refreshInspector and leaveInspector act only
 * when the inspector's selection concerns this wrapper.
 */
#include "canvas/binders/logic_binder_base.h"
#include "canvas/widgets/select_type_dlg.h"
#include "canvas/wrapper/component_container.h"
#include "dashboard/contracts/irepeater_child_renderer.h"
#include "dashboard/contracts/iresizable_duct.h"
#include "dashboard/palette/widget_chooser.h"
#include "dashboard/walks/parent_search.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "inspector/facade/property_inspector_manager.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "live/definitions/data_definition_nodes.h"
#include "live/nodes/tree_node.h"
#include "runtime/texts/nat_compare.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

namespace {

// A dropped point with its node, if it has one.
struct DroppedPoint {
  Ref<SarvikTreeNode> node;
  Ref<SarvikDataDefinition> definition;

  bool isBusinessData() const { return node && node->navOrd().startsWith(u"query:/"); }
};

// Item by item, the nodes of each by name.
std::vector<DroppedPoint> droppedPoints(const List& items) {
  std::vector<DroppedPoint> points;
  for (const Value& entry : items) {
    const auto* item = entry.as<SarvikDataDefinitionNodes>();
    if (!item || !item->dataDefinition()) continue;
    std::vector<Ref<SarvikTreeNode>> nodes;
    for (const Value& node : toObservableList(item->sarvikNodes())->toArray())
      if (node.as<SarvikTreeNode>()) nodes.emplace_back(node.as<SarvikTreeNode>());
    // An item without nodes still counts as one point, with its own definition. One with nodes
    // yields only those that have a definition of the same name, which may be none.
    if (nodes.empty()) points.push_back({nullptr, item->dataDefinition()});
    std::ranges::stable_sort(nodes, [](const auto& a, const auto& b) {
      return natCaseCompare(a->displayName(), b->displayName()) < 0;
    });
    for (const Ref<SarvikTreeNode>& node : nodes)
      if (SarvikDataDefinition* definition = node->getDataDefinitionByName(item->dataDefinition()->name()))
        points.push_back({node, definition});
  }
  return points;
}

// The first of what the inspector was given, when that is a plain list.
Node* firstListed(const Value& selection) {
  const auto* list = selection.as<List>();
  return list && list->size() > 0 ? (*list)[0].as<Node>() : nullptr;
}

}  // namespace

// --- dropped data ---

bool SarvikComponentContainer::insideRenderer() const {
  return findUpwards(parent(), [](Object& place) {
    const auto* renderer = dynamic_cast<IRepeaterChildRenderer*>(&place);
    return renderer && renderer->factory();
  });
}

void SarvikComponentContainer::dragEntered(DragEvent& event) {
  if (binder() && !insideRenderer()) binder()->defaultDragEnterHandler(event);
}

void SarvikComponentContainer::dropped(DragEvent& event) {
  if (!binder()) return;
  binder()->defaultDragDropHandler(
      event, [this](const Ref<List>& items, const QString&) { addDropDataChildren(items); },
      [this](const QString& kind, Object* holder, PropertyDescriptor* property) {
        showBindingAxisSelectorWindow({.dataType = kind, .target = holder, .descriptor = property});
      });
}

void SarvikComponentContainer::addDropDataChildren(const Ref<List>& items) {
  if (!items || !binder()) return;
  if (!providers_) setSarvikDataProviders(make<ObservableList>());
  const DataType accepted = binderDescriptor()->acceptedDataType;
  // A binder that accepts a single type fixes it; next comes the type the binder determines
  // itself; after that one business point is enough for the whole drop to be bound without asking.
  if (accepted != DataType::Both) return bindDropped(*items, enumText(accepted));
  if (const QString type = binder()->determineDataDefinitionType(); !type.isEmpty())
    return bindDropped(*items, type);
  if (std::ranges::any_of(droppedPoints(*items), &DroppedPoint::isBusinessData))
    return bindDropped(*items, enumText(DataType::Both));

  auto dialog = make<SelectTypeDlg>();
  // The wrapper may be gone when the dialog closes, so it is held weakly, while the dropped items
  // are kept for the answer. The local reference keeps the dialog readable after its removal from
  // the pop-ups.
  dialog->addEventListener("close"_n, Listener(nullptr, [wrapper = WeakRef(this), items](Event& event) {
                             const Ref<SelectTypeDlg> asked =
                                 static_cast<SelectTypeDlg*>(event.currentTarget());
                             PopUps::remove(asked);
                             if (wrapper) wrapper->bindDropped(*items, asked->selectedType());
                           }));
  PopUps::add(dialog, nullptr, true);
  // Centring needs the dialog's size, so it is validated first: 200 by 100 around a middle of 300,
  // 200 goes to 200, 150.
  dialog->validateNow();
  const QPointF middle = localToGlobal({ownSize().width() / 2, ownSize().height() / 2});
  PopUps::placeAt(dialog, middle - QPointF(dialog->width(), dialog->height()) / 2);
}

void SarvikComponentContainer::bindDropped(const List& items, const QString& type) {
  for (const DroppedPoint& point : droppedPoints(items)) {
    if (point.isBusinessData())
      showBindingAxisSelectorWindow({.dataType = QStringLiteral("salesforce"),
                                     .node = point.node,
                                     .definition = point.definition,
                                     .type = type});
    else
      addBinding(point.node, point.definition, type);
  }
  // Once for the whole drop, after the last point.
  updatePropertyInspector();
}

// The request is taken by value because wrapper and state are filled in here. Without a
// LogicBinderBase there is no state to give, and no window opens.
void SarvikComponentContainer::showBindingAxisSelectorWindow(BindingRequest request) {
  const auto* base = dynamic_cast<LogicBinderBase*>(binder());
  if (!base) return;
  request.wrapper = this;
  request.state = base->bindingState();
  NavigationManagerAdapter::instance().editor().showBindingAxisSelectorWindow(request);
}

// --- the inspector ---

void SarvikComponentContainer::updatePropertyInspector() {
  const IPropertyInspectorController* controller = PropertyInspectorAdapter::controller();
  PropertyInspectorManager& inspector = PropertyInspectorManager::instance();
  if (controller && controller->isEditMode()) inspector.setData(inspector.initialData());
}

void SarvikComponentContainer::refreshInspector(bool afterRemoval) {
  IPropertyInspectorController* controller = PropertyInspectorAdapter::controller();
  // Without the check for a chart, a null one would equal the null that firstListed returns for an
  // empty selection.
  if (!controller || !chart()) return;
  const Value selection = PropertyInspectorManager::instance().initialData();
  const bool isListed = firstListed(selection) == chart();
  // After a removal a listed chart is selected anew. Otherwise, or when the chart is the first of
  // a record's targets, the present selection is repeated.
  if (isListed && afterRemoval)
    controller->selectObject(chart());
  else if (isListed ||
           (selection.as<Record>() && firstListed(selection.object()->get("targets"_n)) == chart()))
    PropertyInspectorAdapter::instance().reselectObject();
}

void SarvikComponentContainer::leaveInspector() {
  IPropertyInspectorController* controller = PropertyInspectorAdapter::controller();
  if (controller && contains(firstListed(PropertyInspectorManager::instance().initialData())))
    controller->selectObject(nullptr);
}

// --- the palette ---

void SarvikComponentContainer::widgetGroupChanged(XMLWidgetChooserEvent& event) {
  if (event.concerns(widgetUid())) dispatch("updateQuilletModel"_n);
}

// The points move once a burst of resizes has ended, by the size before it.
void SarvikComponentContainer::resizedAsDuct(ResizeEvent& event) {
  constexpr double pause = 300;
  const auto* duct = dynamic_cast<IResizableDuct*>(chart());
  if (!duct || !duct->getDuctMode() || !snappingPoints() || !(event.oldWidth() > 0 && event.oldHeight() > 0))
    return;
  // Later events of a burst find this set and only restart the pause. When the width goes from 400
  // to 380 to 350, the size before stays 400 and the points move once.
  if (!ductResize_)
    ductResize_ = std::make_unique<DuctResize>(DuctResize{{event.oldWidth(), event.oldHeight()}, {}});
  ductResize_->end.cancel();
  ductResize_->end = after(pause, this, [this] {
    // Clearing the field lets the next burst record its own starting size. The chart is looked up
    // again since it may have changed during the pause.
    const QSizeF before = std::exchange(ductResize_, nullptr)->sizeBefore;
    if (auto* widget = dynamic_cast<IResizableDuct*>(chart()))
      widget->adjustSnappingPoints(snappingPoints(), *make<ResizeEvent>(before.width(), before.height()));
  });
}

}  // namespace sarvik
