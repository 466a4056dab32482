/*
 * Turns objects into the names and labels that users know, and brings an object into view in the
 * editor. Names and labels first try the group behind a content panel, then the widget or
 * container that the object belongs to, then what the object itself offers. selectTarget() climbs
 * from the object to the document stage, noting what it passes, and changes pages and selection
 * after the stage was reached.
 */
#include "dashboard/walks/target_labels.h"

#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/contracts/idock_parts.h"
#include "dashboard/contracts/idynamic_property.h"
#include "dashboard/contracts/ihosted_property.h"
#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "dashboard/contracts/istacked_container.h"
#include "dashboard/editing/isymbol.h"
#include "dashboard/transform/transform_proxy.h"
#include "dashboard/walks/parent_search.h"
#include "dashboard/walks/tree_walk.h"
#include "runtime/application_mode.h"
#include "runtime/objects/members.h"

namespace sarvik {

namespace {

// The group whose content panel this is, which users know nothing of.
Ref<Object> groupOfContent(const Object& object) {
  if (textOf(&object, "name"_n) != u"content") return nullptr;
  const Ref<Object> parent = memberOf(&object, "parent"_n);
  return dynamic_cast<ISymbol*>(parent.get()) ? parent : nullptr;  // only groups can be symbols
}

bool isNamedProperty(const Object* object) {
  return dynamic_cast<const IDynamicProperty*>(object) || dynamic_cast<const IHostedProperty*>(object);
}

// A transform proxy is replaced by its parent first. A dynamic or hosted property then searches
// upwards for its container, while any other object must be a container itself. Otherwise the
// result is null and getTargetName() falls back on the object's own name.
Ref<Object> widgetOf(Object& object) {
  const Ref<Object> place =
      dynamic_cast<TransformProxy*>(&object) ? memberOf(&object, "parent"_n) : Ref<Object>(&object);
  const auto* container = isNamedProperty(place) ? findParentOfType<ISarvikContainer>(place)
                                                 : dynamic_cast<ISarvikContainer*>(place.get());
  return container ? container->chart() : nullptr;
}

// Whose label an object goes by.
Ref<Object> labelled(Object& object) {
  const Ref<Object> parent = memberOf(&object, "parent"_n);
  if (dynamic_cast<TransformProxy*>(&object) && parent) return parent;
  if (dynamic_cast<ISarvikContainer*>(&object)) return &object;
  // Two levels up: the parent of the property's parent carries the label.
  if (isNamedProperty(&object)) return memberOf(parent, "parent"_n);
  return object.hasMember("parent"_n) ? parent : Ref<Object>(&object);
}

}  // namespace

QString getTargetName(Object* object) {
  if (!object) return QStringLiteral("");
  if (const auto outer = groupOfContent(*object)) return textOf(outer, "name"_n);
  if (const auto widget = widgetOf(*object)) return textOf(widget, "name"_n);
  return object->hasMember("name"_n) ? textOf(object, "name"_n) : object->toText();
}

QString getTargetLabel(Object* object, bool nameFallback) {
  if (!object) return QStringLiteral("");
  QString label = textOf(groupOfContent(*object), "label"_n);
  if (label.isEmpty()) label = textOf(labelled(*object), "label"_n);
  return label.isEmpty() && nameFallback ? getTargetName(object) : label;
}

QString getFieldName(const Object* object, const QString& field) {
  // Other fields of such a property keep their own name.
  return field == u"value" && isNamedProperty(object) ? textOf(object, "name"_n) : field;
}

QString createLabel(const Object& modelNode) {
  const Ref<Object> component = memberOf(&modelNode, "uicomponent"_n);
  if (!component) return QStringLiteral("");
  const auto* wrapper = dynamic_cast<ISarvikComponentContainer*>(component.get());
  // Class and name are taken from the chart inside a wrapper, but the label below is still read
  // from the wrapper.
  const Ref<Object> target = wrapper && wrapper->chart() ? Ref<Object>(wrapper->chart()) : component;
  const QString& className = target->classInfo().shortName();
  const QString label = textOf(component, "label"_n);
  // A wrapper's own label wins when it begins with the class name and componentName is set. With
  // the class "Gauge", "Gauge 2" is returned at once, while "Speed" goes on to the container's
  // label and the name.
  if (wrapper && !textOf(component, "componentName"_n).isEmpty() && !label.isEmpty() &&
      label.startsWith(className))
    return label;
  const QString name = textOf(target, "name"_n);
  const QString groupLabel =
      textOf(dynamic_cast<const Object*>(findParentOfType<ISarvikContainer>(component)), "label"_n);
  // The search starts at the component itself, so a container can supply its own label. A target
  // named "content" skips this and is shown by that name.
  if (!groupLabel.isEmpty() && name != u"content") return groupLabel;
  return name.isEmpty() ? className : name;
}

void selectTarget(Object* object, const std::function<void(Object& panel)>& selectPanel) {
  if (!isEditMode()) return;
  ISarvikContainer* container = nullptr;
  IKvAbsoluteLayoutContainer* canvas = nullptr;
  Node* panel = nullptr;
  std::vector<Container*> pages;
  Node* place = findParentOfType<Node>(object);
  for (; place && !isDocumentStage(place); place = place->parent()) {
    // The nearest container, canvas and panel are kept. While no container is known, a place that
    // is both container and canvas counts as the container, so the canvas is looked for further
    // up.
    if (auto* found = container ? nullptr : dynamic_cast<ISarvikContainer*>(place))
      container = found;
    else if (auto* layout = canvas ? nullptr : dynamic_cast<IKvAbsoluteLayoutContainer*>(place))
      canvas = layout;
    else if (!panel && dynamic_cast<IDockPanel*>(place))
      panel = place;
    auto* page = dynamic_cast<Container*>(place);
    if (page && dynamic_cast<IStackedContainer*>(place->parent())) pages.push_back(page);
  }
  // The climb ended without a document stage, so the object is in no document and nothing is
  // changed.
  if (!place) return;
  // Pages were collected from the inside out and are turned from the outermost inwards. This
  // happens even when no dock panel was found.
  for (auto page = pages.rbegin(); page != pages.rend(); ++page)
    dynamic_cast<IStackedContainer&>(*(*page)->parent()).setSelectedChild(*page);
  if (!panel) return;
  selectPanel(*panel);
  auto* shown = dynamic_cast<Node*>(container);
  // Both were found independently, so the canvas may lie inside the container; it can select the
  // container only when it holds it.
  if (!canvas || !shown || !dynamic_cast<Node&>(*canvas).contains(shown)) return;
  canvas->clearSelection();
  canvas->selectComponent(shown);
}

}  // namespace sarvik
