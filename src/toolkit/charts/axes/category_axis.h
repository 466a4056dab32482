#pragma once

#include "core/observable_list.h"
#include "toolkit/charts/axes/axis.h"

namespace sarvik {

// An item stands at the first category whose `categoryField` equals its own field as text; without a field
// the categories themselves are compared. The number of a category is its index. Without categories of its
// own it takes its chart's data.
class CategoryAxis : public Axis {
  KV_OBJECT(CategoryAxis)
  KV_MEMBER_THEN(QString, categoryField, setCategoryField, categoriesChanged, "")

 public:
  const Value& dataProvider() const { return dataProvider_; }
  virtual void setDataProvider(const Value& categories);
  ObservableList* categories() const { return categories_; }  // as a list; none without any
  void setChartData(ObservableList* data);
  // While its categories are being made it shows these labels; none end that.
  void setDraft(std::vector<QString> labels);
  int count() const { return int(categoryKeys().size()); }

  double numberOf(const Value& value) const override;
  Value valueOfNumber(double number) const override;
  QString formatForScreen(const Value& value) const override;  // the label of that category
  double baseNumber() const override { return -0.5; }
  AxisLabelSet getLabels(double length) override;

 protected:
  void update() override;

 private:
  void follow(ObservableList* categories);
  void categoriesChanged();
  const std::vector<QString>& categoryKeys() const;
  QString labelOf(int index);

  Value dataProvider_;
  Ref<ObservableList> ownCategories_;
  WeakRef<ObservableList> categories_;  // those, or its chart's, which may hold this axis
  mutable std::vector<QString> keys_;
  mutable QHash<QString, int> indexes_;
  mutable bool hasKeys_ = false;
  bool isDraft_ = false;
};

}  // namespace sarvik
