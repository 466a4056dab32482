/*
 * Finds the values shown by the widgets below a container and either clears their display names or
 * has the widgets take up the present ones. The public functions differ in their test and in what
 * they do with the matches; showInWidgets() does the walk for them all and hands over the values
 * of one widget at a time, with its binder. A widget without data providers or without a match is
 * passed over.
 */
#include "dashboard/relativization/display_names.h"

#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "dashboard/walks/tree_walk.h"
#include "live/values/value_collection.h"
#include "runtime/objects/list_items.h"

namespace sarvik::RelativizationHelper {

namespace {

// The values among a widget's data, those in collections too, that pass the test.
std::vector<Ref<Object>> valuesOf(const Object& providers, const ValueTest& test) {
  std::vector<Ref<Object>> values;
  const auto add = [&](const Value& item) {
    auto* value = item.as<SarvikValue>();
    if (value && value->queryId().isEmpty() && test(*value)) values.push_back(value);
  };
  for (int i = 0; i < itemCount(&providers); ++i) {
    const Value provider = itemAt(&providers, i);
    add(provider);
    // A collection is offered to the test itself and then opened one level deep; a collection
    // inside it is not opened in turn.
    if (const Object* collection = provider.as<SarvikValueCollection>())
      for (int j = 0; j < itemCount(collection); ++j) add(itemAt(collection, j));
  }
  return values;
}

template <class Show>
void showInWidgets(Container* container, const ValueTest& test, const Show& show) {
  for (auto* widget : traverseAllChildren<ISarvikComponentContainer>(container))
    if (const Ref<ObservableList> providers = widget->sarvikDataProviders())
      if (const auto values = valuesOf(*providers, test); !values.empty())  // none would mean all to a binder
        show(values, widget->binder());
}

}  // namespace

void resetDisplayNames(Container* container, const ValueTest& test) {
  showInWidgets(container, test, [](const ILogicBinder::Values& values, ILogicBinder* binder) {
    // The names are cleared before the binder is told, so that it finds the values already without
    // them. Values are cleared even when the widget has no binder.
    for (const auto& value : values) static_cast<SarvikValue&>(*value).setDisplayName({});
    if (binder) binder->resetSeriesDisplayNames(values);
  });
}

void resetDisplayNames(Container* container, const QString& ord) {
  resetDisplayNames(container, [ord](const SarvikValue& value) {
    // The text may stand anywhere in the absolute ord: "/a/b" matches "/x/a/b/c" and also "/a/bc".
    // Values without an absolute ord are passed over.
    return !value.absoluteNodeOrd().isNull() && value.absoluteNodeOrd().contains(ord);
  });
}

void resetDisplayNamesOnFindReplace(Container* container,
                                    const std::vector<Ref<Object>>& changedDefinitions) {
  resetDisplayNames(container, [&](const SarvikValue& value) {
    const Object* definition = value.dataDefinition();
    // Definitions are compared by identity, so one with equal content that is another object does
    // not count.
    return std::ranges::any_of(changedDefinitions,
                               [&](const auto& changed) { return changed == definition; });
  });
}

void relativizeOnLoad(Container* container) {
  resetDisplayNames(container, &SarvikValue::isRelative);
}

void updateDisplayNames(Container* container, const ValueTest& test) {
  // The values themselves are not changed here, and a widget without a binder has nothing to do.
  showInWidgets(container, test, [](const ILogicBinder::Values& values, ILogicBinder* binder) {
    if (binder) binder->updateSeriesDisplayNames(values);
  });
}

void updateDisplayNamesOnLoad(Container* container) {
  updateDisplayNames(container, &SarvikValue::isRelative);
}

}  // namespace sarvik::RelativizationHelper
