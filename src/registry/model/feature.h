#pragma once

#include "core/class_info.h"
#include "registry/model/non_visual_component.h"

namespace sarvik::metadata {

// One thing that is said about a class or a property. Where registrations have a struct for the same, the
// feature also derives from that struct, whose fields are its members.
class Feature : public NonVisualComponent {
  KV_OBJECT(Feature)
  KV_MEMBER(Value, target, setTarget, nullptr)
  KV_MEMBER(QString, scope, setScope, "")

 public:
  struct MainValue {};  // marks the member that `component` stands for

  Value component() const;
  void setComponent(const Value& value);
  QString featureName() const { return classInfo().qualifiedName(); }

  // For registrations: `.include(Feature::field("label", &Struct::label))`.
  template <class Struct, class Type>
  static auto field(const char* name, Type Struct::*member) {
    return [=](auto& builder) {
      builder.property(
          name, [member](const Struct& fields) { return fields.*member; },
          [member, name = Name(name)](auto& self, const Value& value) {
            if constexpr (std::is_enum_v<Type>)
              if (!enumFromText<Type>(value.toText())) return;
            static_cast<Feature&>(self).assign(self.*member, fromValue<Type>(value), name);
          });
    };
  }

 private:
  const sarvik::Property* mainMember() const;

  Value component_ = nullptr;
};

class PropertyFeature : public Feature {
  KV_OBJECT(PropertyFeature)
};

// The feature that says what a registration's struct says.
template <class Made, class Struct>
Ref<Made> featureFrom(const Struct& declared) {
  const auto feature = make<Made>();
  static_cast<Struct&>(*feature) = declared;
  return feature;
}

}  // namespace sarvik::metadata
