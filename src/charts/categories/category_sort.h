#pragma once

#include "toolkit/charts/base/series.h"

namespace sarvik {

// A chart that can order its categories by the values of its first series.
class ISortsCategories {
 public:
  virtual ~ISortsCategories() = default;
  virtual const QString& seriesSortType() const = 0;  // "none", "ascending" or "descending"
};

// Gives each category the `value` of the live value of its node and puts the categories in that order, those
// without a number last. A list that is in order already is left alone.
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
