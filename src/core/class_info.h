#pragma once

#include <QHash>
#include <QStringList>
#include <functional>
#include <utility>
#include <vector>

#include "core/features.h"
#include "core/object.h"

namespace sarvik {

// What saving a document keeps of a member that can be read and written.
enum class Storage : uint8_t { Value, BindingOnly, Nothing };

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
  Storage storage = Storage::Value;
  QStringList choices;  // of an enumeration
  Features features;
  const ClassInfo* owner = nullptr;

  QString type() const { return typeOverride.isNull() ? declaredType() : typeOverride; }
};

struct Method {
  Name name;
  std::function<Value(Object&, const Arguments&)> call;
};

// Says how the text of an attribute is read. Lists and objects come from elements and bindings.
enum class StyleType : uint8_t { Number, Color, Boolean, Text, Class, List, Object };

struct StyleInfo {
  Name name;
  StyleType type;
  bool inherits = false;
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
  bool wasAsked() const { return members_; }  // for a member: that must not happen before main()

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
  const std::vector<Property>& ownProperties() const { return properties_; }
  const std::vector<Method>& ownMethods() const { return methods_; }
  const Features& ownFeatures() const { return features_; }

  // By "package::Class", "package.Class" or "Class"; none when there is no such class.
  static const ClassInfo* find(const QString& name);
  static const std::vector<ClassInfo*>& all();  // in order of registration
  static bool enterInterface(ClassInfo& info, const char* package, const char* name);

  // A mistake in the class's source: says so and ends the program.
  [[noreturn]] void refuse(const QString& mistake) const;

 private:
  template <class Class, class Base>
  friend class ClassBuilder;
  struct Members;  // looked up by name, bases included; made at first use
  const Members& members() const;
  void enter(const char* package, const char* name);
  Property& addProperty(const char* name);
  void moveToEnd(Name property);
  void addMethod(Method method);
  void addStyle(StyleInfo style);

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
  Features features_;
  bool whole_ = false;  // its registration has ended
  mutable Members* members_ = nullptr;
  mutable Ref<Object> defaultInstance_;
};

template <class Class>
ClassInfo& classInfoOf() {
  static ClassInfo& info = *new ClassInfo;  // never taken down: objects may outlive statics
  return info;
}

}  // namespace sarvik

#include "core/class_builder.h"
