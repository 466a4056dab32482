/*
 * Binds a data point to one default property of the container's widget. The work has two steps:
 * defaultPropertyFor picks a property name by the data definition, or getDefaultPropertyName by
 * the type of a dropped property, and resolve then turns the name into the object to write to and
 * a descriptor of the variable. An empty name and a missing descriptor both mean that there is no
 * place to bind to. Separate from this, a queue holds copies from property to property until the
 * data definition that they wait for reports its update.
 */
#include "canvas/binders/logic_binder_base.h"

#include "canvas/properties/dynamic_property.h"
#include "core/error.h"
#include "dashboard/contracts/ichart_widget.h"
#include "dashboard/contracts/icomponent_container.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "inspector/facade/editor_lines.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/nodes/tree_node.h"
#include "live/values/value.h"
#include "registry/component_service.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {

KV_REGISTER(LogicBinderBase, Object, "com.tolvane.sarvik.components.chartHelpers").implements<ILogicBinder>();

// The container holds its binder, so the way back is a weak reference; a strong one would keep
// both alive for good.
LogicBinderBase::LogicBinderBase(ISarvikContainer& container)
    : container_(dynamic_cast<Object*>(&container)) {
  // The cast yields null for a container that is not an Object, and container_ could not refer to
  // such a one.
  if (!container_) throw Error(QStringLiteral("Invalid container"));
}

void LogicBinderBase::takeDefaultProperties(const DataBinder& declared) {
  // A Name that is not set becomes an empty text, which the lookups below read as "no default
  // property for this type".
  auto textOf = [](Name name) { return name ? name.text() : QString(); };
  setDefaultBooleanProperty(textOf(declared.defaultBooleanProperty));
  setDefaultEnumProperty(textOf(declared.defaultEnumProperty));
  setDefaultStringProperty(textOf(declared.defaultStringProperty));
  setDefaultNumericProperty(textOf(declared.defaultNumericProperty));
}

bool LogicBinderBase::bindToData(SarvikValue& value) {
  const auto* wrapper = dynamic_cast<ISarvikComponentContainer*>(container());
  const Ref<ObservableList> providers = wrapper ? wrapper->sarvikDataProviders() : nullptr;
  if (!value.fTableData() || !providers)
    throw Error(QStringLiteral("Method \"bindToData\" must be overriden"));
  // The value joins the providers before a property is looked for, so it is among them even when
  // the result is false.
  providers->addItem(&value);
  const Target target = resolve(defaultPropertyFor(value.dataDefinition()));
  if (!target.descriptor) return false;
  KVMLBindingUtils::bindProperty(target.object, target.descriptor->variable(), &value, "value"_n);
  return true;
}

Component* LogicBinderBase::getChart() {
  Node* widget = container()->chart();
  return dynamic_cast<IChartWidget*>(widget) ? dynamic_cast<Component*>(widget) : nullptr;
}

// --- the default property ---

DynamicProperty* LogicBinderBase::defaultDynamicProperty() const {
  return firstPropertyNamed(container()->dynamicProperties(), QStringLiteral("default"));
}

// Points are never turned into text to fit another property.
QString LogicBinderBase::defaultPropertyFor(const SarvikDataDefinition* definition) const {
  if (!definition) return {};
  // The dynamic property wins whatever the type of the point is, unlike in getDefaultPropertyName,
  // which compares types first.
  if (defaultDynamicProperty()) return QStringLiteral("default");
  // A numeric definition without a numeric default falls through to the type names, and ends with
  // an empty name unless its dataType is one of those three.
  if (dynamic_cast<const SarvikNumericDataDefinition*>(definition) && !defaultNumericProperty_.isEmpty())
    return defaultNumericProperty_;
  const QString& type = definition->dataType();
  if (type == u"enum") return defaultEnumProperty_;
  if (type == u"boolean") return defaultBooleanProperty_;
  return type == u"string" ? defaultStringProperty_ : QString();
}

// Types other than boolean, enum and number end at the string property. The dynamic property goes
// first only if it has the dropped type or is a string: a dropped "number" goes to a "string" one,
// but with a "boolean" one the result is defaultNumericProperty_.
QString LogicBinderBase::getDefaultPropertyName(const PropertyDescriptor* dropped) const {
  if (!dropped) return {};
  const QString& type = dropped->type();
  const DynamicProperty* own = defaultDynamicProperty();
  if (own && (own->type() == type || own->type() == u"string")) return own->name();
  if (type == u"boolean") return defaultBooleanProperty_;
  if (type == u"enum") return defaultEnumProperty_;
  return type == u"number" ? defaultNumericProperty_ : defaultStringProperty_;
}

QString LogicBinderBase::getAnyDefaultPropertyName() const {
  for (const QString& name :
       {defaultStringProperty_, defaultNumericProperty_, defaultEnumProperty_, defaultBooleanProperty_})
    if (!name.isEmpty()) return name;
  return {};
}

