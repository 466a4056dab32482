/*
 * Carries the settings of one widget over to another, driven by the property descriptions in the
 * component registry. copyTargetProperties() finds the descriptor by class name, and
 * copyTargetProperty() filters, reads and commits one property at a time, going back to the lookup
 * when a property stands for a whole group. Constraints, dynamic properties and the children of a
 * container travel by functions of their own, which a caller has to call separately.
 */
#include "canvas/widgets/component_container_property_helper.h"

#include "canvas/properties/dynamic_property.h"
#include "canvas/properties/dynamic_property_collection.h"
#include "core/error.h"
#include "dashboard/contracts/ichart_widget.h"
#include "dashboard/contracts/irepeater.h"
#include "dashboard/palette/widget_chooser.h"
#include "dashboard/transform/transform_proxy.h"
#include "px/brushes/px_background_skin.h"
#include "px/brushes/px_border_skin.h"
#include "px/shapes/points/kv_quadratic_bezier.h"
#include "px/shapes/points/kv_shapes.h"
#include "registry/model/property_features.h"
#include "runtime/objects/object_copy.h"
#include "runtime/objects/property_commit.h"
#include "toolkit/vector/px_pen.h"

namespace sarvik::ComponentContainerPropertyHelper {

namespace {

const QStringList& constraints() {
  static const QStringList names{"left", "top", "right", "bottom", "horizontalCenter", "verticalCenter"};
  return names;
}

// Empty names and paths with a dot, such as "a.b", are held back along with the listed ones;
// constraints are left to copyConstraints().
bool isNeverCopied(const QString& name) {
  static const QStringList names{"x",       "y",     "width",       "height",        "last3Dx",
                                 "last3Dy", "label", "displayName", "reorderSeries", "deleteSeries"};
  return name.isEmpty() || name.contains(u'.') || names.contains(name) || constraints().contains(name);
}

bool isPaint(const Value& value) {
  return value.as<IFill>() || value.as<IStroke>() || value.as<PxPen>() || value.as<PxBackgroundSkin>() ||
         value.as<PxBorderSkin>();
}

void copyAllOf(const QString& name, Object& from, Object& to) {
  if (const metadata::KvComponent* entity = ComponentService::instance().getComponentDescriptor(name))
    for (const metadata::Property* property : metadata::allOf<metadata::Property>(entity->properties()))
      copyTargetProperty(from, to, *property);
}

// A repeater keeps its children in an inner container, so that one is returned. Anything else must
// be a container itself, or the result is null.
Container* contentOf(Object* container) {
  auto* repeater = dynamic_cast<ISarvikRepeater*>(container);
  return repeater ? repeater->repeaterContainer() : dynamic_cast<Container*>(container);
}

}  // namespace

void copyConstraints(const IStyleClient* from, IStyleClient* to) {
  if (!from || !to) return;
  for (const QString& text : constraints()) {
    const Name style(text);
    const double distance = from->number(style, unset);
    // A source without this constraint yields NaN. If the target has "left" at 10, NaN is written
    // over it, which ends the old distance; if the target has none either, it gets an empty value
    // instead of a NaN.
    to->setStyle(style, std::isnan(distance) && to->getStyle(style).isNone() ? Value() : Value(distance));
  }
}

void copyTargetProperty(Object& from, Object& to, const metadata::Property& property) {
  const auto* page = property.find<metadata::PropertyEnumeration>();
  if (page && dynamic_cast<const metadata::PropertyGroup*>(&property))
    return copyAllOf(page->enumeration, from, to);
  const auto* variable = property.find<metadata::PropertyVariable>();
  if (!variable || variable->readOnly || isNeverCopied(variable->variable)) return;
  const Name name(variable->variable);
  try {
    Value value = readProperty(from, name);
    // The fill of a series is shown in a record, beside those to choose from.
    if (const auto* choice = value.as<Record>(); choice && (name == "areaFill"_n || name == "fill"_n))
      value = choice->get("value"_n);
    // Paints are objects, so the target gets its own; with a shared one, a later edit of either
    // widget would show in both. Values of other kinds pass both branches and are not copied.
    if (isBaseType(value))
      commitProperty(to, name, value);
    else if (isPaint(value))
      commitProperty(to, name, deepCopy(value));
  } catch (const Error&) {
    // A line that is a command has no value.
  }
}

void copyTargetProperties(Object* from, Object* to) {
  // Class descriptions are compared by address, so a derived class does not match its base.
  if (!from || !to || &from->classInfo() != &to->classInfo()) return;
  copyAllOf(from->classInfo().qualifiedName(), *from, *to);
  const auto* chart = dynamic_cast<IChartWidget*>(from);
  if (!chart) return;
  // The cast by reference relies on the class check above. Series are paired by position, so 3
  // against 2 copies none of them.
  const Ref<List> sources = chart->chartSeries(), targets = dynamic_cast<IChartWidget&>(*to).chartSeries();
  if (!sources || !targets || sources->size() != targets->size()) return;
  for (size_t index = 0; index < sources->size(); ++index)
    copyTargetProperties((*sources)[index].object(), (*targets)[index].object());
}

void copyComponentProperties(ISarvikContainer& from, ISarvikContainer& to) {
  if (!dynamic_cast<KvPolygon*>(to.chart()) && !dynamic_cast<KvQuadraticBezier*>(to.chart()))
    copyTargetProperties(from.transformProxy(), to.transformProxy());
  copyTargetProperties(dynamic_cast<Object*>(&from), dynamic_cast<Object*>(&to));
  copyTargetProperties(from.chart(), to.chart());
}

void copyPropertiesList(Object* from, Object* to, const std::vector<Name>& names) {
  if (!from || !to) return;
  for (const Name name : names)
    if (const Value value = readProperty(*from, name); isBaseType(value)) commitProperty(*to, name, value);
}

void copyComponentDynamicProperties(ISarvikContainer* from, ISarvikContainer* to) {
  if (!from || !to) return;
  if (!to->dynamicProperties()) to->setDynamicProperties(make<SarvikParentedCollection>());
  const auto properties = propertiesIn(from->dynamicProperties());
  for (const Ref<DynamicProperty>& property : properties)
    to->dynamicProperties()->addItem(property->clone(to));
  // The new collection is built from the finished list, so the clones must be in it by now;
  // toArray() carries them over with what the target had before.
  if (std::ranges::any_of(properties, [](const auto& property) { return property->isLogicGroup(); }))
    to->setDynamicProperties(make<DynamicPropertyCollection>(to->dynamicProperties()->toArray()));
}

void checkCopyChildren(const Node* context, Node& old, Node& successor, const Placing& place) {
  const auto* origin = dynamic_cast<ISarvikContainer*>(&old);
  if (!origin || !ComponentService::checkContainer(&old) || !ComponentService::checkContainer(&successor))
    return;
  IXMLWidgetChooser* palette =
      context && !origin->widgetUid().isEmpty() ? getWidgetChooser(*context) : nullptr;
  if (!palette) return;
  Container *source = contentOf(&old), *destination = contentOf(&successor);
  if (!source || source->numChildren() == 0 || !destination) return;

  // A fresh specimen from the palette shows what the container holds by default. If it comes with
  // children, those in the old container may be the palette's own, and nothing is moved.
  const Ref<Object> button = palette->getWidgetById(origin->widgetUid());
  const Ref<Container> made = button ? palette->createWidgetControl(*button) : nullptr;
  const Ref<Component> control = made && place ? place(*made) : Ref<Component>(made);
  const Container* original = contentOf(control);
  if (!original || original->numChildren() > 0) return;
  // The loop walks a copy of the list, as adding a child elsewhere can take it out of the source's
  // list. Counting from 0 puts the children ahead of what the destination already holds, in their
  // old order.
  int index = 0;
  for (const Ref<Node>& child : std::vector(source->children().content))
    destination->addChildAt(child, index++);
}

}  // namespace sarvik::ComponentContainerPropertyHelper
