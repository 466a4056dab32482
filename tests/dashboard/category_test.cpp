/*
 * Tests the choice of an axis unit for a length of time, the sorting of chart categories by their
 * live values, and a collection whose length is simply set.
 */
#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/record.h"
#include "dashboard/charts/axis_interval.h"
#include "dashboard/charts/category_sort.h"
#include "runtime/objects/fake_length_collection.h"

namespace sarvik {
namespace {

TEST(AxisInterval, TakesTheLargestUnitThatFits) {
  constexpr double minute = 60'000;
  // A month counts as 30 days and a year as 365. So 90 days are 3 months, and 360 days are still
  // 12 months because they fall short of a year.
  const struct {
    double minutes;
    const char* unit;
    double count;
  } cases[] = {{15, "minutes", 15},      {120, "hours", 2},        {1440, "days", 1},
               {7 * 1440, "weeks", 1},   {90 * 1440, "months", 3}, {360 * 1440, "months", 12},
               {365 * 1440, "years", 1}, {0.5, "seconds", 30}};
  for (const auto& [minutes, unit, count] : cases) {
    const AxisInterval interval = axisInterval(minutes * minute);
    EXPECT_EQ(interval.unit, unit) << minutes;
    EXPECT_EQ(interval.count, count) << minutes;
  }
}

// absoluteNodeOrd is the key that matches a category to its value; name is the member that holds
// the number.
Value record(const char* ord, Name name, const Value& value) {
  auto record = make<Record>();
  record->set("absoluteNodeOrd", ord);
  record->set(name, value);
  return record;
}

TEST(CategorySort, OrdersByTheLiveValuesAndOnlyWhenItMust) {
  std::vector<Value> values{record("a", "rawValue", 3), record("b", "rawValue", "x"),
                            record("c", "rawValue", "1"), record("d", "rawValue", 2)};
  auto categories = make<ObservableList>();
  // "e" has no live value, and the one of "b" is no number. The 0 in the categories themselves
  // plays no part.
  for (const char* ord : {"a", "b", "e", "c", "d"}) categories->addItem(record(ord, "value", 0));
  int refreshed = 0;
  categories->addEventListener("collectionChange"_n, Listener(nullptr, [&](Event&) { ++refreshed; }));
  const auto order = [&] {
    QString order;
    for (const Value& item : categories->toArray()) order += item.object()->get("absoluteNodeOrd").toText();
    return order;
  };
  sortCategories(*categories, values, false);
  // Text that reads as a number counts: c is "1", d is 2 and a is 3. The rest keep their order at
  // the end, in the descending sort too.
  EXPECT_EQ(order(), "cdabe") << "those without a number come last";
  sortCategories(*categories, values, false);
  // The second sort finds the order already right and must not raise another change event.
  EXPECT_EQ(refreshed, 1);
  sortCategories(*categories, values, true);
  EXPECT_EQ(order(), "adcbe");
}

TEST(FakeLengthCollection, ShowsEmptyRecords) {
  FakeLengthCollection* list = nullptr;
  const Ref<Object> made = FakeLengthCollection::staticClass().create();
  ASSERT_TRUE(list = dynamic_cast<FakeLengthCollection*>(made.get()));
  made->set("length", 5);
  list->addItem("x");
  const auto items = list->toArray();
  // Adding "x" does not change the size: the length that was set decides it.
  EXPECT_EQ(items.size(), 5u);
  EXPECT_TRUE(items[0].as<Record>());
  // Each place has a record of its own, not one shared by all.
  EXPECT_NE(items[0].object(), items[1].object());
}

}  // namespace
}  // namespace sarvik
