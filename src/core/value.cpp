/*
 * Converts a dynamically typed value to text, number or boolean and compares two of them. The
 * value is a variant, and the conversions choose by the index of the alternative it holds. Objects
 * answer through their own toText(), valueOf() and equals(), so a conversion may call back into
 * this code for nested values.
 */
#include "core/value.h"

#include "core/class_info.h"
#include "core/function.h"
#include "core/list.h"
#include "core/nesting.h"
#include "core/numbers.h"
#include "core/record.h"

namespace sarvik {

// The guard lives until the nested conversion returns, so each level below counts. Past the limit
// the text is empty, and in objectToNumber() the number is NaN.
static QString objectToText(const Object& object) {
  const Nesting nesting(object);
  return nesting.isTooDeep() ? QStringLiteral("") : object.toText();
}

static double objectToNumber(const Object& object) {
  const Nesting nesting(object);
  return nesting.isTooDeep() ? std::numeric_limits<double>::quiet_NaN() : object.valueOf().toNumber();
}

// A null string becomes the null value, which reads as "null"; an empty one stays text.
Value::Value(const QString& text) {
  if (text.isNull())
    data_ = nullptr;
  else
    data_ = text;
}

Value::Value(const ClassInfo* classInfo) {
  if (classInfo)
    data_ = classInfo;
  else
    data_ = nullptr;
}

Value::Kind Value::kind() const {
  // Stands in the order of the variant's alternatives, as do the case numbers in toText() and
  // toNumber(). A new alternative must be fitted into all three.
  static constexpr Kind simple[] = {Kind::Undefined, Kind::Null, Kind::Boolean, Kind::Number, Kind::Int,
                                    Kind::UInt,      Kind::Text, Kind::Date,    Kind::Class};
  if (!isObject()) return simple[data_.index()];
  if (as<List>()) return Kind::List;
  if (as<Record>()) return Kind::Record;
  if (as<Function>()) return Kind::Function;
  return Kind::Object;
}

QString Value::toText() const {
  switch (data_.index()) {
    case 0:
      return QStringLiteral("undefined");
    case 1:
      return QStringLiteral("null");
    case 2:
      return std::get<bool>(data_) ? QStringLiteral("true") : QStringLiteral("false");
    case 3:
      return numberToText(std::get<double>(data_));
    case 4:
      return QString::number(std::get<int32_t>(data_));
    case 5:
      return QString::number(std::get<uint32_t>(data_));
    case 6:
      return std::get<QString>(data_);
    case 7:
      return dateToText(std::get<Date>(data_));
    case 8:
      return QStringLiteral("[class %1]").arg(classInfo()->shortName());
    default:
      return objectToText(*object());
  }
}

// Undefined and classes fall to NaN, while null gives 0.
double Value::toNumber() const {
  switch (data_.index()) {
    case 1:
      return 0;
    case 2:
      return std::get<bool>(data_);
    case 3:
      return std::get<double>(data_);
    case 4:
      return std::get<int32_t>(data_);
    case 5:
      return std::get<uint32_t>(data_);
    case 6:
      return textToNumber(std::get<QString>(data_));
    case 7:
      return std::get<Date>(data_).time;
    case 9:
      return objectToNumber(*object());
    default:
      return std::numeric_limits<double>::quiet_NaN();
  }
}

int32_t Value::toInt() const {
  // Other kinds go by way of double, which holds each 32-bit integer exactly.
  if (auto* number = std::get_if<int32_t>(&data_)) return *number;
  return toInt32(toNumber());
}

uint32_t Value::toUInt() const {
  if (auto* number = std::get_if<uint32_t>(&data_)) return *number;
  return toUInt32(toNumber());
}

bool Value::toBoolean() const {
  if (isNone()) return false;
  if (auto* flag = std::get_if<bool>(&data_)) return *flag;
  // Only the empty text is false: "0" and "false" are both true.
  if (auto* text = std::get_if<QString>(&data_)) return !text->isEmpty();
  // Dates, classes and objects are true whatever they hold; valueOf() is not asked.
  if (!isNumber()) return true;
  const double number = toNumber();
  return number != 0 && !std::isnan(number);
}

Object* Value::object() const {
  auto* held = std::get_if<Ref<Object>>(&data_);
  return held ? held->get() : nullptr;
}

const ClassInfo* Value::classInfo() const {
  auto* held = std::get_if<const ClassInfo*>(&data_);
  return held ? *held : nullptr;
}

Date Value::date() const {
  auto* held = std::get_if<Date>(&data_);
  return held ? *held : Date{std::numeric_limits<double>::quiet_NaN()};
}

// Numbers compare across their kinds, so the int 1 equals the double 1.0, and NaN equals nothing.
// The rest must hold the same alternative, which keeps null apart from undefined.
bool strictlyEqual(const Value& a, const Value& b) {
  if (a.isNumber() && b.isNumber()) return a.toNumber() == b.toNumber();
  if (a.isObject() && b.isObject()) return a.object()->equals(*b.object());
  return a.data_ == b.data_;
}

bool same(const Value& a, const Value& b) {
  if (a.isNumber() && b.isNumber()) return same(a.toNumber(), b.toNumber());
  if (a.isDate() && b.isDate()) return same(a.date().time, b.date().time);
  return strictlyEqual(a, b);
}

bool looselyEqual(const Value& a, const Value& b) {
  // Must come before the numeric comparison: null equals undefined but not 0, though toNumber()
  // makes 0 of it.
  if (a.isNone() || b.isNone()) return a.isNone() && b.isNone();
  if (a.data_.index() == b.data_.index()) return strictlyEqual(a, b);
  // The object is replaced by its valueOf() and the comparison starts over, so the rules below
  // apply to what it stands for.
  if (a.isObject() && b.isSimple()) return looselyEqual(a.object()->valueOf(), b);
  if (b.isObject() && a.isSimple()) return looselyEqual(a, b.object()->valueOf());
  if (a.isDate() && b.isText()) return a.toText() == b.toText();
  if (a.isText() && b.isDate()) return a.toText() == b.toText();
  if (a.isObject() || b.isObject() || a.classInfo() || b.classInfo()) return false;
  // What is left compares as numbers: true equals 1, and a date equals the number of its time.
  return a.toNumber() == b.toNumber();
}

}  // namespace sarvik
