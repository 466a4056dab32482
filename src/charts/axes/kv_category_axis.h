#pragma once

#include "charts/axes/kv_axis.h"
#include "toolkit/charts/axes/category_axis.h"

namespace sarvik {

// Labels its categories with their display names. The binder of its chart puts them in order.
class KvCategoryAxis : public WithAxisID<CategoryAxis> {
  KV_OBJECT(KvCategoryAxis)
  KV_MEMBER(bool, keepDataSort, setKeepDataSort, false)  // the order of the rows, whatever the sort type
  KV_MEMBER_THEN(bool, useSecondDisplayName, setUseSecondDisplayName, invalidateLabels, false)

 public:
  static constexpr QLatin1String SORT_TYPE_NONE{"none"};
  static constexpr QLatin1String SORT_TYPE_ASCENDING{"ascending"};
  static constexpr QLatin1String SORT_TYPE_DESCENDING{"descending"};

  KvCategoryAxis();

  const QString& sortType() const { return sortType_; }
  void setSortType(const QString& type);
  void setDataProvider(const Value& categories) override;
  bool userDataProviderSet() const { return userDataProviderSet_; }  // it was given categories once
  QString categoryLabelFunction(const Arguments& arguments);         // as a `labelFunction` is called
  bool isReplacable() const override { return showsTableData(*this); }

 private:
  QString sortType_ = SORT_TYPE_NONE;
  bool userDataProviderSet_ = false;
};

}  // namespace sarvik
