/*
 * Computes what a logic group is worth from its operands and the text of its operation.
 * computeLogic() gathers the values, settles equality, concatenation and the boolean operations
 * itself, and passes the rest on to calculate() as numbers. Null operands are skipped.
 */
#include "canvas/properties/logic.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace sarvik {

namespace {

using Numbers = std::vector<double>;

// Each value is compared with the first one only. None or a single one count as equal.
bool areAllEqual(const std::vector<Value>& values) {
  return values.size() < 2 || std::all_of(values.begin() + 1, values.end(), [&](const Value& value) {
           return looselyEqual(value, values.front());
         });
}

QString joined(const std::vector<Value>& values) {
  QString text = QStringLiteral("");
  for (const Value& value : values) text += value.toText();
  return text;
}

template <class Operation>
double ofFirstTwo(const Numbers& numbers, Operation operation) {
  // Operands after the second are ignored: 10, 4, 3 with "-" give 6. A single operand is the
  // result itself.
  if (numbers.empty()) return 0;
  return numbers.size() == 1 ? numbers[0] : operation(numbers[0], numbers[1]);
}

template <class Order>
bool isChain(const Numbers& numbers, Order order) {
  // Looks for a neighbouring pair that breaks the order, so 5, 3, 1 passes for ">" and 5, 3, 3
  // does not. Fewer than two numbers pass.
  return std::ranges::adjacent_find(numbers, std::not_fn(order)) == numbers.end();
}

Value calculate(const QString& operation, Numbers numbers) {
  if (operation == u"+") return std::accumulate(numbers.begin(), numbers.end(), 0.0);
  if (operation == u"*") return std::accumulate(numbers.begin(), numbers.end(), 1.0, std::multiplies());
  if (operation == u"-") return ofFirstTwo(numbers, std::minus());
  if (operation == u"/") return ofFirstTwo(numbers, std::divides());
  if (operation == u"mod") return ofFirstTwo(numbers, [](double a, double b) { return std::fmod(a, b); });

  // What compares leaves out operands that are no numbers.
  constexpr double infinity = std::numeric_limits<double>::infinity();
  // The arithmetic has returned above, so there a NaN still carries through to the result, while
  // 5, NaN, 3 with ">" compares 5 with 3.
  std::erase_if(numbers, [](double number) { return std::isnan(number); });
  // Without numbers the result is the value that any number would beat.
  if (operation == u"max") return numbers.empty() ? -infinity : std::ranges::max(numbers);
  if (operation == u"min") return numbers.empty() ? infinity : std::ranges::min(numbers);
  if (operation == u">") return isChain(numbers, std::greater());
  if (operation == u">=") return isChain(numbers, std::greater_equal());
  if (operation == u"<") return isChain(numbers, std::less());
  if (operation == u"<=") return isChain(numbers, std::less_equal());
  return {};
}

}  // namespace

Value computeLogic(const QString& operation, const DynamicProperty::Operands& operands) {
  const bool takesAllTypes = operation == u"==" || operation == u"!=";
  std::vector<Value> values;
  // Operands that are not basic count for equality alone, as the other operations convert to text,
  // booleans or numbers.
  for (const auto& operand : operands)
    if (operand && (takesAllTypes || operand->isBasic())) values.push_back(operand->value());

  // "!=" is the plain opposite of "==": 1, 1, 2 give true although two of them are equal.
  if (takesAllTypes) return areAllEqual(values) == (operation == u"==");
  if (operation == u"concat") return joined(values);
  // Without operands "and" is true and "or" is false.
  if (operation == u"and" || operation == u"&&") return std::ranges::all_of(values, &Value::toBoolean);
  if (operation == u"or" || operation == u"||") return std::ranges::any_of(values, &Value::toBoolean);
  Numbers numbers;
  for (const Value& value : values) numbers.push_back(value.toNumber());
  return calculate(operation, std::move(numbers));
}

}  // namespace sarvik
