#pragma once

#include "core/class_info.h"

namespace sarvik {

// What the registration of a class is written with; see KV_REGISTER.
template <class Class, class Base>
class ClassBuilder {
 public:
  ClassBuilder(const char* package, const char* name) {
    info_.enter(package, name);
    if constexpr (!std::is_same_v<Class, Base>) info_.base_ = &Base::staticClass();
    if constexpr (std::is_default_constructible_v<Class> && !std::is_abstract_v<Class>)
      info_.maker_ = [](const Arguments&) { return Ref<Object>(make<Class>()); };
    if constexpr (std::is_base_of_v<Object, Class> && !std::is_same_v<Class, Object>) {
      static_assert(std::is_same_v<decltype(nearestObjectBase(self, self)), Base*>,
                    "KV_REGISTER must name the nearest base class that has KV_OBJECT");
      Class::registerMembers(*this, static_cast<detail::Line<detail::lastLine>*>(nullptr));
    }
  }
  ClassBuilder(const ClassBuilder&) = delete;
  ~ClassBuilder() { info_.whole_ = true; }
  operator const ClassInfo&() const { return info_; }

  // --- properties. Documents store them in this order. ---
  template <class Getter>
  ClassBuilder& property(const char* name, Getter getter) {
    using Type = std::remove_cvref_t<std::invoke_result_t<Getter, const Class&>>;
    declare<Type>(name).read = [getter](const Object& object) -> Value {
      return toValue<Type>(std::invoke(getter, static_cast<const Class&>(object)));
    };
    return *this;
  }
  template <class Getter, class Setter>
  ClassBuilder& property(const char* name, Getter getter, Setter setter) {
    property(name, getter);
    last().write = writer(setter);
    return *this;
  }
  template <class Result, class C, class Type>
  ClassBuilder& writeOnly(const char* name, Result (C::*setter)(Type)) {
    declare<std::remove_cvref_t<Type>>(name).write = writer(setter);
    return *this;
  }
  // One of the class's KV_MEMBERs, to say more about it. It takes its place in the order here.
  ClassBuilder& member(const char* name) {
    info_.moveToEnd(name);
    return *this;
  }

  // --- about the property named last ---
  ClassBuilder& type(const char* text) { return set(last().typeOverride, QString::fromUtf8(text)); }
  ClassBuilder& changes(const char* event) { return add(last().changeEvents, event); }
  ClassBuilder& percentProxy(const char* name) { return set(last().percentProxy, name); }
  ClassBuilder& everyWrite() { return set(last().everyWrite, true); }
  ClassBuilder& silent() { return set(last().silent, true); }
  ClassBuilder& readOnly() { return set(last().write, nullptr); }  // by name; C++ keeps its setter
  // Saving keeps a binding on it, but not its value.
  ClassBuilder& bindingOnly() { return set(last().storage, Storage::BindingOnly); }
  // State of the running program: not saved, copied, walked or inspected.
  ClassBuilder& transient() { return set(last().storage, Storage::Nothing); }
  template <class Feature>
  ClassBuilder& with(Feature feature) {
    last().features.add(std::move(feature));
    return *this;
  }

  // --- styles ---
  ClassBuilder& style(const char* name, StyleType type, const Value& initial = {}) {
    info_.addStyle({.name = name, .type = type, .initial = initial});
    return *this;
  }
  // Components that do not set a style of this name take their parent's.
  ClassBuilder& inheritedStyle(const char* name, StyleType type, const Value& initial = {}) {
    info_.addStyle({.name = name, .type = type, .inherits = true, .initial = initial});
    return *this;
  }

  // --- the class ---
  // The method takes the arguments as they come, or typed ones; missing ones are undefined.
  template <class Result, class C, class... Parameters>
  ClassBuilder& method(const char* name, Result (C::*function)(Parameters...)) {
    return addMethod<Result, Parameters...>(name, function);
  }
  template <class Result, class C, class... Parameters>
  ClassBuilder& method(const char* name, Result (C::*function)(Parameters...) const) {
    return addMethod<Result, Parameters...>(name, function);
  }
  ClassBuilder& event(const char* name) { return add(info_.events_, name); }
  ClassBuilder& effect(const char* name) { return add(info_.effects_, name); }
  ClassBuilder& element(const char* prefix, const char* name) {
    return add(info_.elements_, Element{QString::fromUtf8(prefix), QString::fromUtf8(name)});
  }
  template <class Interface>
  ClassBuilder& implements() {
    static_assert(std::is_base_of_v<Interface, Class>);
    return add(info_.interfaces_, &Interface::staticClass());
  }
  ClassBuilder& dynamic() { return set(info_.dynamic_, true); }
  ClassBuilder& abstract() { return set(info_.maker_, nullptr); }
  ClassBuilder& maker(std::function<Ref<Object>(const Arguments&)> maker) {
    return set(info_.maker_, std::move(maker));
  }
  template <class Feature>
  ClassBuilder& feature(Feature feature) {
    info_.features_.add(std::move(feature));
    return *this;
  }
  // Registrations that several classes share: `function` takes the builder and adds to it.
  template <class Function>
  ClassBuilder& include(Function function) {
    function(*this);
    return *this;
  }

