/*
 * Joins categories and live values by their key, writes the numbers into the categories and sorts
 * the list's own items in place. A missing number is NaN throughout, from the lookup to the
 * comparison.
 */
#include "dashboard/charts/category_sort.h"

#include "core/list.h"

namespace sarvik {

namespace {

Value member(const Value& item, Name name) {
  return item.object() ? item.object()->get(name) : Value();
}

double numberOf(const Value& value) {
  return value.isNone() ? std::numeric_limits<double>::quiet_NaN() : value.toNumber();
}

}  // namespace

void sortCategories(ObservableList& categories, const std::vector<Value>& liveValues, bool descending) {
  QHash<QString, double> numbers;
  // When two live values share a key, the later one wins.
  for (const Value& value : liveValues)
    numbers[member(value, "absoluteNodeOrd"_n).toText()] = numberOf(member(value, "rawValue"_n));
  auto& items = categories.source()->items();
  for (const Value& item : items)
    if (item.object())
      item.object()->set("value"_n, numbers.value(member(item, "absoluteNodeOrd"_n).toText(), numberOf({})));

  const auto before = [descending](const Value& a, const Value& b) {
    const double left = numberOf(member(a, "value"_n));
    const double right = numberOf(member(b, "value"_n));
    // NaN compares false with everything, which would break the order that sorting needs. So
    // numbers go before NaN in both directions, and two NaN count as equal.
    if (std::isnan(left) || std::isnan(right)) return !std::isnan(left) && std::isnan(right);
    return descending ? left > right : left < right;
  };
  if (std::is_sorted(items.begin(), items.end(), before)) return;
  // Stable, so categories with equal values keep their places.
  std::stable_sort(items.begin(), items.end(), before);
  categories.refresh();
}

}  // namespace sarvik
