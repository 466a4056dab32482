/*
 * Keeps the list of categories behind a category axis in step with the values shown in a chart. A
 * new value is given a category of its node that suits its series, or a new one is appended; key
 * indexes kept per list and member speed up that search. A category is taken away when no other
 * real value needs it, either for one value or by pruning the whole axis. Values must still be in
 * their collection when they are released, as the axis is found through it. The order follows
 * either the names or the rows of the table.
 */
#include "charts/binders/category_lists.h"

#include <QSet>

#include "charts/binders/bound_series.h"
#include "charts/categories/category_sort.h"
#include "live/values/fake_value.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "runtime/texts/nat_compare.h"
#include "sheets/values/table_query_value.h"

namespace sarvik {

namespace {

// Entries that are no objects are skipped. Without a match the result is undefined, which callers
// test by type.
template <class Test>
Value firstEntry(const ObservableList& list, const Test& test) {
  for (int i = 0; i < list.length(); ++i)
    if (const Value entry = list.getItemAt(i); entry.object() && test(*entry.object())) return entry;
  return {};
}

bool isFakeValue(const Object& value) {
  return dynamic_cast<const FakeSarvikValue*>(&value);
}

bool isPlaceholderRow(const Object* value) {
  const auto* row = dynamic_cast<const TableQueryValue*>(value);
  return row && row->fakeValue();
}

// Only one of the two names is filled, depending on the axis. On the first axis a query row is
// named by its x value, other values by their display name.
Ref<ChartCategoryVO> categoryFor(const SarvikValue& value, bool second) {
  const auto* row = dynamic_cast<const TableQueryValue*>(&value);
  auto category = make<ChartCategoryVO>();
  category->setNodeOrd(value.absoluteNodeOrd());
  category->setNodeName(value.nodeName());
  if (second)
    category->setSecondDisplayName(value.secondDisplayName());
  else
    category->setDisplayName(row ? row->xValue() : value.displayName());
  category->setTooltip(value.path());
  category->setInternalID(value.internalID());
  return category;
}

// The horizontal axis is preferred unless its category field is "name", in which case the vertical
// one is tried. The second list is looked for on the vertical axis alone. The result is null if
// the axis reached is no category axis.
CategoryAxis* categoryAxisOf(const AxisChart& chart, const CartesianSeries& series, bool second) {
  const auto axisAt = [&](Dimension dimension) {
    return dynamic_cast<CategoryAxis*>(shownAxis(chart, series, dimension));
  };
  CategoryAxis* horizontal = second ? nullptr : axisAt(Dimension::Horizontal);
  return horizontal && horizontal->categoryField() != u"name" ? horizontal : axisAt(Dimension::Vertical);
}

}  // namespace

Value entryWithKey(const ObservableList& list, Name field, const QString& key) {
  return firstEntry(list, [&](const Object& entry) { return textOf(&entry, field) == key; });
}

// --- giving ---

KeyIndex& CategoryLists::indexOf(ObservableList& list, Name member, const Object* unsettled) {
  // One list can have several indexes, one for each member by which it is searched. The index is
  // brought up to date on each use, so entries added in the meantime are found.
  KeyIndex& index = indexes_[&list][member.text()];
  index.catchUp(list, member, unsettled);
  return index;
}

SarvikValue* CategoryLists::firstWith(ObservableList& values, Name member, const QString& key) {
  const KeyIndex::Entries& entries = indexOf(values, member).entriesWith(key);
  return entries.empty() ? nullptr : dynamic_cast<SarvikValue*>(entries.front().get());
}

// Among those of its node, a point takes one at which its series stands, a column one at which it does not.
// A row takes the place of a placeholder.
ChartCategoryVO* CategoryLists::findCategory(ObservableList& categories, const SarvikValue& value,
                                             ObservableList& fellows, Use use) {
  const Name member = use.second ? "secondDisplayName"_n : "absoluteNodeOrd"_n;
  const QString node = textOf(&value, member);
  KeyIndex& index = indexOf(categories, member);
  const KeyIndex::Entries& candidates = index.entriesWith(node);
  if (candidates.empty()) return nullptr;

  const Name field = use.second ? "categoryID1"_n : "categoryID"_n;
  const KeyIndex& standing = indexOf(fellows, field, &value);
  // The value itself does not block a category, and neither does a placeholder row, whose place
  // may be taken.
  const auto isTaken = [&](const QString& key) {
    return std::ranges::any_of(standing.entriesWith(key), [&](const WeakRef<Object>& other) {
      return other.get() != &value && !isPlaceholderRow(other.get());
    });
  };
  // A column that was just appended to its collection goes on from a stored position instead of
  // the first candidate. With candidates c0, c1, c2 and fellows at c0 and c1, a search from 0
  // moves on to 2 and returns c2. The position stays at 2, since c2 is not taken until the value
  // has its key; the next new column finds it taken, reaches 3 and gets null.
  const bool isNewColumn = !use.shared && itemAt(&fellows, fellows.length() - 1).object() == &value;
  size_t fromFirst = 0;
  for (size_t& next = isNewColumn ? index.takenBy(standing, node) : fromFirst;
       next < size_t(candidates.size()); ++next) {
    auto* category = dynamic_cast<ChartCategoryVO*>(candidates[qsizetype(next)].get());
    if (!category) continue;
    const QString key = textOf(category, field);
    if (use.shared ? isTaken(key) || key == textOf(&value, field) : !isTaken(key)) return category;
  }
  return nullptr;
}

// Null means that a new category was appended, not that the call failed. If an existing one is
// used on the first axis, the value takes over its internal id, so that both carry the same; a new
// category gets the id from the value instead.
ChartCategoryVO* CategoryLists::give(KvCategoryAxis& axis, SarvikValue& value, ObservableList& fellows,
                                     Use use) {
  // Additions need an observable list. A plain list is converted with its entries, anything else
  // is replaced by an empty one.
  if (!axis.dataProvider().as<ObservableList>())
    axis.setDataProvider(axis.dataProvider().as<List>() ? toObservableList(axis.dataProvider())
                                                        : make<ObservableList>());
  const Ref<ObservableList> categories = axis.dataProvider().as<ObservableList>();
  ChartCategoryVO* category = findCategory(*categories, value, fellows, use);
  if (!category)
    categories->addItem(categoryFor(value, use.second));
  else if (!use.second)
    value.setInternalID(category->internalID());
  return category;
}

// --- taking away ---

void CategoryLists::release(const AxisChart& chart, const SarvikValue& value) {
  const bool second = value.useSecondAxisDataProvider();
  const Name field = second ? "categoryID1"_n : "categoryID"_n;
  const QString key = textOf(&value, field);
  const std::vector<Ref<CartesianSeries>> all = cartesianSeriesOf(chart);
  CategoryAxis* axis = nullptr;
  // If the value is in no collection of the chart, no axis is found and nothing is removed. If
  // several series hold it, the last one decides the axis.
  for (const Ref<CartesianSeries>& series : all)
    if (const auto* values = collectionOf(*series);
        values && values->contains(const_cast<SarvikValue*>(&value)))
      axis = categoryAxisOf(chart, *series, second);
  const Ref<ObservableList> categories = axis ? axis->dataProvider().as<ObservableList>() : nullptr;
  if (!categories) return;

  for (const Ref<CartesianSeries>& series : all) {
    const bool isSameAxis = categoryAxisOf(chart, *series, second) == axis;
    const auto standsThere = [&](const Object& entry) {
      const auto* other = dynamic_cast<const SarvikValue*>(&entry);
      // On the same axis any other real value with this key keeps the category. On a different
      // axis it does so unless both values are table data: two table rows with equal keys on
      // different axes do not hold each other's category, but a row and a live value do.
      return other && (second ? other->secondDisplayName() : other->categoryID()) == key && other != &value &&
             !isFakeValue(*other) && (isSameAxis || !other->fTableData() || !value.fTableData());
    };
    if (const auto* values = collectionOf(*series); values && firstEntry(*values, standsThere).isObject())
      return;
  }
  if (const Value category = entryWithKey(*categories, field, key); category.as<ChartCategoryVO>())
    categories->removeItem(category);
}

void CategoryLists::releaseForPlaceholder(const AxisChart& chart, const SarvikValue& value) {
  const QString node = value.absoluteNodeOrd();
  const std::vector<Ref<CartesianSeries>> all = cartesianSeriesOf(chart);
  for (const Ref<CartesianSeries>& series : all)
    for (const Ref<SarvikValue>& other : valuesIn(collectionOf(*series))) {
      const auto* row = dynamic_cast<TableQueryValue*>(other.get());
      // A real table row anywhere in the chart ends the call, whatever its node. Values of other
      // kinds count only at the same node, and fake ones not at all.
      if (row ? !row->fakeValue() : !isFakeValue(*other) && other->absoluteNodeOrd() == node) return;
    }
  const CategoryAxis* axis = all.empty() ? nullptr : categoryAxisOf(chart, *all.back(), false);
  const Ref<ObservableList> categories = axis ? axis->dataProvider().as<ObservableList>() : nullptr;
  if (!categories) return;
  if (const Value category = entryWithKey(*categories, "absoluteNodeOrd"_n, node);
      category.as<ChartCategoryVO>())
    categories->removeItem(category);
}

// The states of an enumerated point are no categories of ours.
void CategoryLists::prune(CategoryAxis& axis, const ObservableList* providers) {
  const Ref<ObservableList> categories = axis.dataProvider().as<ObservableList>();
  if (!categories) return;
  const Name field = axis.categoryField() == u"categoryID1" ? "categoryID1"_n : "categoryID"_n;
  // Keys are gathered from all collections before anything is removed, as several series can share
  // one category. With categories a, b and c, real values at a and c and a placeholder at b, only
  // b goes.
  QSet<QString> used;
  used.reserve(categories->length());
  for (const Ref<SarvikValueCollection>& values : collectionsIn(providers))
    for (const Ref<SarvikValue>& value : valuesIn(values))
      if (!isPlaceholderRow(value) && !isFakeValue(*value)) used.insert(textOf(value, field));
  removeEntries(*categories, [&](const Value& entry) {
    return entry.as<ChartCategoryVO>() && !used.contains(textOf(entry.object(), field));
  });
}

// --- order ---

void CategoryLists::sortByName(KvCategoryAxis& axis) {
  const Ref<ObservableList> categories = axis.dataProvider().as<ObservableList>();
  // Gives 1 for ascending, -1 for descending and 0 for any other sort type, which leaves the order
  // alone. If natCompare(a, b) is -1, ascending yields -1 and puts a first, while descending
  // yields 1 and does not.
  const int sign = (axis.sortType() == KvCategoryAxis::SORT_TYPE_ASCENDING) -
                   (axis.sortType() == KvCategoryAxis::SORT_TYPE_DESCENDING);
  if (!categories || axis.keepDataSort() || sign == 0) return;
  const auto nameOf = [](const Value& entry) {
    const auto* category = entry.as<ChartCategoryVO>();
    if (!category) return QString();
    return category->displayName().isEmpty() ? category->secondDisplayName() : category->displayName();
  };
  sortCategoriesBy(*categories, nameOf,
                   [sign](const QString& a, const QString& b) { return sign * natCompare(a, b) < 0; });
}

void CategoryLists::sortByRows(KvCategoryAxis& axis, const List& rows, const ObservableList* values) {
  const Ref<ObservableList> categories = axis.dataProvider().as<ObservableList>();
  // The opposite condition to sortByName(), so an axis is ordered by its rows or by its names, not
  // by both.
  if (!categories || !axis.keepDataSort()) return;
  QHash<QString, Value> unplaced;
  for (const Value& entry : categories->toArray())
    if (const auto* category = entry.as<ChartCategoryVO>()) unplaced.insert(category->categoryID(), entry);
  // Links the row id of each value to the key of its category, as the rows passed in do not give
  // that key themselves.
  QHash<QString, QString> keyOfRow;
  for (const Ref<SarvikValue>& value : valuesIn(values))
    if (const auto* row = dynamic_cast<TableQueryValue*>(value.get()))
      keyOfRow.insert(row->row(), row->categoryID());
  std::vector<Value> order;
  // take() removes the category from the map, so further rows of the same category add nothing and
  // the first row decides its position.
  for (const Value& row : rows)
    if (const Value category = unplaced.take(keyOfRow.value(textOf(row.object(), "row"_n)));
        category.isObject())
      order.push_back(category);
  // The new order is used only if it is complete. With three categories and rows that lead to two
  // of them the sizes differ, and the list stays as it is rather than losing an entry.
  if (order.size() == categories->source()->size()) reorderCategories(*categories, std::move(order));
}

}  // namespace sarvik
