/*
 * Gives the binders of charts their common ground: the widget's series, the axis kinds on offer
 * and the wrapper's provider list. Chart and wrapper are looked up on each call and not stored, so
 * without a chart there are no series, and without a wrapper the provider calls yield null or do
 * nothing.
 */
#include "charts/binders/chart_binder_base.h"

#include "live/values/value.h"
#include "toolkit/charts/base/chart_base.h"

namespace sarvik {

KV_REGISTER(ChartBinderBase, LogicBinderBase, "com.tolvane.sarvik.components.chartHelpers");

Ref<List> ChartBinderBase::series() {
  const auto* chart = dynamic_cast<ChartBase*>(widget());
  return chart ? chart->series() : nullptr;
}

Ref<List> ChartBinderBase::availableChartXAxis() const {
  return axisKinds({CATEGORY_AXIS_NAME, LINEAR_AXIS_NAME, DATETIME_AXIS_NAME});
}

Ref<List> ChartBinderBase::axisKinds(std::initializer_list<QLatin1String> kinds) {
  auto list = make<List>();
  for (const QString kind : kinds) list->add(Record::of({{"label"_n, kind}}));
  return list;
}

Ref<ObservableList> ChartBinderBase::sarvikDataProviders() const {
  return wrapper() ? wrapper()->sarvikDataProviders() : nullptr;
}

void ChartBinderBase::setSarvikDataProviders(const Ref<ObservableList>& providers) {
  if (wrapper()) wrapper()->setSarvikDataProviders(providers);
}

// The list is made with the first provider and handed to the wrapper. Later ones join that same
// list, so whoever is bound to it need not be bound again.
void ChartBinderBase::addProvider(Object& provider) {
  if (const Ref<ObservableList> providers = sarvikDataProviders())
    providers->addItem(&provider);
  else
    setSarvikDataProviders(make<ObservableList>(Arguments{&provider}));
}

bool ChartBinderBase::isAmong(const Values& changed, const Object* value) {
  return changed.empty() || std::count(changed.begin(), changed.end(), value) > 0;
}

// A user who types exactly the node's name counts as having given none.
bool ChartBinderBase::hasOwnName(const SarvikValue& value) {
  return value.assignedDisplayName() != value.nodeName();
}

void ChartBinderBase::copyName(SarvikValue& value, Name member, Object& target,
                               ObservableList* listOfTarget) {
  target.set("displayName"_n, value.get(member));
  if (SarvikDataDefinition* definition = value.dataDefinition(); definition && definition->updateInProgress())
    addDeferredProperty(*definition, target, "displayName"_n, value, member, listOfTarget);
}

}  // namespace sarvik
