/*
 * Checks that a list given a length yields that many records, with separate objects for the first
 * two, and that adding an item doesn't change the count.
 */
#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/record.h"
#include "runtime/objects/fake_length_collection.h"

namespace sarvik {
namespace {

TEST(FakeLengthCollection, ShowsEmptyRecords) {
  FakeLengthCollection* list = nullptr;
  // This Ref owns the list; the raw pointer is just a typed view of it.
  const Ref<Object> made = FakeLengthCollection::staticClass().create();
  ASSERT_TRUE(list = dynamic_cast<FakeLengthCollection*>(made.get()));
  made->set("length", 5);
  list->addItem("x");
  const auto items = list->toArray();
  EXPECT_EQ(items.size(), 5u);
  EXPECT_TRUE(items[0].as<Record>());
  EXPECT_NE(items[0].object(), items[1].object());
}

}  // namespace
}  // namespace sarvik
