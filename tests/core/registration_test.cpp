/*
 * Checks how classes enter their members and how registration refuses mistakes. Valve goes through
 * KV_REGISTER and is used by name, while Unregistered defines staticClass() by hand, so the death
 * tests can run a ClassBuilder on a class that already has a limit member.
 */
#include <gtest/gtest.h>

#include "core/class_info.h"

namespace sarvik {
namespace {

enum class Flow : uint8_t { Closed, Open };
KV_ENUM(Flow, "closed", "open");

class Valve : public Object {
  KV_OBJECT(Valve)
  KV_MEMBER(QString, tag, setTag)
  KV_MEMBER_THEN(Flow, flow, setFlow, moved, Flow::Closed)
  KV_MEMBER(double, limit, setLimit, 100)

 public:
  int moves = 0;

 private:
  void moved() { ++moves; }
};
KV_REGISTER(Valve, Object, "test").member("tag").transient();

class Unregistered : public Object {
  KV_OBJECT(Unregistered)
  KV_MEMBER(double, limit, setLimit, 100)
};
const ClassInfo& Unregistered::staticClass() {
  return classInfoOf<Unregistered>();
}

TEST(Registration, EntersMembersFromTheirOneLine) {
  QStringList names;
  // Properties come back sorted by name, not in the order of declaration, which is tag, flow,
  // limit.
  for (const Property* property : Valve::staticClass().properties()) names += property->name.text();
  EXPECT_EQ(names, QStringList({"flow", "limit", "tag"}));

  const auto valve = make<Valve>();
  // The second "open" changes nothing and "ajar" names no Flow, so just the first of the three
  // sets calls moved().
  for (const char* text : {"open", "open", "ajar"}) valve->set("flow"_n, text);
  EXPECT_EQ(valve->flow(), Flow::Open);
  EXPECT_EQ(valve->get("flow"_n).toText(), "open");
  EXPECT_EQ(valve->moves, 1);
}

TEST(RegistrationDeathTest, RefusesMistakes) {
  using Builder = ClassBuilder<Unregistered, Object>;
  EXPECT_DEATH(Builder("", "Pump").property("limit", &Unregistered::limit),
               "Pump registers .* 'limit' twice");
  EXPECT_DEATH(Builder("", "Pump").member("limt"), "Pump has no member 'limt'");
  EXPECT_DEATH(Unregistered::staticClass().property("limit"_n), "while classes still register");
}

}  // namespace
}  // namespace sarvik
