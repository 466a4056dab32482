/*
 * Judges, in edit mode, what is dragged over a widget and carries out the drop. On entering,
 * accepts goes by the formats of the drag source. On the drop, defaultDragDropHandler reads the
 * source afresh and sends points to a default binding or to the caller's onData, tables to
 * onTable, and property lines to the mapping editor. The drop does not call accepts again, so a
 * new kind of drag needs a branch in both.
 */
#include "canvas/binders/logic_binder_base.h"
#include "canvas/properties/dynamic_property.h"
#include "canvas/properties/dynamic_property_collection.h"
#include "dashboard/contracts/icomponent_query.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "inspector/facade/editor_lines.h"
#include "live/definitions/data_definition_nodes.h"
#include "live/nodes/tree_node.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "runtime/application_mode.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "toolkit/input/data_drag.h"

namespace sarvik {

namespace {

bool holdsTable(const PropertyDescriptor* property) {
  return property &&
         (property->type() == u"TableDataEditor" || property->type() == u"ReadOnlyTableDataEditor");
}

// Not the opposite of holdsTable: a "ReadOnlyTableDataEditor" property counts as a table when it
// is dragged, and yet takes a mapping when something is dropped on it. No property at all fails
// both tests.
bool takesMapping(const PropertyDescriptor* property) {
  return property && property->type() != u"TableDataEditor";
}

PropertyDescriptor* draggedProperty(const DragSource& source) {
  return source.dataForFormat("propertyDescriptor"_n).as<PropertyDescriptor>();
}

// Of rows that are dragged out of a tree only the first counts.
Ref<Object> draggedRowData(const DragSource& source) {
  const Object* rows = source.dataForFormat("items"_n).object();
  return itemCount(rows) > 0 ? memberOf(itemAt(rows, 0).object(), "data"_n) : nullptr;
}

// What stands behind the one item that is dragged out of a chart: a table, or a point without nodes.
Ref<Object> draggedChartData(const DragSource& source) {
  // Exactly one item is required; with two hits there is no telling which is meant, and the result
  // is null.
  const Object* hits = source.dataForFormat("chartitems"_n).object();
  const Ref<Object> item = itemCount(hits) == 1 ? memberOf(itemAt(hits, 0).object(), "item"_n) : nullptr;
  // A single sample stands for the whole series that it belongs to.
  const auto* sample = dynamic_cast<SarvikTimeValuePair*>(item.get());
  const Ref<SarvikValue> value =
      sample ? sample->sarvikValueSeries() : dynamic_cast<SarvikValue*>(item.get());
  if (!value || dynamic_cast<IFedByTable*>(value.get())) return value;
  // Wrapping the bare definition lets the drop handler treat it as points. Having no nodes, it
  // gets somewhere only with an onData callback, since dropPoints needs a first node to bind by
  // itself.
  return make<SarvikDataDefinitionNodes>(value->dataDefinition());
}

// Dresses the table up as a dragged property line, with a descriptor made for the purpose, so that
// onTable gets the same three arguments as for a real one.
void dropTableOf(const IFedByTable& fed, const ILogicBinder::TableDropped& onTable) {
  if (!onTable || !fed.tableHolder() || fed.tableEnumeration().isEmpty()) return;
  auto property = make<PropertyDescriptor>();
  property->setVariable(QStringLiteral("value"));
  property->setEnumeration(fed.tableEnumeration());
  onTable(QStringLiteral("tabledata"), fed.tableHolder(), property);
}

}  // namespace

void LogicBinderBase::defaultDragEnterHandler(DragEvent& event) {
  if (isEditMode() && event.dragSource() && accepts(event))
    DataDrag::acceptDragDrop(dynamic_cast<Component*>(event.currentTarget()));
}

bool LogicBinderBase::accepts(const DragEvent& event) {
  const DragSource& source = *event.dragSource();
  const Component* initiator = event.dragInitiator();
  // For a drag that began in a part of this very widget the tree and chart formats are passed
  // over, and only the property formats below can make it acceptable.
  const bool isOwnPart = initiator && initiator->parent() && initiator->parent() == container()->chart();
  // Once the source offers "items" this branch decides alone: rows that hold something other than
  // points are refused, whatever other formats are there.
  if (!isOwnPart && source.hasFormat("items"_n)) {
    const Ref<Object> data = draggedRowData(source);
    const auto* points = dynamic_cast<SarvikDataDefinitionNodes*>(data.get());
    return points && isAcceptableDataDefinition(points->dataDefinition(), itemCount(points->sarvikNodes()));
  }
  // Taken without a look at the item; what it stands for is worked out at the drop.
  if (!isOwnPart && source.hasFormat("chartitems"_n)) return true;

  const PropertyDescriptor* property = draggedProperty(source);
  // A derived binder takes any table here, while the plain one has only its string property to put
  // it on.
  if (holdsTable(property)) return !isPlain() || !defaultStringProperty_.isEmpty();
  if (dynamic_cast<const IDynamicPropertyBox*>(initiator) && source.hasFormat("dynamicProperty"_n))
    return !defaultStringProperty_.isEmpty();
  return property && source.hasFormat("target"_n) &&
         takesMapping(resolve(getDefaultPropertyName(property)).descriptor);
}

void LogicBinderBase::defaultDragDropHandler(DragEvent& event, const DataDropped& onData,
                                             const TableDropped& onTable) {
  if (!isEditMode() || !event.dragSource()) return;
  const DragSource& source = *event.dragSource();
  Ref<Object> data = draggedRowData(source);
  // Chart items are asked for only when no tree row gave any data.
  if (!data) data = draggedChartData(source);
  if (auto* points = dynamic_cast<SarvikDataDefinitionNodes*>(data.get()))
    return dropPoints(*points, event, onData);
  if (const auto* fed = dynamic_cast<IFedByTable*>(data.get())) return dropTableOf(*fed, onTable);

  const bool isDynamicProperty = !data && source.hasFormat("dynamicProperty"_n);
  // A property line is of use only together with the object that has the property, so without a
  // "target" the descriptor is not even read.
  Object* holder = source.dataForFormat("target"_n).object();
  PropertyDescriptor* property = holder ? draggedProperty(source) : nullptr;
  if (!isDynamicProperty && !holdsTable(property)) {
    if (property) dropPropertyLine(*property, holder);
  } else if (isPlain()) {
    // Reached with a table or a dynamic property; the plain binder puts both on its default string
    // property.
    dropOnDefaultProperty(event);
  } else if (!isDynamicProperty && onTable) {
    // In derived binders only tables go on to the callback; a dynamic property has no effect here.
    onTable(QStringLiteral("tabledata"), holder, property);
  }
}

void LogicBinderBase::dropPoints(SarvikDataDefinitionNodes& points, const DragEvent& event,
                                 const DataDropped& onData) {
  // The callback takes over completely: it gets the points as a list of one, with the initiator's
  // id or an empty text, and no default binding follows.
  if (onData)
    return onData(make<List>(Arguments{&points}),
                  event.dragInitiator() ? event.dragInitiator()->id() : QString());
  if (itemCount(points.sarvikNodes()) == 0 || !points.dataDefinition()) return;
  // Only the first node is bound. The definition in `points` merely lends its name; what is bound
  // is the node's own definition of that name, and without one nothing happens.
  auto* node = points.sarvikNodes()->getItemAt(0).as<SarvikTreeNode>();
  if (SarvikDataDefinition* definition =
          node ? node->getDataDefinitionByName(points.dataDefinition()->name()) : nullptr)
    addDefaultBinding(node, definition, QStringLiteral(""));
}

void LogicBinderBase::dropOnDefaultProperty(DragEvent& event) {
  const Target target = resolveOrComplain(defaultStringProperty_);
  const Ref<Object> editor = NavigationManagerAdapter::instance().editor().editorDragDropHandler();
  if (auto* handler = dynamic_cast<IEditorLineDragDropHandler*>(editor.get()); handler && target.descriptor)
    handler->propertyDragDropHandler(event, {target.object}, *target.descriptor);
}

// Stays silent when nothing fits, unlike dropOnDefaultProperty: a missing property fails
// takesMapping, so no editor is fetched or shown.
void LogicBinderBase::dropPropertyLine(PropertyDescriptor& dragged, Object* source) {
  const Target target = resolve(getDefaultPropertyName(&dragged));
  const auto& navigator = NavigationManagerAdapter::instance().sarvikDocumentNavigator();
  const Ref<Object> editor =
      navigator && takesMapping(target.descriptor) ? navigator->propertyMappingEditor() : nullptr;
  if (auto* mapping = dynamic_cast<IPropertyMappingEditor*>(editor.get()))
    mapping->show({target.descriptor, target.object, &dragged, source, container_.get()});
}

}  // namespace sarvik
