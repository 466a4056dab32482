/*
 * Works out where a series or a category should stand and writes whole lists back. Series moves go
 * by a SeriesPlace, which holds a chart, a set that may be null, and an index; relocate does the
 * writing and drops a set that it has emptied. detectSeriesDrop only decides: MoveObject
 * corresponds to moveSeriesOnto, CreateGroup to groupSeries. Category moves are repeated by index
 * on the value collections found through the chart's container, so that values stay beside their
 * categories.
 */
#include "dialogs/series/series_order.h"

#include "charts/binders/category_lists.h"
#include "charts/categories/category_axis.h"
#include "charts/series/kv_path_series.h"
#include "charts/series/kv_sets.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/walks/parent_search.h"
#include "dashboard/walks/tree_nodes.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "runtime/objects/property_commit.h"
#include "toolkit/charts/pie/pie_chart.h"
#include "toolkit/charts/series/column_series.h"

namespace sarvik {

namespace {

constexpr Dimension bothDimensions[] = {Dimension::Horizontal, Dimension::Vertical};

void dissolveIfEmpty(ChartBase& chart, const Ref<StackedSeries>& set) {
  if (!set || set->series()->size() > 0) return;
  if (const auto place = SeriesPlace::of(*set, chart)) place->replaceBy(nullptr);
  unbindAxes(*set);
}

// The index in `to` is where the series ends up, because it is taken out before it is put in: in
// [A, B, C], moving A to 1 gives [B, A, C].
void relocate(const SeriesPlace& from, const SeriesPlace& to) {
  std::vector<Value> entries = from.entries();
  const Value moved = entries[from.index];
  entries.erase(entries.begin() + ptrdiff_t(from.index));
  // Between two lists, the source is written without the series and the work goes on with the
  // target's entries. Within one list nothing is written until the end, so the chart never sees it
  // without the series.
  if (from.set != to.set) from.setEntries(std::exchange(entries, to.entries()));
  // An index past the end means the end; it is compared with the size after the removal.
  entries.insert(entries.begin() + ptrdiff_t(std::min(to.index, entries.size())), moved);
  to.setEntries(std::move(entries));
  dissolveIfEmpty(*from.chart, from.set);
}

bool isSet(const Series& series) {
  return dynamic_cast<const StackedSeries*>(&series);
}

template <class... Kind>
bool areOfOneKind(const Series& a, const Series& b) {
  return ((dynamic_cast<const Kind*>(&a) && dynamic_cast<const Kind*>(&b)) || ...);
}

// Its own, else its set's, else its chart's.
Axis* axisInUse(ChartBase& chart, const Series& series, Dimension dimension) {
  const auto* axes = dynamic_cast<AxisChart*>(&chart);
  const auto* placed = dynamic_cast<const CartesianSeries*>(&series);
  if (!axes || !placed) return nullptr;
  const auto place = SeriesPlace::of(series, chart);
  const bool inherits = place && place->set && !heldAxis(*placed, dimension);
  return shownAxis(*axes, inherits ? *place->set : *placed, dimension);
}

// Where there are no axes both sides are null, so two such series count as having the same ones.
bool haveSameAxes(ChartBase& chart, const Series& a, const Series& b) {
  return std::ranges::all_of(bothDimensions, [&](Dimension dimension) {
    return axisInUse(chart, a, dimension) == axisInUse(chart, b, dimension);
  });
}

Ref<StackedSeries> createGroupSet(const Series& series) {
  if (dynamic_cast<const ColumnSeries*>(&series)) return make<KvColumnSet>();
  if (dynamic_cast<const BarSeries*>(&series)) return make<KvBarSet>();
  if (!dynamic_cast<const KvAreaSeries*>(&series)) return nullptr;
  const auto areas = make<KvAreaSet>();
  areas->setType(StackType::Stacked);
  return areas;
}

std::vector<Ref<SarvikValueCollection>> collectionsOf(ChartBase& chart) {
  const auto* wrapper = findParentOfType<ISarvikComponentContainer>(&chart);
  return collectionsIn(wrapper ? wrapper->sarvikDataProviders() : nullptr);
}

// A collection may be shorter than the category list; it is left as it is when it has nothing at
// that index.
void moveItem(ObservableList& list, int from, int to) {
  if (from >= list.length()) return;
  const Value item = list.removeItemAt(from);
  list.addItemAt(item, std::min(to, list.length()));
}

// A series need not have a value at every category: where categories have keys, the key decides.
Value valueAtCategory(ChartBase& chart, const ObservableList& values, Object& category, int index) {
  const CategoryAxis* axis = findCategoryAxisNoneValue(chart);
  if (!axis || axis->categoryField() != u"categoryID") return itemAt(&values, index);
  return entryWithKey(values, "categoryID"_n, textOf(&category, "categoryID"_n));
}

}  // namespace

// --- series ---

bool canMoveSeries(ChartBase& chart, const Series& series, int step) {
  const auto place = SeriesPlace::of(series, chart);
  // Signed, so that a step of -1 from index 0 gives -1 and is refused instead of wrapping round. A
  // series without a place gets -1 too.
  const ptrdiff_t index = place ? ptrdiff_t(place->index) + step : -1;
  return index >= 0 && index < std::ssize(place->entries());
}

void moveSeries(ChartBase& chart, Series& series, int step) {
  const auto from = SeriesPlace::of(series, chart);
  if (from && canMoveSeries(chart, series, step)) relocate(*from, {&chart, from->set, from->index + step});
}

// A member of a set leaves it for the chart's own list. The index given is the list's full size,
// which relocate cuts down when the series was already in that list.
void moveSeriesToEnd(ChartBase& chart, Series& series) {
  if (const auto from = SeriesPlace::of(series, chart))
    relocate(*from, {&chart, nullptr, chart.series()->size()});
}

SeriesDrop detectSeriesDrop(ChartBase& chart, Series& dragged, Series& target, bool wantsGroup) {
  using enum SeriesDrop;
  const auto from = SeriesPlace::of(dragged, chart), to = SeriesPlace::of(target, chart);
  if (!from || !to || &dragged == &target) return Refused;
  // Grouping needs two series directly in the chart. When a condition fails, the wish is dropped
  // and the drop may still count as a move.
  if (wantsGroup && !from->set && !to->set &&
      areOfOneKind<ColumnSeries, AreaSeries, BarSeries>(dragged, target) &&
      haveSameAxes(chart, dragged, target))
    return CreateGroup;
  if (!to->set) return MoveObject;
  // Sets are not nested: a set cannot go among the members of another.
  if (isSet(dragged)) return Refused;
  if (from->set.get() == &target) return MoveObject;
  // One axis held by the set is enough to make the set the measure; otherwise the target member
  // stands for it.
  const bool setHasAxes = to->set->horizontalAxis() || to->set->verticalAxis();
  return haveSameAxes(chart, dragged, setHasAxes ? *to->set : target) ? MoveObject : Refused;
}

// The dragged series takes the target's index: in [A, B, C], A dropped on C gives [B, C, A], and C
// dropped on A gives [C, A, B]. A member dropped on its own set stays in it and becomes the first.
void moveSeriesOnto(ChartBase& chart, Series& dragged, Series& target) {
  const auto from = SeriesPlace::of(dragged, chart), to = SeriesPlace::of(target, chart);
  if (!from || !to) return;
  const bool toHeadOfOwnSet = from->set.get() == &target && !isSet(dragged);
  relocate(*from, toHeadOfOwnSet ? SeriesPlace{&chart, from->set, 0} : *to);
}

// Expects both series in the chart's own list, as CreateGroup ensures. The set takes the target's
// place, with the target first and the dragged series second.
Ref<StackedSeries> groupSeries(ChartBase& chart, Series& dragged, Series& target) {
  const Ref<StackedSeries> set = createGroupSet(target);
  if (!set) return nullptr;
  const auto members = make<List>(std::vector<Value>{&target, &dragged});
  std::vector<Value> entries;
  for (const Value& entry : *chart.series())
    if (entry.object() != &dragged) entries.push_back(entry.object() == &target ? Value(set) : entry);
  chart.setSeries(make<List>(std::move(entries)));
  set->setSeries(members);
  // Only axes that the target holds itself are handed to the set; the others go on coming from the
  // chart.
  for (Dimension dimension : bothDimensions)
    if (Axis* axis = heldAxis(static_cast<CartesianSeries&>(target), dimension))
      shareAxis(*set, dimension, *axis);
  chart.updateSeries();
  return set;
}

// --- categories ---

Ref<ObservableList> categoriesOf(const ChartBase& chart) {
  if (dynamic_cast<const PieChart*>(&chart)) return chart.dataProvider().as<ObservableList>();
  const CategoryAxis* axis = findCategoryAxisNoneValue(chart);
  return axis ? axis->categories() : nullptr;
}

// Everything before `place` is already in order. With [A, B, C] and the order C, A, B, C moves
// from 2 to 0, after which A and B are found in place. Categories that the order leaves out end up
// behind.
void reorderCategories(ChartBase& chart, const std::vector<Value>& order) {
  const Ref<ObservableList> categories = categoriesOf(chart);
  if (!categories) return;
  int place = 0;
  for (const Value& category : order) {
    const int found = categories->getItemIndex(category);
    // Also skips a category that the order names twice, since its first mention has put it before
    // `place`.
    if (found < place) continue;  // it has gone since
    if (found > place) {
      for (const Ref<SarvikValueCollection>& values : collectionsOf(chart))
        if (values.get() != categories.get()) moveItem(*values, found, place);
      moveItem(*categories, found, place);
    }
    ++place;
  }
}

// A SarvikValue carries its own assigned name. For other categories the shown name is set here,
// and the assigned one is committed to the first collection that has an object for the category.
void renameCategory(ChartBase& chart, Object& category, int index, const QString& name) {
  if (dynamic_cast<SarvikValue*>(&category)) return commitProperty(category, "assignedDisplayName"_n, name);
  category.set("displayName"_n, name);
  if (const Ref<ObservableList> categories = categoriesOf(chart)) categories->refresh();
  for (const Ref<SarvikValueCollection>& values : collectionsOf(chart))
    if (const Value value = valueAtCategory(chart, *values, category, index); value.isObject())
      return commitProperty(*value.object(), "assignedDisplayName"_n, name);
}

std::vector<Value> sortedByName(std::vector<Value> items, bool ascending) {
  const auto compare = ascending ? nodesComparefunction : nodesComparefunctionDesc;
  // Stable, so items of equal name keep their order in both directions.
  std::ranges::stable_sort(
      items, [&](const Value& a, const Value& b) { return compare(a, b, "displayName"_n) < 0; });
  return items;
}

}  // namespace sarvik
