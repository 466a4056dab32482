#pragma once

#include <functional>

#include "registry/model/feature_gate.h"

namespace sarvik::metadata {

// One line of an entity: a member that is edited and saved, or a command.
class Property : public FeatureGate {
  KV_OBJECT(Property)
  KV_MEMBER(QString, name, setName)  // its label; also its member, when it has no PropertyVariable
  KV_MEMBER(QString, resourceKey, setResourceKey)

 public:
  // Among its declared features, to which the registry may add.
  template <class T>
  const T* find() const {
    return firstOf<T>(children_);
  }
  void declare(const Ref<Feature>& feature);
};

// Its first PropertyEnumeration names the entity of its members. The registry makes one of those that it
// lists.
class PropertyGroup : public Property {
  KV_OBJECT(PropertyGroup)
  KV_MEMBER(Ref<List>, properties, setProperties, make<List>())
};

// An event that behaviours may react to.
class KvComponentEvent : public Object {
  KV_OBJECT(KvComponentEvent)
  KV_MEMBER(QString, name, setName)
  KV_MEMBER(QString, relatedType, setRelatedType)
  KV_MEMBER(QString, relatedField, setRelatedField)
};

// The metadata of one class, or of one page of properties.
class KvComponent : public Entity {
  KV_OBJECT(KvComponent)
  KV_MEMBER(Ref<List>, events, setEvents)  // of KvComponentEvent
  KV_MEMBER(QString, className, setClassName)

 public:
  static Ref<KvComponent> named(const QString& key, std::vector<Value> furtherFeatures = {});  // initialised

  QString key() const;  // the name that its MxClass gives; null without one
  QStringList eventNames() const;

  // The classes have tens of thousands of members, of which few are ever asked for: an entity may leave its
  // properties unlisted until the registry hands it out by name.
  void listPropertiesLater(std::function<Ref<List>()> list) { list_ = std::move(list); }
  void listProperties();

 private:
  std::function<Ref<List>()> list_;
};

// A family of entities.
class Context : public NonVisualComponent {
  KV_OBJECT(Context)
  KV_MEMBER(Ref<List>, types, setTypes, make<List>())  // of KvComponent
};

}  // namespace sarvik::metadata
