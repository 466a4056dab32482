/*
 * Puts live values into the wrapper's provider list and binds the pie's `dataProvider` to that
 * list. Binding adds the value first, then reuses the chart's single series or appends one, and
 * last renews the property binding. Unbinding takes out one entry and disables it. When nothing
 * would be left, the binding and the series go as well, so the next value starts from an empty
 * pie.
 */
#include "charts/binders/kinds/pie_chart_binder.h"

#include "charts/binders/bound_series.h"
#include "charts/series/kv_pie_series.h"
#include "charts/tables/table_query.h"
#include "dashboard/contracts/ideclares_axes.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/definitions/string_data_definition.h"
#include "runtime/objects/list_items.h"
#include "toolkit/charts/space/pie_chart_3d.h"

namespace sarvik {

KV_REGISTER(PieChartBinder, ChartBinderBase, "com.tolvane.sarvik.components.chartHelpers");

// Null unless there is exactly one series and it is a pie series; `bindToData` then appends a new
// one.
static PieSeries* onlySeriesOf(const PieChart* chart) {
  return chart && chart->series()->size() == 1 ? (*chart->series())[0].as<PieSeries>() : nullptr;
}

PieChart* PieChartBinder::chart() const {
  return dynamic_cast<PieChart*>(widget());
}

DataBinder PieChartBinder::declaration() {
  return {.makeBinder = binderOf<PieChartBinder>(),
          .acceptedDataType = DataType::RealTime,
          .replaceable = true,
          .compatibilityCheckFunction = isCompatible};
}

bool PieChartBinder::isCompatible(ISarvikComponentContainer& wrapper) {
  const Ref<ObservableList> providers = wrapper.sarvikDataProviders();
  // Up to one provider fits, whatever it is. Of more, the first decides: a collection there means
  // several series, while single values can become wedges.
  return itemCount(providers) <= 1 || !providers->getItemAt(0).as<SarvikValueCollection>();
}

// Numeric and string definitions pass whatever the count, even where the base class says no.
bool PieChartBinder::isAcceptableDataDefinition(const SarvikDataDefinition* definition, uint32_t count) {
  return ChartBinderBase::isAcceptableDataDefinition(definition, count) ||
         dynamic_cast<const SarvikNumericDataDefinition*>(definition) ||
         dynamic_cast<const SarvikStringDataDefinition*>(definition);
}

bool PieChartBinder::bindToData(SarvikValue& value) {
  // Holds the binder until the method returns, even if a call below drops the last other reference
  // to it.
  const Ref<Object> self = this;
  const Ref<PieChart> pie = chart();
  if (!pie) return false;
  const QString tip = dynamic_cast<IDeclaresAxes*>(&value)
                          ? QStringLiteral("<b>%displayName%</b><BR/><b>%formatedName%: </b><i>%value%</i>")
                          : QStringLiteral("");
  // A value with a name of its own keeps its name and its tip. The defaults below are set in
  // either case.
  if (!hasOwnName(value)) {
    value.setAssignedDataTip(tip);
    value.setDisplayName({});
  }
  value.setDefaultAssignedDataTip(tip);
  value.setDefaultAssignedDisplayName(QStringLiteral("%nodeName%"));
  addProvider(value);

  Ref<PieSeries> series = onlySeriesOf(pie);
  if (!series) {
    series =
        pie->isA(PieChart3D::staticClass()) ? Ref<PieSeries>(make<KvPieSeries3D>()) : make<KvPieSeries>();
    series->setField(QStringLiteral("value"));
    appendSeries(*pie, *series);
  }
  series->setNameField(QStringLiteral("formatedFullName"));
  series->setDisplayName(value.displayName());
  // `addProvider` may just have made the list, so the chart is bound afresh to the one that the
  // wrapper holds now.
  KVMLBindingUtils::unbindProperty(pie, "dataProvider"_n);
  KVMLBindingUtils::bindProperty(pie, "dataProvider"_n, sarvikDataProviders());
  return true;
}

void PieChartBinder::unbindFromData(const Value& item) {
  const Ref<ObservableList> providers = sarvikDataProviders();
  if (itemCount(providers) == 0 || !chart()) return;
  // A series of another chart does not count as the whole. It falls through to the search for an
  // index, finds none among the providers and changes nothing.
  if (meansAll(item) || (item.as<Series>() && chart()->series()->indexOf(item) >= 0)) return unbindAll();
  const Value position = item.as<Record>() ? item.object()->get("index"_n) : Value();
  const int index = position.isNone() ? providers->getItemIndex(item) : position.toInt();
  if (index < 0 || index >= providers->length()) return;
  // Of three values, index 1 leaves two and the series stays. The last one takes the longer way,
  // as otherwise a series without data would remain.
  if (providers->length() == 1) return unbindAll();
  enableDisableDataProvider(providers->removeItemAt(index).object(), false);
}

// Checks neither the chart nor the provider list: `unbindFromData` has made sure of both before it
// calls this.
void PieChartBinder::unbindAll() {
  TableQuery::abandonPasses(*chart());
  const Ref<PieChart> pie = chart();
  const Ref<ObservableList> providers = sarvikDataProviders();
  for (const Value& provider : providers->toArray()) enableDisableDataProvider(provider.object(), false);
  providers->removeAll();
  KVMLBindingUtils::unbindProperty(pie, "dataProvider"_n);
  pie->setSeries(make<List>());
}

// The series is named after the first wedge, so changes to the others leave its name as it is.
void PieChartBinder::resetSeriesDisplayNames(const Values& changed) {
  PieSeries* series = onlySeriesOf(chart());
  const auto* first = itemAt(sarvikDataProviders(), 0).as<SarvikValue>();
  if (series && first && isAmong(changed, first)) series->setDisplayName(first->formatedFullName());
}

}  // namespace sarvik
