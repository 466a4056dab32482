/*
 * Collects values in the wrapper's provider list and binds the dial's `dataProvider` to that list.
 * bindToData() prepares a value's names and tip, appends it and makes the binding if there is none
 * yet. unbindFromData() resolves its argument to a position or to the whole list, and calls
 * enableDisableDataProvider() with false before a provider is taken out. unbindAll() also drops
 * the binding, which a later bindToData() makes again.
 */
#include "gauges/needles/multiple_gauge_binder.h"

#include "dashboard/contracts/icomponent_container.h"
#include "gauges/needles/multiple_circular_gauge.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/value_collection.h"
#include "sheets/values/table_data_definition.h"
#include "sheets/values/table_query_value.h"

namespace sarvik {

KV_REGISTER(MultipleGaugeBinder, LogicBinderBase, "com.tolvane.sarvik.components.bindinglogic")
    .property("gauge", &MultipleGaugeBinder::gauge);

MultipleGaugeBinder::MultipleGaugeBinder(ISarvikComponentContainer& wrapper) : LogicBinderBase(wrapper) {}

MultipleCircularGauge* MultipleGaugeBinder::gauge() const {
  return container() ? dynamic_cast<MultipleCircularGauge*>(container()->chart()) : nullptr;
}

// Null without a container or when it is no component container, so callers check the result
// before using it.
Ref<ObservableList> MultipleGaugeBinder::providers() const {
  const auto* wrapper = dynamic_cast<ISarvikComponentContainer*>(container());
  return wrapper ? wrapper->sarvikDataProviders() : nullptr;
}

// Numeric and table definitions are accepted whatever the count; only the base class looks at it.
bool MultipleGaugeBinder::isAcceptableDataDefinition(const SarvikDataDefinition* definition, uint32_t count) {
  return LogicBinderBase::isAcceptableDataDefinition(definition, count) ||
         dynamic_cast<const SarvikNumericDataDefinition*>(definition) ||
         dynamic_cast<const TableDataDefinition*>(definition);
}

bool MultipleGaugeBinder::bindToData(SarvikValue& value) {
  const Ref<ObservableList> providers = this->providers();
  if (!providers) return false;
  const QString tip = dynamic_cast<TableQueryValue*>(&value)
                          ? QStringLiteral("<b>%displayName%</b><BR/><b>%formatedName%: </b><i>%value%</i>")
                          : QStringLiteral("");
  // Read before the setters below touch the names. A value still called by its node name counts as
  // unnamed: it gets the tip and has its display name emptied. A value with a name of its own gets
  // only the defaults.
  const bool isUnnamed = value.assignedDisplayName() == value.nodeName();
  if (isUnnamed) value.setAssignedDataTip(tip);
  value.setDefaultAssignedDataTip(tip);
  value.setDefaultAssignedDisplayName(QStringLiteral("%nodeName%-%formatedName%"));
  if (isUnnamed) value.setDisplayName({});
  // The value is added before the binding is made, so a new binding finds it in the list already.
  providers->addItem(&value);
  // A second value finds the descriptor of the first and only joins the list.
  if (const Ref<MultipleCircularGauge> gauge = this->gauge();
      gauge && !KVMLBindingUtils::getBindingDescriptor(gauge, "dataProvider"_n))
    KVMLBindingUtils::bindProperty(gauge, "dataProvider"_n, dynamic_cast<Object*>(container()),
                                   "sarvikDataProviders"_n);
  return false;
}

void MultipleGaugeBinder::unbindFromData(const Value& item) {
  const Ref<ObservableList> providers = this->providers();
  if (!providers || providers->length() == 0) return;
  // Stays -1 for an argument of no known kind, which the range check below then turns away.
  int position = -1;
  if (item.as<SarvikValue>()) {
    position = providers->getItemIndex(item);
    // The sole provider, given as a value, takes the way of unbindAll(), so the binding goes with
    // it.
    if (position == 0 && providers->length() == 1) return unbindAll(*providers);
  } else if (item.isObject() && item.object()->hasMember("index"_n)) {
    position = item.object()->get("index"_n).toInt();
  } else if (meansAll(item)) {
    return unbindAll(*providers);
  }
  if (position < 0 || position >= providers->length()) return;
  enableDisableDataProvider(providers->getItemAt(position).object(), false);
  providers->removeItemAt(position);
}

void MultipleGaugeBinder::unbindAll(ObservableList& providers) {
  // Walks an array taken from the list and empties the list only afterwards.
  for (const Value& provider : providers.toArray()) enableDisableDataProvider(provider.object(), false);
  providers.removeAll();
  if (const Ref<MultipleCircularGauge> gauge = this->gauge()) {
    // The binding goes first, so that it cannot put the list back over the null.
    KVMLBindingUtils::unbindProperty(gauge, "dataProvider"_n);
    gauge->setDataProvider(nullptr);
  }
}

void MultipleGaugeBinder::resetSeriesDisplayNames(const Values& values) {
  const Ref<ObservableList> providers = this->providers();
  if (!providers) return;
  for (const Value& item : providers->toArray()) {
    auto* value = item.as<SarvikValue>();
    // Without `values` the whole list is renamed; otherwise providers not among them are passed
    // over.
    if (!value || (!values.empty() && std::ranges::count(values, item.object(), &Ref<Object>::get) == 0))
      continue;
    // While the definition is being updated, the name is not read now: the deferred property names
    // `formatedFullName` as its source instead.
    if (SarvikDataDefinition* definition = value->dataDefinition();
        definition && definition->updateInProgress())
      addDeferredProperty(*definition, *value, "displayName"_n, *value, "formatedFullName"_n);
    else
      value->setDisplayName(value->formatedFullName());
  }
}

}  // namespace sarvik
