/*
 * Checks the order and limits of a walk over the objects that one object refers to. walk() turns
 * each visit into text, an index where there is one and a member name otherwise, so one string
 * list shows the whole route. Its default enter callback refuses Include, which keeps the walk out
 * of other documents.
 */
#include "dashboard/walks/object_walk.h"

#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/observable_list.h"
#include "dashboard/dashboard_parts.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "kvml/test_components.h"

namespace sarvik {
namespace {

// One of its members can't be read.
class Broken : public TestSeries {
  KV_OBJECT(Broken)

 public:
  // Throws when read, so the walk has to pass over this member and go on with the rest.
  Ref<Object> failing() const { throw std::runtime_error("not now"); }
};
KV_REGISTER(Broken, TestSeries, "test").element("test", "Broken").property("failing", &Broken::failing);

class Walk : public testing::Test {
 protected:
  QStringList walk(Object* first, ObjectWalk rules = {}) {
    QStringList met;
    if (!rules.enter)
      rules.enter = [&](Object& object, const ObjectWalk::Way& way) {
        met += way.index < 0 ? way.member.text() : QString::number(way.index);
        return !dynamic_cast<parts::Include*>(&object);
      };
    walkObjects(first, rules);
    return met;
  }
};

TEST_F(Walk, MeetsEachObjectOnceInOrder) {
  auto canvas = make<TestCanvas>();
  auto broken = make<Broken>();
  auto label = canvas->add(make<TestLabel>());
  auto include = canvas->add(make<parts::Include>());
  include->add(make<TestLabel>());
  label->setData(make<ObservableList>(std::vector<Value>{broken, 5, broken, make<TestSeries>()}));
  broken->setStroke(canvas);  // a way back
  canvas->setSeries(broken);
  auto source = make<TestSeries>();
  KVMLBindingUtils::bindProperty(label, "text"_n, source, "field"_n);

  QStringList left;
  // The route is canvas, label 0, its text source, its data, items 0 and 3 of that list, then
  // child 1. Item 1 is a number; item 2 and the canvas's series are the Broken already met.
  EXPECT_EQ(walk(canvas, {.leave = [&](Object& object) { left += object.classInfo().shortName(); }}),
            QStringList({"", "0", "text", "data", "0", "3", "1"}));
  // Objects are left after what they hold, and the Include is left too although its inside was
  // refused.
  EXPECT_EQ(left, QStringList({"TestSeries", "Broken", "TestSeries", "ObservableList", "TestLabel", "Include",
                               "TestCanvas"}));
  EXPECT_TRUE(walk(nullptr).isEmpty());
  // Cuts the circle of references from canvas to broken and back, so both can be freed.
  broken->setStroke(nullptr);
}

TEST_F(Walk, StaysInsideWhenAsked) {
  auto outer = make<TestCanvas>();
  auto inner = outer->add(make<TestCanvas>());
  auto sibling = outer->add(make<TestLabel>());
  auto series = make<TestSeries>();
  inner->setSeries(series);
  series->setStroke(sibling);
  EXPECT_EQ(walk(inner), QStringList({"", "series", "stroke"}));
  // The stroke is a label whose parent lies outside inner, so it is skipped.
  EXPECT_EQ(walk(inner, {.insideOnly = true}), QStringList({"", "series"}));
  outer->removeChild(sibling);
  EXPECT_EQ(walk(inner, {.insideOnly = true}), QStringList({"", "series", "stroke"}))
      << "on its own it is no other's";
  EXPECT_EQ(walk(series, {.insideOnly = true}), QStringList({"", "stroke"}));
}

// Documents nest deeply, and have thousands of objects.
TEST_F(Walk, GoesAnyDepth) {
  auto first = make<TestSeries>();
  Ref<TestSeries> last = first;
  for (int i = 0; i < 100'000; ++i) {
    auto next = make<TestSeries>();
    last->setStroke(next);
    last = next;
  }
  // 100,000 links and the first object. The loop after it frees the chain from the front, one
  // object at a time, so destructors don't nest as deep as the chain.
  EXPECT_EQ(walk(first).size(), 100'001);
  while (first) first = dynamic_cast<TestSeries*>(Ref<Object>(std::exchange(first, nullptr)->stroke()).get());
}

}  // namespace
}  // namespace sarvik