// Looks in three places, in this order: the registered properties of the widget's class, the
// dynamic property "default", and the app that a hosted widget shows. The second step does not
// compare names, so it answers for any name that the widget's class lacks, an empty one included.
LogicBinderBase::Target LogicBinderBase::resolve(const QString& property) const {
  Node* widget = container()->chart();
  if (widget && !property.isEmpty())
    if (auto descriptor = ComponentService::instance().findPropertyDescriptor(
            widget->classInfo().qualifiedName(), property))
      return {widget, descriptor};

  if (DynamicProperty* own = defaultDynamicProperty()) {
    auto descriptor = make<PropertyDescriptor>();
    descriptor->setName(own->name());
    descriptor->setVariable(QStringLiteral("value"));
    descriptor->setType(QStringLiteral("string"));
    return {own, descriptor};
  }

  const auto* hosted = dynamic_cast<IHostedWidget*>(widget);
  const Ref<PropertyDescriptor> declared = hosted ? hosted->nestedAppDescriptor(property) : nullptr;
  if (!declared) return {};
  // The variable is changed on a copy, so that the descriptor which the hosted widget handed out
  // stays as it is.
  const Ref<PropertyDescriptor> descriptor = declared->clone();
  descriptor->setVariable(QStringLiteral("value"));
  return {hosted->nestedAppProperty(property), descriptor};
}

LogicBinderBase::Target LogicBinderBase::resolveOrComplain(const QString& property) const {
  Target target = resolve(property);
  if (!target.descriptor) Alert::show({QStringLiteral("Can't find property: ") + property});
  return target;
}

// A single property can show one point, so a count of 2 is refused, while 0 passes and leaves the
// answer to the definition alone.
bool LogicBinderBase::isAcceptableDataDefinition(const SarvikDataDefinition* definition, uint32_t count) {
  return count <= 1 && !defaultPropertyFor(definition).isEmpty();
}

// True means that a default property is named for this definition. Whether that name leads to a
// real property shows only in doDefaultBinding, which alerts if it does not.
bool LogicBinderBase::addDefaultBinding(SarvikTreeNode* node, SarvikDataDefinition* definition,
                                        const QString&) {
  const QString property = defaultPropertyFor(definition);
  if (!property.isEmpty()) doDefaultBinding(*definition, node, property);
  return !property.isEmpty();
}

void LogicBinderBase::doDefaultBinding(SarvikDataDefinition& definition, SarvikTreeNode* node,
                                       const QString& property) {
  const Target target = resolveOrComplain(property);
  const Ref<Object> editor = NavigationManagerAdapter::instance().editor().editorDragDropHandler();
  if (auto* handler = dynamic_cast<IEditorLineDragDropHandler*>(editor.get()); handler && target.descriptor)
    handler->defaultBindingHandler(target.object, *target.descriptor, &definition, node,
                                   dynamic_cast<Component*>(container_.get()));
}

// --- copies that wait for a definition ---

void LogicBinderBase::addDeferredProperty(SarvikDataDefinition& definition, Object& target,
                                          Name targetProperty, Object& source, Name sourceProperty,
                                          ObservableList* collection) {
  definition.addEventListener("dataDefinitionUpdated"_n,
                              {this, &LogicBinderBase::dataDefinitionUpdateEventHandler});
  // Copies whose definition is gone would wait for an event that cannot come, so they are cleared
  // out whenever a new one is added.
  std::erase_if(deferredUpdateQueue_, [](const DeferredPropertySetVO& copy) { return !copy.keyObject; });
  deferredUpdateQueue_.push_back({&definition, &target, targetProperty, &source, sourceProperty, collection});
}

// Serves one update only. The listener goes first and the due copies leave the queue before any is
// carried out, because set() may run code that calls addDeferredProperty again: it can then
// register anew, and cannot disturb the vector that is being walked.
void LogicBinderBase::dataDefinitionUpdateEventHandler(Event& event) {
  Object* definition = event.target();
  definition->removeEventListener(event.type(), {this, &LogicBinderBase::dataDefinitionUpdateEventHandler});
  const auto isDue = [definition](const DeferredPropertySetVO& copy) { return copy.keyObject == definition; };
  std::vector<DeferredPropertySetVO> due;
  std::ranges::copy_if(deferredUpdateQueue_, std::back_inserter(due), isDue);
  std::erase_if(deferredUpdateQueue_, isDue);
  for (const DeferredPropertySetVO& copy : due) {
    // Either end may have died while the copy waited. The copy is then skipped, but a collection
    // that still lives is refreshed all the same.
    if (copy.targetObject && copy.srcObject)
      copy.targetObject->set(copy.targetProperty, copy.srcObject->get(copy.srcProperty));
    if (copy.collection) copy.collection->refresh();
  }
}

}  // namespace sarvik
