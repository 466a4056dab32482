/*
 * Tests how a logic group computes its value from the properties that follow it in a collection.
 * The first test runs a table of operations, the second follows one sum through changes of value,
 * order and sharing; both move a manual clock on before they read a result.
 */
#include <gtest/gtest.h>

#include "canvas/properties/dynamic_property.h"
#include "canvas/properties/dynamic_property_collection.h"
#include "core/clock.h"

namespace sarvik {
namespace {

Ref<DynamicProperty> operand(const Value& value, const char* type = "string") {
  return make<DynamicProperty>("operand", type, type, value);
}

Ref<DynamicProperty> logicGroup(const char* operation) {
  auto group = operand(nullptr, "LogicGroup");
  group->setLogic(operation);
  return group;
}

TEST(Logic, ComputesOverTheOperands) {
  ManualClock clock;
  // A trigger is no operand of the sum, so "2" and "3" still give 5; while it is false it makes
  // "==" false although 2 equals 2.
  const Value trigger = operand(false, "trigger");
  // Results are compared as text, which covers NaN, the infinities and null too. With "-" the
  // first two operands count: 10, 4, 1 gives 6.
  const struct {
    const char* operation;
    std::vector<Value> operands;
    const char* result;
  } cases[] = {
      {"concat", {"a", nullptr, 1.5}, "anull1.5"},
      {"concat", {}, ""},
      {"+", {"2", "3", trigger}, "5"},
      {"+", {2, "x"}, "NaN"},
      {"==", {"2", 2}, "true"},
      {"==", {"2", 2, trigger}, "false"},
      {"!=", {1}, "false"},
      {"and", {}, "true"},
      {"&&", {"false", 0}, "false"},
      {"or", {}, "false"},
      {"||", {"", "false"}, "true"},
      {"-", {10, 4, 1}, "6"},
      {"-", {10}, "10"},
      {"*", {2, 3, 4}, "24"},
      {"/", {1, 0}, "Infinity"},
      {"/", {}, "0"},
      {"mod", {-7, 3}, "-1"},
      {"max", {"x"}, "-Infinity"},
      {"min", {4, "x", 3}, "3"},
      {">", {5, "x", 3}, "true"},
      {">", {5, 5}, "false"},
      {">=", {5, 5}, "true"},
      {"<", {1, 2, 2}, "false"},
      {"<=", {1, 2, 2}, "true"},
      {"unknown", {1}, "null"},
  };
  for (const auto& [operation, operands, result] : cases) {
    const auto group = logicGroup(operation);
    const auto list = make<DynamicPropertyCollection>();
    list->addItem(group);
    for (const Value& value : operands) list->addItem(value.isObject() ? value : Value(operand(value)));
    clock.advance(100);
    EXPECT_EQ(group->value().toText(), result) << operation;
  }
}

TEST(Logic, OperandsAreThoseUpToTheNextHeading) {
  ManualClock clock;
  const auto sum = logicGroup("+"), a = operand(1), b = operand(2), beyond = operand(40);
  // The heading ends the range, so 40 stays out: 1 + 2 gives 3.
  const auto list = make<DynamicPropertyCollection>(
      std::vector<Value>{sum, a, b, operand(nullptr, "DynamicPropertyGroupEditor"), beyond});
  clock.advance(100);
  EXPECT_EQ(sum->value().toNumber(), 3);
  b->setValue(5);
  clock.advance(100);
  EXPECT_EQ(sum->value().toNumber(), 6);

  // The operand a now stands before the group, outside its range, which leaves b alone with 5.
  list->moveItem(1, 0);
  clock.advance(100);
  EXPECT_EQ(sum->value().toNumber(), 5);
  EXPECT_FALSE(a->logicParent());

  sum->setShared(true);
  b->setValue(7);
  clock.advance(100);
  EXPECT_EQ(sum->value().toNumber(), 5) << "a shared group takes its value from outside";
}

}  // namespace
}  // namespace sarvik
