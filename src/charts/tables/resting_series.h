#pragma once

#include "toolkit/charts/axes/category_axis.h"
#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

// While it lives, a series and its axes hear nothing of the values and categories that come and go. They keep
// their picture, or show a draft of the one to come.
class RestingSeries {
 public:
  explicit RestingSeries(CartesianSeries* series);  // none does nothing
  ~RestingSeries();
  RestingSeries(const RestingSeries&) = delete;

  // Whether names and numbers alone say how it will look: nothing sorts its categories or shares them.
  bool canShowDraft() const;
  void showDraft(std::vector<QString> names, std::vector<Value> numbers);
  void showNothing() { showNumbers({}); }

 private:
  void showNumbers(std::vector<Value> numbers);
  void hold(ObservableList* list);

  WeakRef<CartesianSeries> series_;
  std::vector<Ref<ObservableList>> held_;
  Ref<CategoryAxis> draftedAxis_;
  bool hasDraft_ = false;
};

}  // namespace sarvik
