#pragma once

#include <map>

#include "charts/axes/kv_category_axis.h"
#include "charts/binders/key_index.h"
#include "charts/categories/chart_category_vo.h"
#include "core/weak_table.h"
#include "live/values/value_collection.h"
#include "toolkit/charts/cartesian/axis_chart.h"

namespace sarvik {

// Keeps the categories of a chart's axes in step with the live values that stand at them.
class CategoryLists {
 public:
  struct Use {
    bool shared = false;  // several values of a series may stand at one category
    bool second = false;  // the axis is the second one of the value, and goes by its second name
  };

  // Gives a category to the value, which is in its series' collection already. Returns it when it was there
  // before.
  ChartCategoryVO* give(KvCategoryAxis& axis, SarvikValue& value, ObservableList& fellows, Use use);
  SarvikValue* firstWith(ObservableList& values, Name member, const QString& key);
  void forgetKeys() { indexes_.clear(); }  // when they may have changed within this frame

  // Takes the value's category away unless another value stands at it.
  static void release(const AxisChart& chart, const SarvikValue& value);
  // The same for the last value of a series, which stays as a placeholder.
  static void releaseForPlaceholder(const AxisChart& chart, const SarvikValue& value);
  static void prune(CategoryAxis& axis, const ObservableList* providers);  // those at which nothing stands

  // Each does nothing on an axis that asks for the other order.
  static void sortByName(KvCategoryAxis& axis);
  static void sortByRows(KvCategoryAxis& axis, const List& rows, const ObservableList* values);

 private:
  KeyIndex& indexOf(ObservableList& list, Name member, const Object* unsettled = nullptr);
  ChartCategoryVO* findCategory(ObservableList& categories, const SarvikValue& value, ObservableList& fellows,
                                Use use);

  WeakTable<std::map<QString, KeyIndex>> indexes_;  // by list and member
};

Value entryWithKey(const ObservableList& list, Name field, const QString& key);  // the first; or undefined

}  // namespace sarvik
