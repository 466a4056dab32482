#include "charts/binders/category_lists.h"

#include "charts/binders/bound_series.h"
#include "live/values/fake_value.h"
#include "runtime/objects/members.h"
#include "runtime/texts/nat_compare.h"
#include "sheets/values/table_query_value.h"

namespace sarvik {

namespace {

template <class Test>
Value firstEntry(const ObservableList& list, const Test& test) {
  for (int i = 0; i < list.length(); ++i)
    if (const Value entry = list.getItemAt(i); entry.object() && test(*entry.object())) return entry;
  return {};
}

bool isFakeValue(const Object& value) {
  return dynamic_cast<const FakeSarvikValue*>(&value);
}

// Those among which a new value looks for its category. A row takes the place of the first placeholder.
std::vector<Ref<SarvikValue>> othersOf(const SarvikValue& value, const ObservableList* fellows,
                                       bool withSelf) {
  std::vector<Ref<SarvikValue>> others = valuesIn(fellows);
  if (!withSelf) std::erase(others, &value);
  const auto* row = dynamic_cast<const TableQueryValue*>(&value);
  if (!row || row->fakeValue()) return others;
  const auto placeholder = std::ranges::find_if(others, [](const Ref<SarvikValue>& other) {
    const auto* otherRow = dynamic_cast<TableQueryValue*>(other.get());
    return otherRow && otherRow->fakeValue();
  });
  if (placeholder != others.end()) others.erase(placeholder);
  return others;
}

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

CategoryAxis* categoryAxisOf(const AxisChart& chart, const CartesianSeries& series, bool second) {
  const auto axisAt = [&](Dimension dimension) {
    return dynamic_cast<CategoryAxis*>(shownAxis(chart, series, dimension));
  };
  CategoryAxis* horizontal = second ? nullptr : axisAt(Dimension::Horizontal);
  return horizontal && horizontal->categoryField() != u"name" ? horizontal : axisAt(Dimension::Vertical);
}

void reorder(ObservableList& categories, std::vector<Value> order) {
  if (std::ranges::equal(order, categories.toArray(), {}, &Value::object, &Value::object)) return;
  categories.setSort({});
  categories.source()->items() = std::move(order);
  categories.refresh();
}

}  // namespace

Value entryWithKey(const ObservableList& list, Name field, const QString& key) {
  return firstEntry(list, [&](const Object& entry) { return textOf(&entry, field) == key; });
}

// --- giving ---

bool CategoryLists::mayHold(ObservableList& list, const SarvikValue& value) {
  if (!value.fTableData()) return true;
  KnownNodes& known = known_[&list];
  const std::vector<Value>& entries = list.source()->items();
  const size_t count = known.entries.size();
  if (known.frame != Frames::instance().count() || count > entries.size() ||
      (count > 0 && known.entries.back() != entries[count - 1].object()))
    known = {Frames::instance().count(), {}, {}};
  for (size_t i = known.entries.size(); i < entries.size(); ++i) {
    known.entries.push_back(entries[i].object());
    known.ords.insert(textOf(entries[i].object(), "absoluteNodeOrd"_n));
  }
  return known.ords.contains(value.absoluteNodeOrd());
}

SarvikValue* CategoryLists::firstOfNode(ObservableList& values, const SarvikValue& value) {
  if (!mayHold(values, value)) return nullptr;
  return entryWithKey(values, "absoluteNodeOrd"_n, value.absoluteNodeOrd()).as<SarvikValue>();
}

ChartCategoryVO* CategoryLists::give(KvCategoryAxis& axis, SarvikValue& value, const ObservableList* fellows,
                                     Use use) {
  if (!axis.dataProvider().as<ObservableList>())
    axis.setDataProvider(axis.dataProvider().as<List>() ? toObservableList(axis.dataProvider())
                                                        : make<ObservableList>());
  const Ref<ObservableList> categories = axis.dataProvider().as<ObservableList>();
  const Name field = axis.categoryField();
  const QString node = value.absoluteNodeOrd();
  const auto fits = [&](const Object& entry) {
    const auto* category = dynamic_cast<const ChartCategoryVO*>(&entry);
    if (!category || (use.second ? category->secondDisplayName() != value.secondDisplayName()
                                 : category->absoluteNodeOrd() != node))
      return false;
    const QString key = textOf(category, field);
    return use.shared == std::ranges::any_of(othersOf(value, fellows, use.shared),
                                             [&](const auto& other) { return textOf(other, field) == key; });
  };
  const Value found = use.second || mayHold(*categories, value) ? firstEntry(*categories, fits) : Value();
  auto* category = found.as<ChartCategoryVO>();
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
  QSet<QString> used;
  for (const Ref<SarvikValueCollection>& values : collectionsIn(providers))
    for (const Ref<SarvikValue>& value : valuesIn(values))
      if (const auto* row = dynamic_cast<TableQueryValue*>(value.get());
          row ? !row->fakeValue() : !isFakeValue(*value))
        used.insert(textOf(value, field));
  for (int i = categories->length() - 1; i >= 0; --i) {
    const auto* category =
        i < categories->length() ? categories->getItemAt(i).as<ChartCategoryVO>() : nullptr;
    if (category && !used.contains(textOf(category, field))) categories->removeItemAt(i);
  }
}

// --- order ---

void CategoryLists::sortByName(KvCategoryAxis& axis) {
  const Ref<ObservableList> categories = axis.dataProvider().as<ObservableList>();
  const int sign = (axis.sortType() == KvCategoryAxis::SORT_TYPE_ASCENDING) -
                   (axis.sortType() == KvCategoryAxis::SORT_TYPE_DESCENDING);
  if (!categories || axis.keepDataSort() || sign == 0) return;
  const auto nameOf = [](const Value& entry) {
    const auto* category = entry.as<ChartCategoryVO>();
    if (!category) return QString();
    return category->displayName().isEmpty() ? category->secondDisplayName() : category->displayName();
  };
  std::vector<Value> order = categories->source()->items();
  std::ranges::stable_sort(
      order, [sign](const QString& a, const QString& b) { return sign * natCompare(a, b) < 0; }, nameOf);
  reorder(*categories, std::move(order));
}

void CategoryLists::sortByRows(KvCategoryAxis& axis, const List& rows, const ObservableList* values) {
  const Ref<ObservableList> categories = axis.dataProvider().as<ObservableList>();
  if (!categories || !axis.keepDataSort()) return;
  QHash<QString, Value> unplaced;
  for (const Value& entry : categories->toArray())
    if (const auto* category = entry.as<ChartCategoryVO>()) unplaced.insert(category->categoryID(), entry);
  QHash<QString, QString> keyOfRow;
  for (const Ref<SarvikValue>& value : valuesIn(values))
    if (const auto* row = dynamic_cast<TableQueryValue*>(value.get()))
      keyOfRow.insert(row->row(), row->categoryID());
  std::vector<Value> order;
  for (const Value& row : rows)
    if (const Value category = unplaced.take(keyOfRow.value(textOf(row.object(), "row"_n)));
        category.isObject())
      order.push_back(category);
  if (order.size() == categories->source()->size()) reorder(*categories, std::move(order));
}

}  // namespace sarvik
