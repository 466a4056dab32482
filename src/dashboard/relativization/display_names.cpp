#include "dashboard/relativization/display_names.h"

#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "dashboard/walks/tree_walk.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/live_classes.h"

namespace sarvik::RelativizationHelper {

namespace {

bool isRelative(Object& value) {
  return value.call("isRelative"_n).toBoolean();
}

// The values among a widget's data, those in collections too, that pass the test.
std::vector<Ref<Object>> valuesOf(const Object& providers, const ValueTest& test) {
  std::vector<Ref<Object>> values;
  const auto add = [&](const Value& item) {
    const Ref<Object> value = live::value.in(item);
    if (value && !value->get("queryId"_n).toBoolean() && test(*value)) values.push_back(value);
  };
  for (int i = 0; i < itemCount(&providers); ++i) {
    const Value provider = itemAt(&providers, i);
    add(provider);
    if (const Object* collection = live::collection.in(provider))
      for (int j = 0; j < itemCount(collection); ++j) add(itemAt(collection, j));
  }
  return values;
}

template <class Show>
void showInWidgets(Container* container, const ValueTest& test, const Show& show) {
  for (auto* widget : traverseAllChildren<ISarvikComponentContainer>(container))
    if (const Ref<ObservableList> providers = widget->sarvikDataProviders())
      show(valuesOf(*providers, test), widget->binder());
}

}  // namespace

void resetDisplayNames(Container* container, const ValueTest& test) {
  showInWidgets(container, test, [](const ILogicBinder::Values& values, ILogicBinder* binder) {
    for (const auto& value : values) value->set("displayName"_n, nullptr);
    if (binder) binder->resetSeriesDisplayNames(values);
  });
}

void resetDisplayNames(Container* container, const QString& ord) {
  resetDisplayNames(container, [ord](Object& value) {
    const Value place = value.get("absoluteNodeOrd"_n);
    return !place.isNone() && place.toText().contains(ord);
  });
}

void resetDisplayNamesOnFindReplace(Container* container,
                                    const std::vector<Ref<Object>>& changedDefinitions) {
  resetDisplayNames(container, [&](Object& value) {
    const Value definition = value.get("dataDefinition"_n);
    return std::ranges::any_of(changedDefinitions,
                               [&](const auto& changed) { return changed == definition.object(); });
  });
}

void relativizeOnLoad(Container* container) {
  resetDisplayNames(container, isRelative);
}

void updateDisplayNames(Container* container, const ValueTest& test) {
  showInWidgets(container, test, [](const ILogicBinder::Values& values, ILogicBinder* binder) {
    if (binder) binder->updateSeriesDisplayNames(values);
  });
}

void updateDisplayNamesOnLoad(Container* container) {
  updateDisplayNames(container, isRelative);
}

}  // namespace sarvik::RelativizationHelper
