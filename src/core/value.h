#pragma once

#include <QString>
#include <cstdint>
#include <type_traits>
#include <variant>
#include <vector>

#include "core/ref.h"

namespace sarvik {

class ClassInfo;
class Function;
class List;
class Record;

// An instant: milliseconds since 1970-01-01 00:00 UTC, not-a-number when there is none.
struct Date {
  double time;
  friend bool operator==(Date, Date) = default;
};

// What members, styles, rows and scripts hold. Undefined, null and "" are three different things, and so are
// the three kinds of number; text forms and conversions are those of ECMAScript.
class Value {
 public:
  enum class Kind : uint8_t {
    Undefined,
    Null,
    Boolean,
    Number,
    Int,
    UInt,
    Text,
    Date,
    Class,
    List,
    Record,
    Function,
    Object
  };

  Value() = default;
  Value(std::nullptr_t) : data_(nullptr) {}
  template <std::same_as<bool> B>
  Value(B value) : data_(value) {}
  Value(double value) : data_(value) {}
  Value(int32_t value) : data_(value) {}
  Value(uint32_t value) : data_(value) {}
  Value(const char* text) : data_(QString::fromUtf8(text)) {}
  Value(const QString& text);  // a null QString is null
  Value(Date date) : data_(date) {}
  Value(const ClassInfo* classInfo);
  Value(const ClassInfo& classInfo) : Value(&classInfo) {}
  Value(Ref<Object> object) {
    if (object)
      data_ = std::move(object);
    else
      data_ = nullptr;
  }
  template <class T>
  requires std::convertible_to<T*, Object*> Value(T* object) : Value(Ref<Object>(object)) {}
  template <class T>
  requires std::convertible_to<T*, Object*> Value(const Ref<T>& object) : Value(Ref<Object>(object)) {}
  template <class T>
  requires std::convertible_to<T*, Object*> Value(const WeakRef<T>& object)
      : Value(Ref<Object>(object.get())) {}

  Kind kind() const;
  bool isUndefined() const { return data_.index() == 0; }
  bool isNull() const { return data_.index() == 1; }
  bool isNone() const { return data_.index() <= 1; }  // undefined or null
  bool isBoolean() const { return std::holds_alternative<bool>(data_); }
  bool isNumber() const { return data_.index() >= 3 && data_.index() <= 5; }  // of any of the three kinds
  bool isText() const { return std::holds_alternative<QString>(data_); }
  bool isDate() const { return std::holds_alternative<Date>(data_); }
  // Lists, records, functions too.
  bool isObject() const { return std::holds_alternative<Ref<Object>>(data_); }
  bool isSimple() const { return isBoolean() || isNumber() || isText(); }

  // ECMAScript's conversions. The first two call an object's valueOf() and toText().
  QString toText() const;
  double toNumber() const;
  int32_t toInt() const;
  uint32_t toUInt() const;
  bool toBoolean() const;  // truth: not 0, NaN, "", none

  // What it holds, or nothing of that kind.
  Object* object() const;
  const ClassInfo* classInfo() const;
  Date date() const;  // not-a-number when it is no date
  template <class T>
  T* as() const {
    return dynamic_cast<T*>(object());
  }

  // Strict equality takes the three kinds of number as one; objects are equal by identity.
  friend bool strictlyEqual(const Value& a, const Value& b);
  friend bool looselyEqual(const Value& a, const Value& b);
  // What an observable property asks before it announces: strict, but NaN equals NaN.
  friend bool same(const Value& a, const Value& b);

 private:
  std::variant<std::monostate, std::nullptr_t, bool, double, int32_t, uint32_t, QString, Date,
               const ClassInfo*, Ref<Object>>
      data_;
};

bool strictlyEqual(const Value& a, const Value& b);
bool looselyEqual(const Value& a, const Value& b);
bool same(const Value& a, const Value& b);

using Arguments = std::vector<Value>;

// Whether a setter has nothing to do: `if (same(value_, value)) return;`
inline bool same(double a, double b) {
  return a == b || (a != a && b != b);
}
inline bool same(const QString& a, const QString& b) {
  return a == b && a.isNull() == b.isNull();
}
template <class T>
requires(!std::same_as<T, Value> && !std::same_as<T, QString> &&
         !std::floating_point<T>) bool same(const T& a, const std::type_identity_t<T>& b) {
  return a == b;
}

}  // namespace sarvik

#include "core/object.h"  // a value counts the object that it holds
