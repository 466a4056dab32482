/*
 * Links series to the data and axes they show, with bindings as the only record of these links.
 * What a series shows is found by asking for the source of its "dataProvider" binding, and
 * changing it means unbinding first and binding again. Series may sit in the chart's list or
 * inside stacked sets, and SeriesPlace remembers which, so that callers can replace or remove one
 * without knowing the nesting. Lists of series are copied and set anew rather than edited.
 */
#include "charts/binders/bound_series.h"

#include "kvml/bindings/kvml_binding_utils.h"
#include "toolkit/charts/axes/axis.h"
#include "toolkit/charts/series/plot_series.h"

namespace sarvik {

// --- data ---

Object* sourceOf(const Series& series) {
  // A series whose data was set directly has no binding and therefore no source.
  const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(&series, "dataProvider"_n);
  return binding ? binding->source() : nullptr;
}

SarvikValueCollection* collectionOf(const Series& series) {
  return dynamic_cast<SarvikValueCollection*>(sourceOf(series));
}

SarvikValueSeries* boundHistoryOf(const Series& series) {
  return dynamic_cast<SarvikValueSeries*>(sourceOf(series));
}

SarvikValue* firstValueOf(const Series& series) {
  const SarvikValueCollection* values = collectionOf(series);
  // Null also when the first entry is of another class; later entries are not tried.
  return values && values->length() > 0 ? values->getItemAt(0).as<SarvikValue>() : nullptr;
}

void showSource(Series& series, Object& source) {
  KVMLBindingUtils::unbindProperty(&series, "dataProvider"_n);
  // A history is shown through its "series" member, any other source as a whole, for which the
  // name stays empty.
  const Name member = dynamic_cast<SarvikValueSeries*>(&source) ? "series"_n : Name();
  KVMLBindingUtils::bindProperty(&series, "dataProvider"_n, &source, member);
}

void releaseSource(Series& series) {
  KVMLBindingUtils::unbindProperty(&series, "dataProvider"_n);
  // Clearing comes after unbinding, so the binding is gone when the data is emptied and the old
  // rows do not stay behind.
  series.setDataProvider(nullptr);
}

Series* findSeries(const List* list, const Object* source) {
  // Series without a binding have a null source too, so a null argument would otherwise match the
  // first of them.
  if (source)
    for (const Ref<Series>& series : flattenSeries(list))
      if (sourceOf(*series) == source) return series;
  return nullptr;
}

template <class T>
static std::vector<Ref<T>> entriesOfClass(const ObservableList* list) {
  std::vector<Ref<T>> entries;
  // A null list gives no entries, and entries of other classes are skipped.
  for (int i = 0; list && i < list->length(); ++i)
    if (T* entry = list->getItemAt(i).as<T>()) entries.emplace_back(entry);
  return entries;
}

std::vector<Ref<SarvikValue>> valuesIn(const ObservableList* list) {
  return entriesOfClass<SarvikValue>(list);
}

std::vector<Ref<SarvikValueCollection>> collectionsIn(const ObservableList* providers) {
  return entriesOfClass<SarvikValueCollection>(providers);
}

void removeEntries(ObservableList& list, const std::function<bool(const Value&)>& leaves) {
  constexpr size_t few = 8;
  std::vector<Value> staying, leaving;
  // Sorted into two groups first, as removing entries during the walk would shift the list under
  // it.
  for (const Value& entry : *list.source()) (leaves(entry) ? leaving : staying).push_back(entry);
  // Up to eight entries are removed singly, and those that stay are not touched. With nine or more
  // the list is refilled in one go, its notices held until it is complete.
  if (leaving.size() <= few) {
    for (const Value& entry : leaving) list.removeItem(entry);
    return;
  }
  list.holdNotices();
  list.removeAll();
  list.addAll(staying);
  list.releaseNotices();
}

// --- places ---

std::optional<SeriesPlace> SeriesPlace::of(const Series& series, ChartBase& chart) {
  // Null stands for the chart's own list, which is searched first; sets found on the way are
  // queued behind it. In a chart with A and a set of B and C, A is at index 0 without a set and C
  // at index 1 of that set.
  std::vector<Ref<StackedSeries>> sets{nullptr};
  for (size_t next = 0; next < sets.size(); ++next) {
    const List& list = sets[next] ? *sets[next]->series() : *chart.series();
    for (size_t i = 0; i < list.size(); ++i) {
      if (list[i].object() == &series) return SeriesPlace{&chart, sets[next], i};
      auto* set = list[i].as<StackedSeries>();
      // The queue grows while it is walked, hence the index in the outer loop. A set is queued
      // once, so even sets that contain each other come to an end.
      if (set && std::count(sets.begin(), sets.end(), set) == 0) sets.emplace_back(set);
    }
  }
  return {};
}

std::vector<Value> SeriesPlace::entries() const {
  return (set ? set->series() : chart->series())->items();
}

void SeriesPlace::setEntries(std::vector<Value> entries) const {
  if (set)
    set->setSeries(make<List>(std::move(entries)));
  else
    chart->setSeries(make<List>(std::move(entries)));
}

void SeriesPlace::replaceBy(Series* other) const {
  std::vector<Value> entries = this->entries();
  // The index dates from the search. A place should be used before its list changes: an index past
  // the end is ignored, but one that now holds another series would replace that one.
  if (index >= entries.size()) return;
  if (other)
    entries[index] = other;
  else
    entries.erase(entries.begin() + ptrdiff_t(index));
  setEntries(std::move(entries));
}

void appendSeries(ChartBase& chart, Series& series) {
  // Works on a copy, so the list that the chart held until now stays as it was.
  const auto list = make<List>(chart.series()->items());
  list->add(&series);
  chart.setSeries(list);
}

std::vector<Ref<CartesianSeries>> cartesianSeriesOf(const ChartBase& chart) {
  std::vector<Ref<CartesianSeries>> found;
  // Series inside stacked sets are included, as the list is flattened first.
  for (const Ref<Series>& series : flattenSeries(chart.series()))
    if (auto* placed = dynamic_cast<CartesianSeries*>(series.get())) found.emplace_back(placed);
  return found;
}

// --- axes ---

Name axisProperty(Dimension dimension) {
  if (dimension == Dimension::Radius) return "radiusAxis"_n;
  return dimension == Dimension::Vertical ? "verticalAxis"_n : "horizontalAxis"_n;
}

Axis* heldAxis(const CartesianSeries& series, Dimension dimension) {
  if (dimension != Dimension::Radius)
    return dimension == Dimension::Vertical ? series.verticalAxis() : series.horizontalAxis();
  // Only bubbles have a radius axis; other series give null for it.
  const auto* bubbles = dynamic_cast<const BubbleSeries*>(&series);
  return bubbles ? bubbles->radiusAxis() : nullptr;
}

Axis* shownAxis(const AxisChart& chart, const CartesianSeries& series, Dimension dimension) {
  // An axis of the series itself goes before the one of the chart.
  if (Axis* own = heldAxis(series, dimension)) return own;
  return dimension == Dimension::Vertical ? chart.verticalAxis() : chart.horizontalAxis();
}

void shareAxis(CartesianSeries& series, Dimension dimension, Axis& axis) {
  // The old binding goes first, so that the property does not follow two axes.
  KVMLBindingUtils::unbindProperty(&series, axisProperty(dimension));
  KVMLBindingUtils::bindProperty(&series, axisProperty(dimension), &axis);
}

void unbindAxes(Series& series) {
  for (Dimension dimension : {Dimension::Horizontal, Dimension::Vertical})
    KVMLBindingUtils::unbindProperty(&series, axisProperty(dimension));
}

}  // namespace sarvik
