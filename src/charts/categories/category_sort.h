#pragma once

#include "toolkit/charts/base/series.h"

namespace sarvik {

// A chart that can order its categories by the values of its first series.
class ISortsCategories {
 public:
  virtual ~ISortsCategories() = default;
  virtual const QString& seriesSortType() const = 0;  // "none", "ascending" or "descending"
};

// These leave a list alone that is in order already.
void reorderCategories(ObservableList& categories, std::vector<Value> order);
template <class KeyOf, class Before>
void sortCategoriesBy(ObservableList& categories, const KeyOf& keyOf, const Before& before) {
  using Keyed = std::pair<decltype(keyOf(Value())), Value>;
  std::vector<Keyed> keyed;
  for (const Value& category : *categories.source()) keyed.emplace_back(keyOf(category), category);
  if (!std::ranges::is_sorted(keyed, before, &Keyed::first))
    std::ranges::stable_sort(keyed, before, &Keyed::first);
  std::vector<Value> order;
  for (Keyed& entry : keyed) order.push_back(std::move(entry.second));
  reorderCategories(categories, std::move(order));
}

// Gives each category the `value` of the live value of its node and puts the categories in that order, those
// without a number last.
void sortCategories(ObservableList& categories, const std::vector<Value>& liveValues, bool descending);

// Part of a column or bar series: when that is the first of a chart that asks for it, the categories are
// sorted once on the frame after its data changed.
class SeriesSortingImpl {
 public:
  explicit SeriesSortingImpl(Series& series) : series_(series) {}
  void dataChanged();

 private:
  QString wantedOrder() const;  // null for none
  void sort();

  Series& series_;
  bool isPending_ = false;
};

}  // namespace sarvik
