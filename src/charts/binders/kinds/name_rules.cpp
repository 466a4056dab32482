/*
 * Hooks the naming of series and values into the property inspector through commit rules and one
 * read rule. A commit handler answers `GoOn` when the edit is not its concern and `End` once it
 * has dealt with it. Names of cartesian series pass through the bound data first, and the series
 * shows what comes back. A value's name moves on to its category and to the values that share that
 * category in the wrapper's other collections. The read rule gives the inspector the name as it
 * was assigned, not as it is shown.
 */
#include "charts/binders/bound_series.h"
#include "charts/binders/category_lists.h"
#include "charts/categories/category_axis.h"
#include "dashboard/contracts/icomponent_container.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "inspector/processor/property_rules.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "toolkit/charts/radar/radar_chart.h"

// A name that a user gives to a series or a value goes to all that bears it: the data, the series, the
// category.
namespace sarvik {

namespace {

RadarChart* radarOf(const Edit& edit) {
  return dynamic_cast<RadarChart*>(edit.widget());
}

// A radar is an `AxisChart` as well, so the cast alone would let it through.
AxisChart* cartesianChartOf(const Edit& edit) {
  return radarOf(edit) ? nullptr : dynamic_cast<AxisChart*>(edit.widget());
}

// The assigned name may be a template such as "%nodeName%", so what goes on to the series is the
// display name read back from the source, not the text typed.
template <class Source>
QString nameSource(Source& source, const QString& name) {
  source.setAssignedDisplayName(name);
  return source.displayName();
}

Then nameSeries(Series& series, const Edit& edit) {
  if (!cartesianChartOf(edit)) return Then::GoOn;
  QString name = fromValue<QString>(edit.value);
  if (SarvikValueSeries* history = boundHistoryOf(series)) name = nameSource(*history, name);
  if (SarvikValueCollection* values = collectionOf(series)) name = nameSource(*values, name);
  series.setDisplayName(name);
  PropertyInspectorAdapter::instance().updatePropertyInspector(series);
  return Then::End;
}

// `find` picks the entry of a list that stands where the value does.
void nameCategory(SarvikValue& value, const Edit& edit, const Ref<ObservableList>& categories,
                  const std::function<Value(const ObservableList&)>& find) {
  // The value must have its new name by now, as the category takes the name that the value shows.
  if (auto* category = categories ? find(*categories).as<ChartCategoryVO>() : nullptr) {
    category->setDisplayName(value.displayName());
    categories->refresh();
  }
  // Fellows get the typed text and not the shown name, so that a template is filled in for each
  // from its own data. At most one value per collection is renamed, the one that `find` picks.
  for (const Ref<SarvikValueCollection>& values : collectionsIn(edit.container()->sarvikDataProviders()))
    if (auto* fellow = find(*values).as<SarvikValue>())
      fellow->setAssignedDisplayName(fromValue<QString>(edit.value));
}

// The position in the first collection that holds the value, or -1 when none does. Position 2 then
// stands for the third category and for the third value of the other collections.
int indexInItsCollection(SarvikValue& value, const Edit& edit) {
  for (const Ref<SarvikValueCollection>& values : collectionsIn(edit.container()->sarvikDataProviders()))
    if (const int index = values->getItemIndex(&value); index >= 0) return index;
  return -1;
}

// On a radar whose categories have no keys, values stand on the spokes in their order.
Then nameValue(SarvikValue& value, const Edit& edit) {
  const Ref<AxisChart> chart = dynamic_cast<AxisChart*>(edit.widget());
  if (!chart) return Then::GoOn;
  value.setAssignedDisplayName(fromValue<QString>(edit.value));
  const Ref<CategoryAxis> axis = findCategoryAxisNoneValue(*chart);
  // Without a category axis, the chart's own data provider serves as the list of categories.
  const Ref<ObservableList> categories =
      axis ? axis->categories() : chart->dataProvider().as<ObservableList>();
  // A radar whose axis goes by "categoryID" is matched by key below, like a flat chart. A flat
  // chart with no category axis, or with one that has no field, gets no further than the value's
  // own name.
  if (radarOf(edit) && (!axis || axis->categoryField() != u"categoryID")) {
    const int index = indexInItsCollection(value, edit);
    nameCategory(value, edit, categories,
                 [index](const ObservableList& list) { return itemAt(&list, index); });
  } else if (axis && !axis->categoryField().isEmpty()) {
    const Name field = axis->categoryField();
    nameCategory(value, edit, categories, [field, key = textOf(&value, field)](const ObservableList& list) {
      return entryWithKey(list, field, key);
    });
  }
  PropertyInspectorAdapter::instance().updatePropertyInspector(value);
  return Then::End;
}

// A series has no `assignedDisplayName`: left to the default step, that name would be lost in a style.
void nameOtherSeries(Series& series, const Edit& edit) {
  const QString name = fromValue<QString>(edit.value);
  const Ref<SarvikValueCollection> values = series.dataProvider().as<SarvikValueCollection>();
  // On a radar the values carry the series' name too, so it is written to the collection and to
  // its values. Elsewhere the series alone is renamed.
  if (radarOf(edit) && values) {
    values->setDisplayName(name);
    for (const Ref<SarvikValue>& value : valuesIn(values)) value->set("seriesName"_n, name);
  }
  series.setDisplayName(name);
  PropertyInspectorAdapter::instance().updatePropertyInspector(series);
}

// An empty optional means that the rule has no answer. A history's assigned name is returned even
// if it is empty, while for a collection the name of the series steps in.
std::optional<Value> nameTemplateOf(const Series& series, const Edit& edit) {
  if (!cartesianChartOf(edit)) return {};
  if (const SarvikValueSeries* history = boundHistoryOf(series)) return history->assignedDisplayName();
  const SarvikValueCollection* values = collectionOf(series);
  if (!values) return {};
  return values->assignedDisplayName().isEmpty() ? series.displayName() : values->assignedDisplayName();
}

// Initialising the array makes the calls that register the rules, so they are in place without
// anyone calling into this code.
const bool nameRules[] = {
    commitRule<Series>(CommitStep::CartesianSeriesName, {"displayName", "assignedDisplayName"}, nameSeries),
    commitRule<SarvikValue>(CommitStep::CartesianValueName, {"assignedDisplayName"}, nameValue),
    commitRule<Series>(CommitStep::RadarSeriesName, {"displayName", "assignedDisplayName"}, nameOtherSeries),
    readRule<Series>(ReadStep::CartesianSeriesName, {"displayName"}, nameTemplateOf)};

}  // namespace

}  // namespace sarvik
