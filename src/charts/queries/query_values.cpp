/*
 * Brings the values that this query has in its chart's collection into line with the children its
 * loader delivered. A synchronization removes vanished values, binds new ones and then drops the
 * last old one. If nothing was delivered, a disabled placeholder takes that one's place and the
 * series may be hidden; revealSeries() undoes both once children are back.
 */
#include "charts/binders/bound_series.h"
#include "charts/binders/category_lists.h"
#include "charts/categories/category_axis.h"
#include "charts/queries/query.h"
#include "live/values/fake_value.h"

namespace sarvik {

static bool isPlaceholderValue(const Ref<SarvikValue>& value) {
  return value->isA(FakeSarvikValue::staticClass());
}

// The last old value goes only after the new ones have come, for it would take its series along.
void SarvikQuery::synchronizeRealtime() {
  const Ref<ObservableList> collection = getManagedSarvikValueCollection();
  const Ref<SarvikValue> leftover = collection ? removeVanished(*collection) : nullptr;
  if (loader().children().empty()) {
    if (collection) keepSeriesAlive(*collection, leftover);
    return;
  }
  const Values missing = childrenMissingFrom(valuesIn(collection));
  for (const Ref<SarvikValue>& child : missing) bindValue(*child);
  if (leftover) remove(*leftover);
  if (collection) revealSeries();
  if (!missing.empty()) sortCategoriesByName();
}

// Returns the last of the query's values when that has vanished too.
Ref<SarvikValue> SarvikQuery::removeVanished(const ObservableList& collection) {
  const QSet<QString> children = keysOf(loader().children());
  const Values own = ownValuesIn(&collection);
  // Counts down only for vanished values, so a check meets 1 only if all the others have vanished
  // before it. Of three values that all vanish, two are removed at 3 and 2 and the third is
  // returned at 1. If one of the three stays, the other two are both removed and the result is
  // null.
  size_t remaining = own.size();
  for (const Ref<SarvikValue>& value : own) {
    if (children.contains(getSarvikValueHash(*value))) {
      value->setApproved(true);
    } else if (remaining-- > 1) {
      remove(*value);
    } else {
      return value;
    }
  }
  return nullptr;
}

void SarvikQuery::keepSeriesAlive(ObservableList& collection, SarvikValue* leftover) {
  const Ref<ChartBase> shown = chart();
  // Without a chart there is no series to keep, so the leftover can go at once.
  if (!shown) {
    if (leftover) remove(*leftover);
    return;
  }
  // A leftover that is a placeholder already stays, so repeated empty loads do not pile up new
  // ones.
  if (leftover && !isPlaceholderValue(leftover)) {
    const auto placeholder = make<FakeSarvikValue>();
    if (leftover->dataDefinition()) placeholder->setDataDefinition(leftover->dataDefinition()->clone());
    placeholder->setQueryId(queryId());
    placeholder->setEnabled(false);
    leftover->setEnabled(false);
    collection.removeItem(leftover);
    collection.addItem(placeholder);
  }
  if (auto* withAxes = dynamic_cast<AxisChart*>(shown.get()); withAxes && leftover)
    CategoryLists::releaseForPlaceholder(*withAxes, *leftover);
  Series* series = findSeries(shown->series(), &collection);
  // Real values of other queries in the same collection keep the series visible. An empty
  // collection passes all_of and hides it too.
  if (series && std::ranges::all_of(valuesIn(&collection), isPlaceholderValue)) series->setVisible(false);
}

void SarvikQuery::revealSeries() {
  const Ref<ChartBase> shown = chart();
  const Ref<ObservableList> collection = shown ? getManagedSarvikValueCollection() : nullptr;
  if (!collection) return;
  const Values values = valuesIn(collection);
  if (const auto placeholder = std::ranges::find_if(values, isPlaceholderValue); placeholder != values.end())
    remove(**placeholder);
  if (Series* series = findSeries(shown->series(), collection)) series->setVisible(true);
}

void SarvikQuery::bindValue(SarvikValue& child) {
  child.setQueryId(queryId());
  child.setApproved(true);
  // An empty rollup of the query leaves the child's own in place.
  if (!rollup().isEmpty()) child.setRollup(rollup());
  child.setDateRange(dateRange_);
  bind(child);
}

// An order that the chart or its axis asks for comes first.
void SarvikQuery::sortCategoriesByName() {
  const Ref<ChartBase> shown = chart();
  const Ref<CategoryAxis> axis = shown ? findCategoryAxisNoneValue(*shown) : nullptr;
  const Ref<ObservableList> categories = axis ? axis->dataProvider().as<ObservableList>() : nullptr;
  if (!categories || isCategoryAxisIsValueAxis(*axis)) return;
  if (categories->sort().empty()) categories->setSort({{.name = "displayName"_n}});
  categories->refresh();
  if (auto* ours = dynamic_cast<KvCategoryAxis*>(axis.get())) CategoryLists::sortByName(*ours);
}

}  // namespace sarvik
