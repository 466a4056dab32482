/*
 * Finds, shows and compares the cells of a point list, and keeps the column's data ord as given
 * and as absolute. The constructor hands the base column two functions, one for cell text and one
 * for sorting, which both read the row through the number in the data field. A relative ord set
 * before there is a parent is held back, and setParent() sets it again.
 */
#include "tables/columns/kv_data_grid_column.h"

#include "core/error.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context_manager.h"
#include "live/values/value.h"
#include "live/values/value_collection.h"
#include "runtime/objects/list_items.h"
#include "runtime/texts/nat_compare.h"

namespace sarvik {

KV_REGISTER(KvDataGridColumn, TooltipDataGridColumn, "com.tolvane.sarvik.components.uiHelpers")
    .element("uiHelpers", "KvDataGridColumn")
    .implements<IRelativizable>()
    .property("dataOrd", &KvDataGridColumn::dataOrd, &KvDataGridColumn::setDataOrd)
    .changes("dataOrdChange")
    .property("absoluteDataOrd", &KvDataGridColumn::absoluteDataOrd)
    .changes("dataOrdChange")
    .property("parent", &KvDataGridColumn::parent, &KvDataGridColumn::setParent)
    .transient();

KvDataGridColumn::KvDataGridColumn(const QString& dataField) : TooltipDataGridColumn(dataField) {
  setHeaderWordWrap(true);
  // The column owns these functions, so a strong reference to itself would be a cycle that keeps
  // it alive.
  const WeakRef<KvDataGridColumn> self = this;
  setLabelFunction(make<Function>([self](const Arguments& given) {
    return self && !given.empty() ? Value(self->labelOf(given[0])) : Value();
  }));
  setSortCompareFunction(make<Function>([self](const Arguments& given) {
    return Value(self && given.size() > 1 ? self->compare(given[0], given[1]) : 0);
  }));
}

// --- cells ---

int KvDataGridColumn::place() const {
  bool isNumber = false;
  const int place = dataField().toInt(&isNumber);
  return isNumber ? place : -1;
}

QString KvDataGridColumn::labelOf(const Value& row) const {
  const auto* group = row.as<SarvikValueCollection>();
  // The name is handled first because "groupName" is no number and its place is -1.
  if (group && field() == "groupName"_n) return group->groupName();
  const auto* value = itemAt(group, place()).as<SarvikValue>();
  return value ? value->formatedValue() : QStringLiteral("");
}

// Rows without a number at the place come first.
int KvDataGridColumn::compare(const Value& a, const Value& b) const {
  const auto *left = a.as<SarvikValueCollection>(), *right = b.as<SarvikValueCollection>();
  if (!left || !right) return 0;
  if (field() == "groupName"_n) return natCaseCompare(left->groupName(), right->groupName());
  const auto key = [this](const SarvikValueCollection* row) {
    const auto* value = itemAt(row, place()).as<SarvikValue>();
    const double number = value && !value->awaitsReading() ? value->rawValue().toNumber() : unset;
    // NaN is neither above nor below any number, so it would seem equal to all of them and spoil
    // the order.
    return std::isnan(number) ? -INFINITY : number;
  };
  // Gives 1, 0 or -1: keys 7 and 3 give 1 - 0 = 1. Subtracting the keys would give NaN for two
  // rows that are both at -INFINITY.
  return int(key(left) > key(right)) - int(key(left) < key(right));
}

// --- the data ord ---

void KvDataGridColumn::setDataOrd(const QString& ord) {
  if (same(dataOrd_, ord)) return;
  dataOrd_ = absoluteDataOrd_ = ord;
  if (!dataOrd_.isEmpty() && OrdUtils::isTextRelative(dataOrd_)) {
    awaitsParent_ = !parent_;
    // The event waits as well; until the parent comes, absoluteDataOrd() answers the relative
    // text.
    if (awaitsParent_) return;
    if (ctx())
      absoluteDataOrd_ = OrdUtils::convertedOrKept(dataOrd_, [this](const QString& relative) {
        return OrdUtils::getAbsoluteOrdFor(relative, ctx()->currentNavOrd());
      });
  }
  dispatch("dataOrdChange"_n);
}

void KvDataGridColumn::setParent(Object* parent) {
  parent_ = parent;
  if (!std::exchange(awaitsParent_, false)) return;
  // A copy, as the next call empties the member. Without that call setDataOrd() would return at
  // once, because it already holds this ord. If the new parent is null, the ord goes back to
  // waiting.
  const QString ord = dataOrd_;
  setDataOrd({});
  setDataOrd(ord);
}

SarvikRuntimeContext* KvDataGridColumn::ctx() {
  // Looked up at first use, and again for as long as none is found.
  if (!context_) context_ = SarvikRuntimeContextManager::getContextForObject(this);
  return static_cast<SarvikRuntimeContext*>(context_.get());
}

void KvDataGridColumn::relativize(bool hostItemsOnly) {
  if (hostItemsOnly || dataOrd_.isEmpty() || !ctx()) return;
  setDataOrd(OrdUtils::getRelativeOrdFor(dataOrd_, ctx()->currentNavOrd()));
}

bool KvDataGridColumn::findAndReplace(const QString& find, const QString& replacement, int operations) {
  if (find.isEmpty()) return false;
  bool changed = false;
  const auto take = [&](const QString& ord) {
    // Compared before setDataOrd() overwrites the old ord.
    changed |= ord != dataOrd_;
    setDataOrd(ord);
  };
  // replace() edits in place, so it works on a copy and leaves the old ord for the comparison in
  // take(). When both operations are asked for, the second works on the result of the first.
  if (!dataOrd_.isEmpty() && (operations & FIND_REPLACE_OPERATION_DATA))
    take(QString(dataOrd_).replace(find, replacement));
  if (!dataOrd_.isEmpty() && (operations & FIND_REPLACE_OPERATION_DATA_STRINCT_PATH))
    take(OrdUtils::replaceStrict(dataOrd_, find, replacement));
  return changed;
}

std::vector<Ref<RelativizableDataItem>> KvDataGridColumn::getRelativizableDataItems() {
  auto item = make<RelativizableDataItem>();
  item->setDataOrd(dataOrd_);
  item->setInstance(this);
  item->setDataField("dataOrd"_n);
  return {item};
}

}  // namespace sarvik
