/*
 * A category axis that finds its label texts in the category objects and leaves sorting to the
 * binder. Labels are made on demand by a label function set in the constructor, which hands the
 * call back to the axis it is called for. Changing the sort type reaches the binder through the
 * axis's parent and the wrapper around the chart, so it needs the axis to be in place.
 */
#include "charts/axes/kv_category_axis.h"

#include "canvas/wrapper/component_container.h"
#include "charts/categories/chart_category_vo.h"
#include "core/function.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "dashboard/walks/parent_search.h"
#include "runtime/objects/members.h"

namespace sarvik {

KV_REGISTER(KvCategoryAxis, CategoryAxis, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvCategoryAxis")
    .include([](auto& builder) { KvCategoryAxis::registerAxis(builder); })
    .property("sortType", &KvCategoryAxis::sortType, &KvCategoryAxis::setSortType)
    .property("userDataProviderSet", &KvCategoryAxis::userDataProviderSet)
    .method("categoryLabelFunction", &KvCategoryAxis::categoryLabelFunction);

KvCategoryAxis::KvCategoryAxis() {
  setLabelFunction(make<Function>([](const Arguments& arguments) -> Value {
    // The axis comes from the third argument instead of a capture, so the function holds no
    // pointer to the axis that owns it.
    auto* axis = arguments.size() == 4 ? arguments[2].as<KvCategoryAxis>() : nullptr;
    return axis ? axis->categoryLabelFunction(arguments) : QStringLiteral("");
  }));
}

QString KvCategoryAxis::categoryLabelFunction(const Arguments& arguments) {
  Object* category = arguments.size() == 4 ? arguments[3].object() : nullptr;
  if (!category) return QStringLiteral("");
  // The record learns the holder of this axis before its name is read below.
  if (auto* record = dynamic_cast<ChartCategoryVO*>(category)) record->setParent(parent());
  if (useSecondDisplayName_ && category->hasMember("secondDisplayName"_n))
    return textOf(category, "secondDisplayName"_n);
  return textOf(category, category->hasMember("displayName"_n) ? "displayName"_n : "name"_n);
}

void KvCategoryAxis::setSortType(const QString& type) {
  assign(sortType_, type, "sortType"_n);
  // The binder is asked even if the type stays the same. Outside of a wrapper, the type is only
  // stored.
  auto* wrapper = findParentOfType<SarvikComponentContainer>(parent());
  if (ILogicBinder* binder = wrapper ? wrapper->binder() : nullptr) binder->doSortCategories(*this);
}

void KvCategoryAxis::setDataProvider(const Value& categories) {
  // Taking the categories away with none does not reset the flag.
  if (!categories.isNone()) userDataProviderSet_ = true;
  CategoryAxis::setDataProvider(categories);
}

}  // namespace sarvik
