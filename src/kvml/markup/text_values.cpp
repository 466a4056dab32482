/*
 * Converts the texts of a document into values, with one function for each place where a text can
 * stand. Properties go by the name of their declared type, styles by their StyleType, and element
 * content by the simple kind of its class. Names of classes and methods are looked up among the
 * registered ones, and an unknown name ends in an Error.
 */
#include "kvml/markup/text_values.h"

#include "core/error.h"
#include "core/factory.h"
#include "core/function.h"
#include "core/numbers.h"
#include "kvml/markup/simple_classes.h"

namespace sarvik {

namespace {

const ClassInfo& classNamed(const QString& name) {
  if (const ClassInfo* info = ClassInfo::find(name)) return *info;
  throw Error(QStringLiteral("There is no class '%1'").arg(name));
}

// A method of an object made for it. Its text form is the name that documents give it.
class NamedMethod : public Function {
 public:
  NamedMethod(Ref<Object> object, Name name) : object_(std::move(object)), name_(name) {}
  Value invoke(const Arguments& arguments) const override { return object_->call(name_, arguments); }
  QString toText() const override { return name_.text(); }

 private:
  // Held here so that the object lives as long as the function that calls it.
  Ref<Object> object_;
  Name name_;
};

// Only registered methods: documents come from outside.
Value methodNamed(const ClassInfo& owner, const QString& name) {
  const Name method = Name::known(name);
  if (!owner.method(method))
    throw Error(QStringLiteral("Class '%1' has no method '%2'").arg(owner.shortName(), name));
  // The name is checked first, so a wrong one makes no object. Each text gets an object of its
  // own, and two functions share no state.
  return make<NamedMethod>(owner.create(), method);
}

}  // namespace

Value propertyFromText(const ClassInfo& owner, const Property& property, const QString& text) {
  const QString type = property.type();
  if (type == u"String") return text;
  if (type == u"Number") return parseFloat(text);
  // Exact, so "True" gives false here, while contentFromText ignores case.
  if (type == u"Boolean") return text == u"true";
  if (type == u"int") return parseInt(text);
  if (type == u"uint") return toUInt32(parseInt(text));
  if (type == u"*" || type == u"Object") return untypedFromText(text);
  if (type == u"Class") return classNamed(text);
  if (type == u"Function") return methodNamed(owner, text);
  if (type == u"IFactory") return make<ClassFactory>(classNamed(text));
  throw Error(QStringLiteral("Could not extract string value. Unknown type '%1'").arg(type));
}

Value untypedFromText(const QString& text) {
  if (text == u"true") return true;
  if (text == u"false") return false;
  // "12" and "1e3" become numbers; "12px" stays a text.
  return isStrictNumber(text) ? Value(parseFloat(text)) : Value(text);
}

Value styleFromText(StyleType type, const QString& text) {
  switch (type) {
    case StyleType::Number:
      return parseFloat(text);
    case StyleType::Color:
      // getInt gives a signed number, and the cast brings back the unsigned colour: "#FFFFFFFF"
      // comes as -1 and leaves as 0xFFFFFFFF.
      return static_cast<uint32_t>(getInt(text));
    case StyleType::Boolean:
      return text == u"true";
    case StyleType::Class:
      return classNamed(text);
    default:
      return text;
  }
}

Value contentFromText(const ClassInfo& classInfo, const QString& text) {
  switch (simpleKind(classInfo)) {
    case Value::Kind::Number:
      return parseFloat(text);
    case Value::Kind::Int:
      return toInt32(parseInt(text));
    case Value::Kind::UInt:
      return toUInt32(parseInt(text));
    case Value::Kind::Boolean:
      return text.compare(u"true", Qt::CaseInsensitive) == 0;
    default:
      return text;
  }
}

int32_t getInt(const QString& text) {
  const bool isHexadecimal = text.contains(u'#') || text.contains(u"0x");
  const qsizetype hash = text.indexOf(u'#');
  // Only the first "#" is replaced: "#FF" becomes "0xFF", which is 255 in base 16.
  return toInt32(parseInt(hash < 0 ? text : QString(text).replace(hash, 1, QStringLiteral("0x")),
                          isHexadecimal ? 16 : 10));
}

// Walks the text once from left to right. For "-1.5e3" the sign, "1", the point, "5", "e" and "3"
// move the position to 6, the size of the text, so it is a number.
bool isStrictNumber(QStringView text) {
  qsizetype position = 0;
  const auto skip = [&](auto&& test) {
    const qsizetype start = position;
    while (position < text.size() && test(text[position])) ++position;
    return position - start;
  };
  const auto isDigit = [](QChar c) { return c >= u'0' && c <= u'9'; };
  const auto skipOne = [&](QStringView characters) {
    const bool found = position < text.size() && characters.contains(text[position]);
    position += found;
    return found;
  };
  skipOne(u"+-");
  const qsizetype whole = skip(isDigit);
  // After a point there must be digits, otherwise before it: ".5" passes, while "5." and an empty
  // text fail.
  if (!(skipOne(u".") ? skip(isDigit) : whole)) return false;
  if (skipOne(u"eE")) {
    skipOne(u"+-");
    if (!skip(isDigit)) return false;
  }
  // Anything left over makes it no number: "12px" stops at 2 of 4.
  return position == text.size();
}

}  // namespace sarvik
