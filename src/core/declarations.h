#pragma once

#include <array>
#include <string_view>
#include <type_traits>

// What the header of a class with members by name is written with. Its source file holds the registration
// (class_info.h).

// The first line of such a class.
#define KV_OBJECT(Class)                                                               \
 public:                                                                               \
  using Self = Class;                                                                  \
  static const ::sarvik::ClassInfo& staticClass();                                     \
  const ::sarvik::ClassInfo& classInfo() const override {                              \
    return staticClass();                                                              \
  }                                                                                    \
  template <class Builder>                                                             \
  static void registerMembers(Builder&, ::sarvik::detail::Line<0>*) {}                 \
  template <class Derived, std::enable_if_t<!std::is_same_v<Derived, Class>, int> = 0> \
  friend Class* nearestObjectBase(Class*, Derived*) {                                  \
    return nullptr;                                                                    \
  }                                                                                    \
                                                                                       \
 private:

// A whole member in one line: the field `name_` with its initial value, a getter, a setter that announces a
// change, and its entry in the class's table. What follows it is private.
//
//   KV_MEMBER(QString, title, setTitle)
#define KV_MEMBER(Type, name, setName, ...) KV_DETAIL_MEMBER(Type, name, setName, , __VA_ARGS__)

// The same; after a change it calls `method`, which mostly marks a pass.
//
//   KV_MEMBER_THEN(double, maximum, setMaximum, invalidateDisplay, 100)
#define KV_MEMBER_THEN(Type, name, setName, method, ...) \
  KV_DETAIL_MEMBER(Type, name, setName, this->method(), __VA_ARGS__)

// Beside an enumeration that members have as their type: the texts by which documents, scripts and bindings
// know its values, in their order. Writing any other text leaves the member as it is.
//
//   enum class Direction { Horizontal, Vertical };
//   KV_ENUM(Direction, "horizontal", "vertical");
#define KV_ENUM(Type, ...)                            \
  [[maybe_unused]] constexpr auto enumTexts(Type) {   \
    return std::to_array<const char*>({__VA_ARGS__}); \
  }                                                   \
  static_assert(::sarvik::detail::hasValues<Type, enumTexts(Type()).size()>, "one text for each value")

// Each member adds an overload of registerMembers() for its line, which first calls the nearest one above it.
// Being templates, they are compiled only where the class is registered.
#define KV_DETAIL_MEMBER(Type, name, setName, act, ...)                                    \
 public:                                                                                   \
  const Type& name() const {                                                               \
    return name##_;                                                                        \
  }                                                                                        \
  void setName(const Type& value) {                                                        \
    assign(name##_, value, ::sarvik::operator""_n<#name>(), [&] { act; });                 \
  }                                                                                        \
  template <class Builder>                                                                 \
  static void registerMembers(Builder& builder, ::sarvik::detail::Line<__LINE__>*) {       \
    static_assert(__LINE__ <= ::sarvik::detail::lastLine);                                 \
    registerMembers(builder, static_cast<::sarvik::detail::Line<__LINE__ - 1>*>(nullptr)); \
    builder.property(#name, &Self::name, &Self::setName);                                  \
  }                                                                                        \
                                                                                           \
 private:                                                                                  \
  Type name##_ = Type(__VA_ARGS__);

namespace sarvik::detail {

constexpr int lastLine = 500;

template <int number>
struct Line : Line<number - 1> {};
template <>
struct Line<0> {};

// The compiler writes a value that has no name as "(Type)7".
template <auto value>
constexpr bool isNamed() {
  constexpr std::string_view signature = __PRETTY_FUNCTION__;
  return signature[signature.find_last_not_of("0123456789]")] != ')';
}
template <class Enum, size_t count>
constexpr bool hasValues = isNamed<Enum(count - 1)>() && !isNamed<Enum(count)>();

}  // namespace sarvik::detail
