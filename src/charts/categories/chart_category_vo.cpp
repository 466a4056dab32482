/*
 * Stands for one node on a category axis. It keeps the node's ord as written next to its absolute
 * form, and derives from the latter the key by which values find their category. Relativizing and
 * replacing both go through `setNodeOrd`, so that the two forms and the notices stay in step.
 */
#include "charts/categories/chart_category_vo.h"

#include "core/class_info.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context_manager.h"

namespace sarvik {

KV_REGISTER(ChartCategoryVO, Object, "com.tolvane.sarvik.components.chartHelpers.util")
    .element("chartHelpersutil", "ChartCategoryVO")
    .implements<IRelativizable>()
    .member("value")
    .transient()
    .property("parent", &ChartCategoryVO::parent, &ChartCategoryVO::setParent)
    .transient()
    .property("nodeOrd", &ChartCategoryVO::nodeOrd, &ChartCategoryVO::setNodeOrd)
    .changes("nodeOrdChange")
    .property("absoluteNodeOrd", &ChartCategoryVO::absoluteNodeOrd)
    .changes("nodeOrdChange")
    .property("categoryID", &ChartCategoryVO::categoryID)
    .property("categoryID1", &ChartCategoryVO::secondDisplayName);

void ChartCategoryVO::setNodeOrd(const QString& ord) {
  if (same(ord, nodeOrd())) return;
  // The old key is computed from the ord, so it has to be read before that changes.
  const QString text = ord, oldKey = categoryID();
  const SarvikRuntimeContext* context = !text.isEmpty() && OrdUtils::isTextRelative(text) ? ctx() : nullptr;
  // With no place to resolve against, a relative ord stands as its own absolute form.
  const bool hasPlace = context && !context->currentNavOrd().isEmpty();
  nodeOrd_.set(text, hasPlace ? OrdUtils::getAbsoluteOrdFor(text, context->currentNavOrd()) : text);
  dispatch("nodeOrdChange"_n);
  // Making an ord relative changes its text but, if it resolves to the same place, not the key,
  // and then this notice is left out.
  if (categoryID() != oldKey) announce("categoryID"_n, oldKey, categoryID());  // its axis keeps the keys
}

// With absolute ord "X" and internal ID "2" the key is "X#2", which keeps several categories of
// one node apart.
QString ChartCategoryVO::categoryID() const {
  return internalID_.isEmpty() ? absoluteNodeOrd() : absoluteNodeOrd() + u'#' + internalID_;
}

SarvikRuntimeContext* ChartCategoryVO::ctx() {
  // A context once found is kept; while there is none, each call looks again.
  if (!context_) context_ = SarvikRuntimeContextManager::getContextForObject(this);
  return context_;
}

void ChartCategoryVO::relativize(bool hostItemsOnly) {
  if (!hostItemsOnly && ctx()) setNodeOrd(OrdUtils::getRelativeOrdFor(nodeOrd(), ctx()->currentNavOrd()));
}

bool ChartCategoryVO::findAndReplace(const QString& find, const QString& replacement, int operations) {
  const QString before = nodeOrd();
  setNodeOrd(OrdUtils::replaceNodeOrd(before, find, replacement, operations));
  // Tells whether the ord changed, not whether the text was found.
  return nodeOrd() != before;
}

std::vector<Ref<RelativizableDataItem>> ChartCategoryVO::getRelativizableDataItems() {
  auto item = make<RelativizableDataItem>();
  item->setNavOrd(nodeOrd());
  // Names the field and the object that the ord came from.
  item->setNavOrdField("nodeOrd"_n);
  item->setInstance(this);
  return {item};
}

}  // namespace sarvik
