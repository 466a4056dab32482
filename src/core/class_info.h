#pragma once

#include <QHash>
#include <functional>
#include <utility>
#include <vector>

#include "core/object.h"

namespace sarvik {

// What a class or member declares about itself beyond its type, for those who know the name.
struct Metadata {
  Name name;
  std::vector<std::pair<Name, Value>> arguments;

  Value argument(Name key) const;  // undefined without one
};

struct Property {
  Name name;
  QString (*declaredType)() = nullptr;
  QString typeOverride;
  std::function<Value(const Object&)> read;          // none for a write-only one
  std::function<void(Object&, const Value&)> write;  // none for a read-only one
  std::vector<Name> changeEvents;                    // empty: "propertyChange"
  Name percentProxy;
  bool everyWrite = false;  // the setter runs on equal values too
  bool silent = false;      // changes are not announced: bindings deliver once
  std::vector<Metadata> metadata;
  const ClassInfo* owner = nullptr;

  QString type() const { return typeOverride.isNull() ? declaredType() : typeOverride; }
  const Metadata* findMetadata(Name name) const;
};

struct Method {
  Name name;
  std::function<Value(Object&, const Arguments&)> call;
};

struct StyleInfo {
  Name name;
  QString type;    // "Number", "uint", "String", ...
  QString format;  // "Color", "Length", ...
  bool inherits = false;
  bool affectsSize = false;
  Value initial;  // the class default: the lowest layer of its type
};

// One element name under one document namespace that stands for a class.
struct Element {
  QString prefix;
  QString name;
};

// The description of a class, filled by the registration in the class's source file before main() and whole
// from then on. Nothing is instantiated to learn about a class.
class ClassInfo {
 public:
  ClassInfo() = default;
  ClassInfo(const ClassInfo&) = delete;

  QString qualifiedName() const;  // "package::Class"
  QString fullName() const;       // "package.Class"
  const QString& shortName() const { return shortName_; }
  const ClassInfo* base() const { return base_; }  // none for Object
  std::vector<const ClassInfo*> bases() const;     // nearest first, ending with Object
  bool isA(const ClassInfo& other) const;          // a class is itself; interfaces count
  bool isAbstract() const { return !maker_; }
  bool isDynamic() const { return dynamic_; }
  bool isInterface() const { return interface_; }

  // A new object, or none for an abstract class. Every other class can be made without arguments.
  Ref<Object> create(const Arguments& arguments = {}) const;
  // One instance a class, for comparing with its defaults. Never change it.
  const Object* defaultInstance() const;

  // Of the class and its bases; the most derived declaration of a name wins.
  const Property* property(Name name) const;
  const Method* method(Name name) const;
  const StyleInfo* style(Name name) const;
  bool hasEvent(Name name) const;
  bool hasEffect(Name name) const;

  // Declared here, in order of declaration; properties() adds the bases' after them.
  std::vector<const Property*> properties() const;
  const std::vector<StyleInfo>& ownStyles() const { return styles_; }
  const std::vector<Name>& ownEvents() const { return events_; }
  const std::vector<Name>& ownEffects() const { return effects_; }
  const std::vector<Element>& elements() const { return elements_; }
  const std::vector<Metadata>& metadata() const { return metadata_; }

  enum class MemberKind { None = 0, Event = 1, Style = 2, Effect = 3, Property = 4 };
  MemberKind memberKind(Name name) const;

  // By "package::Class", "package.Class" or "Class"; none when there is no such class.
  static const ClassInfo* find(const QString& name);
  static const std::vector<ClassInfo*>& all();  // in order of registration
  static bool enterInterface(ClassInfo& info, const char* package, const char* name);

 private:
  template <class Class, class Base>
  friend class ClassBuilder;
  struct Members;  // looked up by name, bases included; made at the first question
  const Members& members() const;
  static void enter(ClassInfo* info);

  QString package_;
  QString shortName_;
  const ClassInfo* base_ = nullptr;
  std::vector<const ClassInfo*> interfaces_;
  std::function<Ref<Object>(const Arguments&)> maker_;
  bool dynamic_ = false;
  bool interface_ = false;
  std::vector<Property> properties_;
  std::vector<Method> methods_;
  std::vector<StyleInfo> styles_;
  std::vector<Name> events_;
  std::vector<Name> effects_;
  std::vector<Element> elements_;
  std::vector<Metadata> metadata_;
  mutable Members* members_ = nullptr;
  mutable Ref<Object> defaultInstance_;
};

template <class Class>
ClassInfo& classInfoOf() {
  static ClassInfo& info = *new ClassInfo;  // never taken down: objects may outlive statics
  return info;
}

// What the registration of a class is written with; see KV_REGISTER.
template <class Class, class Base>
class ClassBuilder {
 public:
  ClassBuilder(const char* package, const char* name) {
    info_.package_ = QString::fromUtf8(package);
    info_.shortName_ = QString::fromUtf8(name);
    if constexpr (!std::is_same_v<Class, Base>) info_.base_ = &Base::staticClass();
    if constexpr (std::is_default_constructible_v<Class> && !std::is_abstract_v<Class>)
      info_.maker_ = [](const Arguments&) { return Ref<Object>(make<Class>()); };
    ClassInfo::enter(&info_);
  }
  operator const ClassInfo&() const { return info_; }

