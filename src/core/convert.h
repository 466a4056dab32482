/*
 * Converts between C++ member types and Value, and names those types as text. Each conversion
 * picks its branch at compile time from the member's type alone, so a type that no branch covers
 * is a compile error. Enumerations travel as their texts, which KV_ENUM supplies, and pointers and
 * references to objects share one branch through Pointee.
 */
#pragma once

#include <optional>
#include <type_traits>

#include "core/value.h"

namespace sarvik {

class Name;

// Between members as C++ declares them and values. Writing a member converts by ECMAScript's rules; what does
// not fit becomes none, and nothing throws.
namespace detail {
// Left empty so that a type that is no pointer merely fails ObjectPointer instead of breaking the
// build.
template <class T>
struct Pointee {};
template <class T>
struct Pointee<T*> {
  using Type = T;
};
template <class T>
struct Pointee<Ref<T>> {
  using Type = T;
};
template <class T>
struct Pointee<WeakRef<T>> {
  using Type = T;
};
// Class descriptions are pointers too but are values of their own kind, so they are kept out,
// const or not.
template <class T>
concept ObjectPointer = requires {
  typename Pointee<T>::Type;
}
&&!std::is_same_v<std::remove_const_t<typename Pointee<T>::Type>, ClassInfo>;
}  // namespace detail

// Of an enumeration with KV_ENUM.
template <class Enum>
QString enumText(Enum value) {
  // The value is the index, so the enumeration must count from 0 without gaps.
  return QString::fromUtf8(enumTexts(value)[static_cast<size_t>(value)]);
}

template <class Enum>
std::optional<Enum> enumFromText(const QString& text) {
  // The argument only selects the overload. With the texts "horizontal" and "vertical", "vertical"
  // gives index 1 and "Vertical" gives none.
  constexpr auto texts = enumTexts(Enum());
  for (size_t index = 0; index < texts.size(); ++index)
    if (text == QLatin1String(texts[index])) return static_cast<Enum>(index);
  return {};
}

template <class T>
Value toValue(const T& value) {
  if constexpr (std::is_enum_v<T>)
    return enumText(value);
  else if constexpr (std::is_same_v<T, Name>)
    return Value(value.text());
  else if constexpr (std::is_same_v<T, float>)
    return Value(static_cast<double>(value));
  else
    return Value(value);
}

// bool has to come before the unsigned branch, because C++ counts it as an unsigned type; likewise
// ClassInfo pointers before the last branch. An unknown enumeration text yields the value 0, so a
// caller that must notice it uses enumFromText(). Narrow integers keep the low bits: 300 becomes
// 44 in a uint8_t.
template <class T>
T fromValue(const Value& value) {
  if constexpr (std::is_same_v<T, Value>)
    return value;
  else if constexpr (std::is_same_v<T, bool>)
    return value.toBoolean();
  else if constexpr (std::is_floating_point_v<T>)
    return static_cast<T>(value.toNumber());
  else if constexpr (std::is_enum_v<T>)
    return enumFromText<T>(value.toText()).value_or(T());
  else if constexpr (std::is_unsigned_v<T>)
    return static_cast<T>(value.toUInt());
  else if constexpr (std::is_integral_v<T>)
    return static_cast<T>(value.toInt());
  else if constexpr (std::is_same_v<T, QString>)
    return value.isNone() ? QString() : value.toText();
  else if constexpr (std::is_same_v<T, Name>)
    return value.isNone() ? Name() : Name(value.toText());
  else if constexpr (std::is_same_v<T, Date>)
    return value.date();
  else if constexpr (std::is_same_v<T, const ClassInfo*>)
    return value.classInfo();
  else
    return T(value.as<typename detail::Pointee<T>::Type>());
}

// The declared type's text: "String", "Number", "Boolean", "int", "uint", "Date", "Class", "*", or a
// qualified name.
template <class T>
QString typeName() {
  // The order matters as in fromValue(): bool would otherwise be called "uint". The last branch
  // needs the complete class, for its staticClass().
  if constexpr (std::is_same_v<T, Value>)
    return QStringLiteral("*");
  else if constexpr (std::is_same_v<T, bool>)
    return QStringLiteral("Boolean");
  else if constexpr (std::is_floating_point_v<T>)
    return QStringLiteral("Number");
  else if constexpr (std::is_unsigned_v<T>)
    return QStringLiteral("uint");
  else if constexpr (std::is_integral_v<T>)
    return QStringLiteral("int");
  else if constexpr (std::is_same_v<T, QString> || std::is_same_v<T, Name> || std::is_enum_v<T>)
    return QStringLiteral("String");
  else if constexpr (std::is_same_v<T, Date>)
    return QStringLiteral("Date");
  else if constexpr (std::is_same_v<T, const ClassInfo*>)
    return QStringLiteral("Class");
  else
    return detail::Pointee<T>::Type::staticClass().qualifiedName();
}

}  // namespace sarvik
