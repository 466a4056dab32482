// The property processor's rules about the data that a wrapper feeds to its widget.

#include "canvas/wrapper/component_container.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "inspector/facade/property_inspector_manager.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "inspector/processor/property_rules.h"
#include "live/values/value_series.h"

namespace sarvik {

namespace {

// Null when the edit concerns something outside such a wrapper; the rules below check for that.
SarvikComponentContainer* wrapperOfEdit(const Edit& edit) {
  return dynamic_cast<SarvikComponentContainer*>(edit.container());
}

// False when the widget cannot show that point; the value is then back as it was.
bool redefine(SarvikComponentContainer& wrapper, SarvikValue& value,
              const Ref<SarvikDataDefinition>& definition) {
  // Keeps the old definition alive while the value refers to the new one, for the way back.
  const Ref<SarvikDataDefinition> old = value.dataDefinition();
  // Which property or series a value feeds can depend on its definition, so the value leaves the
  // widget under the old one and is bound afresh under the new.
  wrapper.removeDataSeries(&value);
  value.setDataDefinition(definition);
  if (wrapper.addSarvikValueBinding(&value)) return true;
  value.setDataDefinition(old);
  wrapper.addSarvikValueBinding(&value);
  return false;
}

// Without a wrapper, or when the new value is not a definition, nothing is redefined here, but a
// series is still reloaded.
void commitDefinition(SarvikValue& value, const Edit& edit) {
  SarvikComponentContainer* wrapper = wrapperOfEdit(edit);
  auto* definition = edit.value.as<SarvikDataDefinition>();
  const bool isRefused = wrapper && definition && !redefine(*wrapper, value, definition);
  // Comes before the refusal, because throwing ends the method and a refused series has also been
  // taken out and bound again.
  if (dynamic_cast<SarvikValueSeries*>(&value)) value.reloadSeries();
  if (isRefused) throw Refusal{QStringLiteral("The widget cannot show '%1'").arg(definition->name())};
}

void deleteFromWidget(Object& item, const Edit& edit) {
  if (SarvikComponentContainer* wrapper = wrapperOfEdit(edit)) wrapper->removeDataSeries(&item);
  PropertyInspectorAdapter::instance().reselectObject();
}

void removeUnusedAxes(Object&, const Edit& edit) {
  SarvikComponentContainer* wrapper = wrapperOfEdit(edit);
  // A wrapper may have no binder; the selection is renewed even so.
  if (ILogicBinder* binder = wrapper ? wrapper->binder() : nullptr) binder->removeUnusedAxes();
  PropertyInspectorAdapter::instance().reselectObject();
}

// A point list's binder reads the record.
void deleteProviderAt(const Edit& edit, const Ref<Record>& place) {
  if (SarvikComponentContainer* wrapper = wrapperOfEdit(edit)) wrapper->removeDataSeries(place);
  // Has to follow the removal: the inspector gets its initial data again, since the deletion rules
  // go by positions, which a removal can shift.
  IPropertyInspector& inspector = PropertyInspectorManager::propertyInspector();
  inspector.setData(inspector.initialData());
}

const bool dataRules[] = {
    commitRule<SarvikValue>(CommitStep::ValueDefinition, {"dataDefinition"}, commitDefinition),
    commitRule<Object>(CommitStep::DeleteSeries, {"deleteSeries"}, deleteFromWidget),
    commitRule<Object>(CommitStep::DeleteTableSeries, {"deleteTableSeries"}, deleteFromWidget),
    commitRule<Object>(CommitStep::DeleteValue, {"deleteSarvikValue"}, deleteFromWidget),
    commitRule<Object>(CommitStep::RemoveUnusedAxes, {"removeUnusedAxes"}, removeUnusedAxes),
    commitRule<Object>(
        CommitStep::DeleteGridProvider, startingWith("deleteGridDataProvider_"),
        [](Object&, const Edit& edit) {
          // Two numbers are needed, as a grid has several collections: slots holding 0 and 3 give
          // a record with collection 0 and index 3.
          deleteProviderAt(edit, Record::of({{"collection", edit.slot(1)}, {"index", edit.slot(2)}}));
        }),
    commitRule<Object>(CommitStep::DeleteCollectionProvider,
                       startingWith("deleteSarvikValueCollectionDataProvider_"),
                       [](Object&, const Edit& edit) {
                         // There is just one collection here, so slot 1 holds the index, where the
                         // grid's rule has its collection.
                         deleteProviderAt(edit, Record::of({{"index", edit.slot(1)}}));
                       })};

}  // namespace

}  // namespace sarvik
