/*
 * Orders the categories of an axis, either as the caller lists them or by the live numbers of
 * their nodes. A series reports changed data, waits for its deferred call, and then has numbers
 * matched to categories by `categoryID` and the list rewritten. The list is refreshed only if the
 * order really differs.
 */
#include "charts/categories/category_sort.h"

#include "charts/categories/category_axis.h"
#include "charts/categories/chart_category_vo.h"
#include "live/values/value.h"
#include "runtime/objects/list_items.h"
#include "toolkit/charts/base/chart_base.h"

namespace sarvik {

void reorderCategories(ObservableList& categories, std::vector<Value> order) {
  // Compares the objects themselves, not their contents.
  if (std::ranges::equal(order, categories.toArray(), {}, &Value::object, &Value::object)) return;
  // The order is to live in the source itself, so a sort set on the list is cleared before the
  // refresh.
  categories.setSort({});
  categories.source()->items() = std::move(order);
  categories.refresh();
}

void sortCategories(ObservableList& categories, const std::vector<Value>& liveValues, bool descending) {
  QHash<QString, double> numbers;
  for (const Value& item : liveValues)
    if (const auto* value = item.as<SarvikValue>(); value && !value->rawValue().isNone())
      numbers.insert(value->categoryID(), value->rawValue().toNumber());
  for (const Value& item : categories.toArray())
    if (auto* category = item.as<ChartCategoryVO>())
      category->setValue(numbers.value(category->categoryID(), unset));

  const auto numberOf = [](const Value& item) {
    const auto* category = item.as<ChartCategoryVO>();
    return category ? category->value() : unset;
  };
  sortCategoriesBy(categories, numberOf, [descending](double left, double right) {
    // Missing numbers go last in both directions: 3, none, 5 becomes 5, 3, none when descending.
    // Two missing ones count as equal and keep their order.
    if (std::isnan(left) || std::isnan(right)) return !std::isnan(left) && std::isnan(right);
    return descending ? left > right : left < right;
  });
}

QString SeriesSortingImpl::wantedOrder() const {
  const auto* chart = dynamic_cast<ISortsCategories*>(series_.chart());
  if (!chart || itemAt(series_.chart()->series(), 0).object() != &series_) return {};
  const QString& order = chart->seriesSortType();
  return order == u"ascending" || order == u"descending" ? order : QString();
}

void SeriesSortingImpl::dataChanged() {
  // The flag is raised only when an order is wanted. Further changes before the deferred call then
  // add no second one.
  if (!wantedOrder().isNull() && !std::exchange(isPending_, true)) series_.callLater([this] { sort(); });
}

void SeriesSortingImpl::sort() {
  isPending_ = false;
  // Asked again, because the chart's wish or its first series may have changed since the call was
  // put off.
  const QString order = wantedOrder();
  const CategoryAxis* axis = order.isNull() ? nullptr : findCategoryAxisNoneValue(*series_.chart());
  if (const Ref<ObservableList> categories = axis ? axis->categories() : nullptr)
    sortCategories(*categories, itemsOf(series_.data()), order == u"descending");
}

}  // namespace sarvik
