/*
 * Registers element classes for plain values and tells which kind of value each stands for. A
 * class is recognised by the address of its ClassInfo.
 */
#include "kvml/markup/simple_classes.h"

namespace sarvik {

namespace {
// Each kind makes a type of its own, so that each gets a separate ClassInfo.
template <Value::Kind kind>
struct SimpleClass {
  SimpleClass() = delete;
};

template <Value::Kind kind>
const ClassInfo& enter(const char* name) {
  return ClassBuilder<SimpleClass<kind>, Object>("", name).element("mx", name);
}

const std::pair<const ClassInfo*, Value::Kind> simpleClasses[] = {
    {&enter<Value::Kind::Text>("String"), Value::Kind::Text},
    {&enter<Value::Kind::Number>("Number"), Value::Kind::Number},
    {&enter<Value::Kind::Boolean>("Boolean"), Value::Kind::Boolean},
    {&enter<Value::Kind::Int>("int"), Value::Kind::Int},
    {&enter<Value::Kind::UInt>("uint"), Value::Kind::UInt}};
}  // namespace

Value::Kind simpleKind(const ClassInfo& classInfo) {
  for (const auto& [info, kind] : simpleClasses)
    if (info == &classInfo) return kind;
  return Value::Kind::Undefined;
}

bool isSimpleProperty(const Property& property) {
  // A type name that no class is registered for counts as not simple.
  const ClassInfo* declared = ClassInfo::find(property.type());
  return declared && isSimpleClass(*declared);
}

}  // namespace sarvik
