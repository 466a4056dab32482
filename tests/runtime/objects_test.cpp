/*
 * Checks copies of object graphs and the escaping of station paths. deepCopy follows the members
 * registered as stored and maps each original to one copy, so shared parts and ways back keep
 * their shape. The two copyProperties forms differ in whether new keys may appear in the target.
 */
#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/record.h"
#include "core/xml.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/object_copy.h"
#include "runtime/objects/stored_members.h"
#include "runtime/texts/station_escape.h"

namespace sarvik {
namespace {

// A node that can point both up and down, for rings; secret is registered transient and so stays
// out of copies.
class Part : public Object {
  KV_OBJECT(Part)
  KV_MEMBER(QString, name, setName)
  KV_MEMBER(Ref<Object>, whole, setWhole)
  KV_MEMBER(Ref<Object>, parts, setParts)
  KV_MEMBER(QString, secret, setSecret)
};
KV_REGISTER(Part, Object, "").element("test", "Part").member("secret").transient();

TEST(ObjectCopy, FollowsWhatDocumentsKeep) {
  const auto whole = make<Part>(), part = make<Part>();
  const auto row = Record::of({{"a", 1}});
  whole->setName("whole");
  whole->setSecret("secret");
  whole->setParts(make<ObservableList>(std::vector<Value>{part, row, part}));
  part->setWhole(whole);

  const Value copied = deepCopy(whole);
  auto* copy = copied.as<Part>();
  ASSERT_TRUE(copy && copy != whole);
  EXPECT_EQ(copy->name(), "whole");
  EXPECT_TRUE(copy->secret().isNull());
  ASSERT_EQ(itemCount(copy->parts()), 3);
  auto* copiedPart = itemAt(copy->parts(), 0).as<Part>();
  EXPECT_NE(copiedPart, part);
  EXPECT_EQ(copiedPart->whole(), copy) << "a way back leads to the copy";
  EXPECT_EQ(itemAt(copy->parts(), 1).object(), row) << "rows are shared";
  EXPECT_EQ(itemAt(copy->parts(), 2).object(), copiedPart);

  EXPECT_EQ(static_cast<Part&>(*shallowCopy(whole)).parts(), whole->parts());
  // Safe mode fills only keys already there, so one key stays one. The plain form adds whole and
  // parts, which makes three, as secret is transient.
  const auto known = Record::of({{"name", ""}});
  copyPropertiesInSafeMode(*whole, *known);
  EXPECT_EQ(known->keys().size(), 1u);
  copyProperties(*whole, *known);
  EXPECT_EQ(known->keys().size(), 3u);
  // Both rings are cut, since objects that hold each other through Ref would not be freed.
  copiedPart->setWhole(nullptr);
  part->setWhole(nullptr);
}

TEST(StationEscape, LeavesSchemesAlone) {
  // The first bar behind station: stays as it is, so only the second one becomes $7c. A character
  // past one byte gets $u and four digits, as the euro sign does.
  const struct {
    const char* plain;
    const char* escaped;
  } cases[] = {{"slot:/Drivers/My Point", "slot:/Drivers/My$20Point"},
               {"station:|slot:/a$b", "station:|slot:/a$24b"},
               {"station:|a|b", "station:|a$7cb"},
               {"€ @*_+-./!:^", "$u20ac$20@*_+-./!:^"}};
  for (const auto& [plain, escaped] : cases) {
    EXPECT_EQ(sarvikEscape(plain), escaped);
    EXPECT_EQ(sarvikUnescape(escaped), plain);
  }
  EXPECT_EQ(sarvikUnescape("5$ $4"), "5% %4");
  EXPECT_EQ(sarvikUnescape({}), "");
}

// Its getters make a new list each time.
class TwoLists : public Object {
  KV_OBJECT(TwoLists)

 public:
  Ref<List> first() const { return make<List>(items_[0]); }
  void setFirst(const Ref<List>& list) { items_[0] = list->items(); }
  Ref<List> second() const { return make<List>(items_[1]); }
  void setSecond(const Ref<List>& list) { items_[1] = list->items(); }

 private:
  std::vector<Value> items_[2];
};
KV_REGISTER(TwoLists, Object, "")
    .element("test", "TwoLists")
    .property("first", &TwoLists::first, &TwoLists::setFirst)
    .property("second", &TwoLists::second, &TwoLists::setSecond);

TEST(ObjectCopy, KeepsFreshListsApart) {
  // The list from first() can be freed before second() makes its own at the same address. A copier
  // that knows originals by address must keep them alive, or second would come out as 1.
  const auto source = make<TwoLists>();
  source->setFirst(make<List>(std::vector<Value>{1}));
  source->setSecond(make<List>(std::vector<Value>{2}));
  EXPECT_EQ(deepCopy(source).object()->get("second"_n).toText(), "2");
}

}  // namespace
}  // namespace sarvik