 private:
  static constexpr Class* self = nullptr;

  template <class Field, class T>
  ClassBuilder& set(Field& field, T&& value) {
    field = std::forward<T>(value);
    return *this;
  }
  template <class List, class T>
  ClassBuilder& add(List& list, T&& value) {
    list.emplace_back(std::forward<T>(value));
    return *this;
  }
  Property& last() { return info_.properties_.back(); }

  template <class Type>
  Property& declare(const char* name) {
    Property& property = info_.addProperty(name);
    property.declaredType = &typeName<Type>;
    if constexpr (std::is_enum_v<Type>)
      for (const char* text : enumTexts(Type())) property.choices.append(QString::fromUtf8(text));
    return property;
  }

  template <class Result, class C, class Parameter>
  static std::function<void(Object&, const Value&)> writer(Result (C::*setter)(Parameter)) {
    using Type = std::remove_cvref_t<Parameter>;
    return [setter](Object& object, const Value& value) {
      if constexpr (std::is_enum_v<Type>)
        if (!enumFromText<Type>(value.toText())) return;
      (static_cast<Class&>(object).*setter)(fromValue<Type>(value));
    };
  }
  // For a member that another object holds: a function of the object and the value.
  template <class Setter>
  static std::function<void(Object&, const Value&)> writer(Setter setter) {
    return [setter](Object& object, const Value& value) { setter(static_cast<Class&>(object), value); };
  }

  template <class Result, class... Parameters, class Function>
  ClassBuilder& addMethod(const char* name, Function function) {
    info_.addMethod(
        {name, [function](Object& object, const Arguments& arguments) -> Value {
           auto& self = static_cast<Class&>(object);
           if constexpr (std::is_same_v<void(std::remove_cvref_t<Parameters>...), void(Arguments)>)
             return invoke<Result>(function, self, arguments);
           else
             return convertAndInvoke<Result, Parameters...>(function, self, arguments,
                                                            std::index_sequence_for<Parameters...>());
         }});
    return *this;
  }
  template <class Result, class... Parameters, class Function, size_t... index>
  static Value convertAndInvoke(Function function, Class& object, [[maybe_unused]] const Arguments& arguments,
                                std::index_sequence<index...>) {
    return invoke<Result>(
        function, object,
        fromValue<std::remove_cvref_t<Parameters>>(index < arguments.size() ? arguments[index] : Value())...);
  }
  template <class Result, class Function, class... Values>
  static Value invoke(Function function, Class& object, Values&&... values) {
    if constexpr (std::is_void_v<Result>) {
      std::invoke(function, object, values...);
      return {};
    } else {
      return toValue<std::remove_cvref_t<Result>>(std::invoke(function, object, values...));
    }
  }

  ClassInfo& info_ = classInfoOf<Class>();
};

// A contract that type tests name. It is no object: its class declares `static const ClassInfo&
// staticClass()`, and the classes that fulfil it say `.implements<Contract>()`.
#define KV_INTERFACE(Class, package)                     \
  const ::sarvik::ClassInfo& Class::staticClass() {      \
    return ::sarvik::classInfoOf<Class>();               \
  }                                                      \
  [[maybe_unused]] static const bool registered##Class = \
      ::sarvik::ClassInfo::enterInterface(::sarvik::classInfoOf<Class>(), package, #Class)

// Begins the registration of a class, in the class's own source file and namespace. Its KV_MEMBERs are
// entered first, by themselves:
//
//   KV_REGISTER(ProgressBar, Component, "mx.controls")
//       .element("mx", "ProgressBar")
//       .property("value", &ProgressBar::value, &ProgressBar::setValue)
//       .event("complete");
#define KV_REGISTER(Class, Base, package)                                \
  const ::sarvik::ClassInfo& Class::staticClass() {                      \
    return ::sarvik::classInfoOf<Class>();                               \
  }                                                                      \
  [[maybe_unused]] static const ::sarvik::ClassInfo& registered##Class = \
      ::sarvik::ClassBuilder<Class, Base>(package, #Class)

}  // namespace sarvik
