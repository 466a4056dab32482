/*
 * Takes values, series or everything out of a chart, and carries changed names over to series and
 * categories. A single value leaves its collection, but the last one takes the whole series along.
 * A series is released from its source and taken from its place first; then its provider, unused
 * axes and table query follow. Removing everything is a shorter way that abandons running query
 * passes instead of finishing them. Lookups that depend on a binding or on membership are made
 * before that link is cut.
 */
#include "charts/binders/axis_renderers.h"
#include "charts/binders/bound_series.h"
#include "charts/binders/cartesian_chart_binder.h"
#include "charts/categories/category_axis.h"
#include "charts/tables/table_query.h"
#include "core/error.h"
#include "live/definitions/enum_data_definition.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "runtime/timing/time_tracer.h"
#include "sheets/values/table_query_value.h"
#include "toolkit/charts/series/column_series.h"

namespace sarvik {

namespace {

// A set goes with its last member.
void takeOut(const SeriesPlace& place) {
  // Works outwards through nested sets. If set A holds only set B and B holds only this series, B
  // is empty after the first step and is taken out of A, which is then empty and goes too. A set
  // that still has members ends the climb.
  place.replaceBy(nullptr);
  if (!place.set || place.set->series()->size() > 0) return;
  if (const auto outer = SeriesPlace::of(*place.set, *place.chart)) takeOut(*outer);
  unbindAxes(*place.set);
}

}  // namespace

void CartesianChartBinder::unbindFromData(const Value& item) {
  // Binder and chart are held for the whole call, since the steps below cut the references between
  // series, sources and providers.
  const Ref<Object> self = this, held = chart();
  if (!held) return;
  if (meansAll(item)) return unbindAll();
  // A copy, because the argument may refer to an entry of a list that is changed below.
  const Value leaving = item;
  TableQuery::finishPasses(chart());
  if (auto* value = leaving.as<SarvikValue>()) return unbindValue(*value);
  const Ref<Series> series = leaving.as<Series>();
  if (!series) throw Error(QStringLiteral("Invalid arguments"));
  // A set is resolved into its members, which leave one by one; takeOut() removes the set with the
  // last of them.
  for (const Ref<Series>& member : flattenSeries(make<List>(Arguments{series}))) unbindSeries(*member);
}

// Axes and their renderers stay.
void CartesianChartBinder::unbindAll() {
  TableQuery::abandonPasses(*chart());
  const Ref<ObservableList> providers = sarvikDataProviders();
  if (!providers) return;
  // The providers are disabled while the list is still in place; it is cleared as the last step.
  for (const Value& provider : providers->toArray()) enableDisableDataProvider(provider.object(), false);
  for (const Ref<Series>& series : flattenSeries(chart()->series())) {
    releaseSource(*series);
    unbindAxes(*series);
  }
  chart()->setSeries(make<List>());
  for (Dimension dimension : {Dimension::Vertical, Dimension::Horizontal})
    for (const Ref<AxisRenderer>& renderer : axisRenderersOf(chart(), dimension)) {
      auto* axis = dynamic_cast<CategoryAxis*>(renderer->axis());
      // Only categories that came through a binding are cleared. A category axis with a data
      // provider set directly keeps it.
      if (axis && KVMLBindingUtils::getBindingDescriptor(axis, "dataProvider"_n)) {
        KVMLBindingUtils::unbindProperty(axis, "dataProvider"_n);
        axis->setDataProvider(nullptr);
      }
      KVMLBindingUtils::unbindProperty(renderer, "axis"_n);
    }
  setSarvikDataProviders(nullptr);
}

// A value that is in no series of the chart is ignored without an error. The search ends at the
// first series or set that holds it.
void CartesianChartBinder::unbindValue(SarvikValue& value) {
  const Ref<SarvikValue> leaving = &value;
  std::vector<Ref<Series>> candidates = flattenSeries(chart()->series());
  // The flattened list has the members of the sets; the sets are added as they can have a
  // collection of their own.
  for (const Value& entry : *chart()->series())
    if (auto* set = entry.as<StackedSeries>()) candidates.emplace_back(set);
  for (const Ref<Series>& series : candidates) {
    const Ref<SarvikValueCollection> values = collectionOf(*series);
    if (!values || !values->contains(leaving)) continue;
    // A series is not left with an empty collection: of two values the first to go is removed
    // alone, the second takes the series with it.
    if (values->length() == 1) return unbindSeries(*series);
    value.setEnabled(false);
    // A value on the second category axis has two categories to give back. The flag decides which
    // one release() looks for, so the call is made once with it set and once with it cleared. Both
    // must come before removeItem(), as release() finds the axis through the collection that
    // contains the value.
    if (value.useSecondAxisDataProvider()) CategoryLists::release(*chart(), value);
    value.setUseSecondAxisDataProvider(false);
    CategoryLists::release(*chart(), value);
    values->removeItem(leaving);
    return;
  }
}

void CartesianChartBinder::requireProvider(const Object* source) const {
  const Ref<ObservableList> providers = sarvikDataProviders();
  // A missing list counts as a list without the source, so both cases throw.
  if (!providers || std::ranges::count(providers->toArray(), source, &Value::object) == 0)
    throw Error(QStringLiteral("Data provider not found"));
}

void CartesianChartBinder::removeProvider(Object& source) {
  const Ref<ObservableList> providers = sarvikDataProviders();
  if (providers) providers->removeItem(&source);
  // An empty list is not kept. Other methods here take null to mean that nothing is bound.
  if (itemCount(providers) == 0) setSarvikDataProviders(nullptr);
}

void CartesianChartBinder::unbindSeries(Series& series) {
  const Ref<Object> source = sourceOf(series);
  const std::optional<SeriesPlace> place = SeriesPlace::of(series, *chart());
  // Both checks come before the first change, so an error leaves the series bound and in its
  // place.
  if (source) requireProvider(source);
  if (!place) throw Error(QStringLiteral("Series not found"));

  // Read before the release, after which the series has neither a history nor values to tell its
  // axes and its query by.
  const Ref<SarvikValue> shown = boundHistoryOf(series) ? boundHistoryOf(series) : firstValueOf(series);
  releaseSource(series);
  // The series must be out of the chart before its axes are considered, or it would itself still
  // count as one that uses them.
  takeOut(*place);
  // A series without a source is still taken out, but there is no provider, axis or query to clean
  // up after it.
  if (!source) return TimeTracer::instance().trace0(QStringLiteral("Descriptor not found"));
  removeProvider(*source);
  if (auto* placed = dynamic_cast<CartesianSeries*>(&series); placed && shown) removeAxesOf(*placed, *shown);
  if (auto* row = dynamic_cast<TableQueryValue*>(shown.get()); row && row->tableQuery()) {
    detachQuery(*row->tableQuery());
    row->setTableQuery(nullptr);
  }
  if (source->isA(SarvikValueCollection::staticClass())) organizeNonValueAxisRenderers(Dimension::Horizontal);
  enableDisableDataProvider(source, false);
}

// The value axis of a point that has neither a unit nor states stays.
void CartesianChartBinder::removeAxesOf(CartesianSeries& series, const SarvikValue& shown) {
  const SarvikDataDefinition* definition = shown.dataDefinition();
  // The key axis is given up for any value. The value axis follows for one that declares its axes,
  // has enumerated states or has a unit.
  checkRemoveAxis(series, series.keyDimension());
  if (dynamic_cast<const IDeclaresAxes*>(&shown) ||
      dynamic_cast<const SarvikEnumDataDefinition*>(definition) ||
      (definition && !definition->unitDescription().isEmpty()))
    checkRemoveAxis(series, series.valueDimension());
  KVMLBindingUtils::unbindProperty(&series, axisProperty(Dimension::Radius));
}

void CartesianChartBinder::detachQuery(TableQueryFields& query) {
  const Ref<Object> leaving = &query;
  // The bindings go first, so that they cannot write the table back after it is set to null.
  KVMLBindingUtils::unbindProperty(leaving, "sarvikComponentContainer"_n);
  KVMLBindingUtils::unbindProperty(leaving, "table"_n);
  query.setTable(nullptr);
  if (wrapper() && wrapper()->sarvikQueries()) wrapper()->sarvikQueries()->removeItem(leaving);
}

// --- names ---

void CartesianChartBinder::renameCategories(const SarvikValueCollection& values, const Values& changed) {
  const Ref<CategoryAxis> axis = findCategoryAxisNoneValue(*chart());
  const Ref<ObservableList> categories = axis ? axis->categories() : nullptr;
  // Without a category field there is no key by which a value could be matched to its category.
  if (!categories || axis->categoryField().isEmpty()) return;
  const Name field = axis->categoryField();
  for (const Ref<SarvikValue>& value : valuesIn(&values)) {
    if (!isAmong(changed, value)) continue;
    // The category is matched by the text of the axis's own category field in the value. A value
    // with no such category is passed over.
    const Ref<ChartCategoryVO> category =
        entryWithKey(*categories, field, textOf(value, field)).as<ChartCategoryVO>();
    if (!category) continue;
    copyName(*value, "displayName"_n, *category, categories);
    category->setTooltip(value->path());
  }
}

void CartesianChartBinder::updateSeriesDisplayNames(const Values& changed) {
  for (const Ref<Series>& series : flattenSeries(this->series())) {
    if (SarvikValueSeries* history = boundHistoryOf(*series); history && isAmong(changed, history))
      copyName(*history, "displayName"_n, *series);
    if (const Ref<SarvikValueCollection> values = collectionOf(*series)) renameCategories(*values, changed);
  }
}

void CartesianChartBinder::resetSeriesDisplayNames(const Values& changed) {
  for (const Ref<Series>& series : flattenSeries(this->series())) {
    if (const Ref<SarvikValueSeries> history = boundHistoryOf(*series);
        history && isAmong(changed, history)) {
      // The history gets its full name back first and the series then gets the same text. An
      // update, by contrast, leaves the history alone and copies its present display name.
      copyName(*history, "formatedFullName"_n, *history);
      copyName(*history, "formatedFullName"_n, *series);
    }
    const Ref<SarvikValueCollection> values = collectionOf(*series);
    SarvikValue* first = firstValueOf(*series);
    // Box series, and series in charts that are no CartesianChart, are named after their first
    // value, so they are reset when that value is among the changed ones.
    const bool drawsBoxes =
        series->isA(BoxSeries::staticClass()) || !chart()->isA(CartesianChart::staticClass());
    if (first && drawsBoxes && isAmong(changed, first)) copyName(*first, "formatedName"_n, *series);
    if (values) renameCategories(*values, changed);
  }
}

}  // namespace sarvik
