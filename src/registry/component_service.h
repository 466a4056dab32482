#pragma once

#include <QHash>
#include <map>

#include "dashboard/metadata/property_descriptor.h"
#include "registry/model/class_features.h"
#include "registry/model/kv_component.h"
#include "runtime/objects/stored_members.h"

namespace sarvik {

class IContextMenuBuilder;

// Answers questions about the classes that documents can hold, from the entities of the contexts that it was
// given. It begins with those that the classes' registrations declare (common_context.h). In names,
// "package::Class" and "package.Class" are the same.
class ComponentService {
 public:
  static constexpr QStringView NONE_SERIALIZABLE_PREFIX = u"@@nserializable@";

  static ComponentService& instance();

  WeakRef<Object> parentComponent;  // a container that callers may leave for each other

  // The first entity of a name keeps it, unless `replace`. An entity extends what is registered by the time
  // that its context is.
  void registerContext(metadata::Context& context, bool replace = false);
  void registerContexts(const std::vector<Ref<metadata::Context>>& contexts);

  const metadata::KvComponent* getComponentDescriptor(const QString& name) const;  // none for an unknown name
  // In the order of their registration; for their class features only.
  std::vector<const metadata::KvComponent*> entities() const;
  const metadata::KvComponent* entityOf(const Object* object) const;  // likewise; of its own class, or none

  // The lines that an inspector shows, in the language of the moment; none for an unknown name. They are
  // shared: clone one before changing it. The first request's object tells the editors that nobody names.
  const PropertyDescriptors* getComponentProperties(const QString& name, const Object* object = nullptr);
  // The one that edits this variable, also inside groups; or none.
  Ref<PropertyDescriptor> findPropertyDescriptor(const QString& name, const QString& variable);
  // The first of these lines, or of the lines in their groups, that passes the test; without one, that edits
  // the variable.
  using LineTest = std::function<bool(const PropertyDescriptor& line, const QString& variable)>;
  Ref<PropertyDescriptor> getPropertyDescriptor(const PropertyDescriptors& lines, const QString& variable,
                                                const LineTest& test = {});
  // A group's own lines, else those of the page that its enumeration names; none for other lines.
  PropertyDescriptors linesInGroup(const PropertyDescriptor& group);

  // What the writer stores of the object; none when documents cannot hold it.
  static const std::vector<StoredMember>* getSerializableComponentProperties(const Object& object) {
    return serializableMembers(object);
  }
  // The members of an entity and of its groups; those whose values are not saved bear the prefix.
  std::optional<QStringList> getSerializableComponentProperties(const QString& name) const;
  static bool shouldSerializeChildren(const Object* object);

  template <class Feature>
  static const Feature* getInstanceFeatureByType(const Object* object) {
    const metadata::KvComponent* entity = instance().entityOf(object);
    return entity ? entity->first<Feature>() : nullptr;
  }
  static bool checkSarvikComponent(const Object* object);
  static bool checkContainer(const Object* object);
  static bool checkInspectable(const Object* object);
  static bool checkWatchOnDynamicProperties(const Object* object);
  static const IContextMenuBuilder* getContextMenuBuilder(const Object* object);  // or none

 private:
  ComponentService();
  void enter(metadata::KvComponent& entity, bool replace);
  void inherit(metadata::KvComponent& entity) const;

  QHash<QString, metadata::KvComponent*> byKey_;
  mutable QHash<const ClassInfo*, const metadata::KvComponent*> byClass_;
  std::vector<Ref<metadata::KvComponent>> entered_;  // also replaced ones, for those who still look at them
  // Lists of earlier languages stay too.
  std::map<std::pair<QString, const metadata::KvComponent*>, PropertyDescriptors> propertyCache_;
};

}  // namespace sarvik
