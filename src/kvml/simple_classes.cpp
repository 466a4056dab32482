/*
 * Registers the document elements for the five plain value types and converts values to them. A
 * class info serves here as an identity: both functions compare its address with the known ones.
 */
#include "kvml/simple_classes.h"

namespace sarvik {

namespace {
using TextClass = SimpleClass<Value::Kind::Text>;
using NumberClass = SimpleClass<Value::Kind::Number>;
using BooleanClass = SimpleClass<Value::Kind::Boolean>;
using IntClass = SimpleClass<Value::Kind::Int>;
using UIntClass = SimpleClass<Value::Kind::UInt>;

template <class Class>
const ClassInfo& enter(const char* name) {
  return ClassBuilder<Class, Object>("", name).element("mx", name);
}
// Filling this array during static initialization runs enter() for each class, which registers the
// elements.
[[maybe_unused]] const ClassInfo* const registered[] = {
    &enter<TextClass>("String"), &enter<NumberClass>("Number"), &enter<BooleanClass>("Boolean"),
    &enter<IntClass>("int"), &enter<UIntClass>("uint")};
}  // namespace

bool isSimpleClass(const ClassInfo& classInfo) {
  return &classInfo == &TextClass::info() || &classInfo == &NumberClass::info() ||
         &classInfo == &BooleanClass::info() || &classInfo == &IntClass::info() ||
         &classInfo == &UIntClass::info();
}

Value toSimpleValue(const Value& value, const ClassInfo& classInfo) {
  if (&classInfo == &NumberClass::info()) return value.toNumber();
  if (&classInfo == &BooleanClass::info()) return value.toBoolean();
  if (&classInfo == &IntClass::info()) return value.toInt();
  if (&classInfo == &UIntClass::info()) return value.toUInt();
  // Text is the fallback for a class info that matches none above, also one that is not simple, so
  // ask isSimpleClass() first when that matters.
  return value.toText();
}

}  // namespace sarvik