  // --- properties; the calls that follow one refer to it ---
  template <class Getter>
  ClassBuilder& property(const char* name, Getter getter) {
    addProperty(name, getter);
    return *this;
  }
  template <class Getter, class Setter>
  ClassBuilder& property(const char* name, Getter getter, Setter setter) {
    addProperty(name, getter).write = writer(setter);
    return *this;
  }
  template <class Setter>
  ClassBuilder& writeOnly(const char* name, Setter setter) {
    Property& property = info_.properties_.emplace_back();
    property.name = name;
    property.owner = &info_;
    property.write = writer(setter);
    return *this;
  }
  ClassBuilder& type(const char* text) { return last().typeOverride = QString::fromUtf8(text), *this; }
  ClassBuilder& changes(const char* event) { return last().changeEvents.emplace_back(event), *this; }
  ClassBuilder& percentProxy(const char* name) { return last().percentProxy = name, *this; }
  ClassBuilder& everyWrite() { return last().everyWrite = true, *this; }
  ClassBuilder& silent() { return last().silent = true, *this; }
  ClassBuilder& with(Metadata metadata) { return last().metadata.push_back(std::move(metadata)), *this; }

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
  ClassBuilder& style(const char* name, const char* type, const Value& initial = {}) {
    info_.styles_.push_back({name, QString::fromUtf8(type), {}, false, false, initial});
    return *this;
  }
  ClassBuilder& style(StyleInfo style) { return info_.styles_.push_back(std::move(style)), *this; }
  ClassBuilder& event(const char* name) { return info_.events_.emplace_back(name), *this; }
  ClassBuilder& effect(const char* name) { return info_.effects_.emplace_back(name), *this; }
  ClassBuilder& element(const char* prefix, const char* name) {
    info_.elements_.push_back({QString::fromUtf8(prefix), QString::fromUtf8(name)});
    return *this;
  }
  template <class Interface>
  ClassBuilder& implements() {
    info_.interfaces_.push_back(&Interface::staticClass());
    return *this;
  }
  ClassBuilder& dynamic() { return info_.dynamic_ = true, *this; }
  ClassBuilder& abstract() { return info_.maker_ = nullptr, *this; }
  ClassBuilder& maker(std::function<Ref<Object>(const Arguments&)> maker) {
    return info_.maker_ = std::move(maker), *this;
  }
  ClassBuilder& metadata(Metadata metadata) { return info_.metadata_.push_back(std::move(metadata)), *this; }

 private:
  template <class Getter>
  Property& addProperty(const char* name, Getter getter) {
    using Type = std::remove_cvref_t<std::invoke_result_t<Getter, const Class&>>;
    Property& property = info_.properties_.emplace_back();
    property.name = name;
    property.owner = &info_;
    property.declaredType = &typeName<Type>;
    property.read = [getter](const Object& object) -> Value {
      return toValue<Type>(std::invoke(getter, static_cast<const Class&>(object)));
    };
    return property;
  }
  template <class Result, class C, class Type>
  static std::function<void(Object&, const Value&)> writer(Result (C::*setter)(Type)) {
    return [setter](Object& object, const Value& value) {
      (static_cast<Class&>(object).*setter)(fromValue<std::remove_cvref_t<Type>>(value));
    };
  }
  template <class Result, class... Parameters, class Function>
  ClassBuilder& addMethod(const char* name, Function function) {
    info_.methods_.push_back(
        {name, [function](Object& object, const Arguments& arguments) -> Value {
           auto run = [&](auto&&... values) -> Value {
             if constexpr (std::is_void_v<Result>)
               return std::invoke(function, static_cast<Class&>(object), values...), Value();
             else
               return toValue<std::remove_cvref_t<Result>>(
                   std::invoke(function, static_cast<Class&>(object), values...));
           };
           if constexpr ((std::is_same_v<std::remove_cvref_t<Parameters>, Arguments> && ...) &&
                         sizeof...(Parameters) == 1)
             return run(arguments);
           else
             return convertAll<Parameters...>(arguments, run, std::index_sequence_for<Parameters...>());
         }});
    return *this;
  }
  template <class... Parameters, class Run, size_t... index>
  static Value convertAll([[maybe_unused]] const Arguments& arguments, const Run& run,
                          std::index_sequence<index...>) {
    return run(
        fromValue<std::remove_cvref_t<Parameters>>(index < arguments.size() ? arguments[index] : Value())...);
  }
  Property& last() { return info_.properties_.back(); }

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

// Begins the registration of a class, in the class's own source file and namespace:
//
//   KV_REGISTER(ProgressBar, Component, "mx.controls")
//       .property("value", &ProgressBar::value, &ProgressBar::setValue)
//       .event("complete");
#define KV_REGISTER(Class, Base, package)                                \
  const ::sarvik::ClassInfo& Class::staticClass() {                      \
    return ::sarvik::classInfoOf<Class>();                               \
  }                                                                      \
  [[maybe_unused]] static const ::sarvik::ClassInfo& registered##Class = \
      ::sarvik::ClassBuilder<Class, Base>(package, #Class)

}  // namespace sarvik
