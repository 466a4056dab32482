#pragma once

#include <unordered_map>

#include "px/attributes/base_visual_setter.h"

namespace sarvik {

// Knows the setter of each attribute of each class. A class has the attributes of its bases too.
class PxAttributeValueManager {
 public:
  static constexpr int unknownAttributeError = 2131;

  static PxAttributeValueManager& instance();

  // The one instance of a setter class.
  template <class Setter>
  static const Setter& shared() {
    static const Setter setter;
    return setter;
  }

  // The setter must last; a later registration replaces an earlier one.
  void registerPxAttributeValueSetter(const ClassInfo& type, Name attribute,
                                      const IPxComponentAttributeSetter& setter);
  void setPxAttributeValueForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                        const QString& text) const;
  void setPxAttributeValueForComponent(Object& component, Name attribute, const Value& value) const;

  // An attribute without setter sends "unknownPxAttribute"; with false it is an Error.
  bool ignoreUnknownPxAttributes = true;

 private:
  using Use = std::function<void(const IPxComponentAttributeSetter&)>;
  const IPxComponentAttributeSetter& setterOf(const ClassInfo& type, Name attribute) const;
  void withSetter(const ClassInfo& type, Name attribute, const Use& use) const;

  std::unordered_map<const ClassInfo*, std::unordered_map<Name, const IPxComponentAttributeSetter*>> setters_;
};

// Registers setters for the class of one object:
//
//   SetterRegistrator(*this).registerSetter<SimplePropertySetter>({"halign", "valign"});
class SetterRegistrator {
 public:
  explicit SetterRegistrator(const Object& target) : targetClass_(target.classInfo()) {}

  const ClassInfo& targetClass() const { return targetClass_; }
  template <class Setter>
  SetterRegistrator& registerSetter(std::initializer_list<const char*> attributes) {
    for (const char* attribute : attributes)
      PxAttributeValueManager::instance().registerPxAttributeValueSetter(
          targetClass_, attribute, PxAttributeValueManager::shared<Setter>());
    return *this;
  }

 private:
  const ClassInfo& targetClass_;
};

}  // namespace sarvik
