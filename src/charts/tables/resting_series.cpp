/*
 * Keeps a series still while its data are being rebuilt. The constructor holds back the notices of
 * its values and of the categories on its axes, and the destructor lets them go again. In between,
 * a draft can stand in for the picture, if canShowDraft() agrees.
 */
#include "charts/tables/resting_series.h"

#include "charts/axes/kv_category_axis.h"
#include "charts/categories/category_sort.h"
#include "toolkit/charts/axes/date_time_axis.h"
#include "toolkit/charts/base/chart_base.h"

namespace sarvik {

RestingSeries::RestingSeries(CartesianSeries* series) : series_(series) {
  if (!series) return;
  series->resolveAxes();  // its chart may have got others in this frame
  hold(series->data());
  for (const Dimension dimension : {Dimension::Horizontal, Dimension::Vertical})
    if (const auto* axis = dynamic_cast<CategoryAxis*>(series->dataTransform()->getAxis(dimension)))
      hold(axis->categories());
}

// Drafts are withdrawn before the notices are released, so that whoever hears these finds the real
// data again. The series may be gone by now; the lists and the drafted axis are held by references
// of their own.
RestingSeries::~RestingSeries() {
  if (draftedAxis_) draftedAxis_->setDraft({});
  if (hasDraft_ && series_) series_->setDraft(nullptr);
  for (const Ref<ObservableList>& list : held_) list->releaseNotices();
}

void RestingSeries::hold(ObservableList* list) {
  if (list) held_.emplace_back(list)->holdNotices();
}

bool RestingSeries::canShowDraft() const {
  if (!series_) return false;
  const DataTransform& axes = *series_->dataTransform();
  const auto* names = dynamic_cast<KvCategoryAxis*>(axes.getAxis(series_->keyDimension()));
  const auto* numbers = dynamic_cast<NumericAxis*>(axes.getAxis(series_->valueDimension()));
  const auto* sorter = dynamic_cast<ISortsCategories*>(series_->chart());
  return names && numbers && !numbers->isA(DateTimeAxis::staticClass()) && !axes.getAxis(Dimension::Radius) &&
         names->transforms().size() == 1 && (!sorter || sorter->seriesSortType() == u"none") &&
         (names->keepDataSort() || names->sortType() == KvCategoryAxis::SORT_TYPE_NONE);
}

// Call it only after canShowDraft() has said yes: neither the series nor the kind of its axis is
// checked here.
void RestingSeries::showDraft(std::vector<QString> names, std::vector<Value> numbers) {
  draftedAxis_ = static_cast<CategoryAxis*>(series_->dataTransform()->getAxis(series_->keyDimension()));
  draftedAxis_->setDraft(std::move(names));
  showNumbers(std::move(numbers));
}

void RestingSeries::showNumbers(std::vector<Value> numbers) {
  hasDraft_ = true;
  if (series_) series_->setDraft(make<ObservableList>(std::move(numbers)));
}

}  // namespace sarvik
