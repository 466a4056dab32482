#pragma once

#include <QHash>
#include <map>

#include "dashboard/metadata/class_features.h"
#include "dashboard/metadata/property_descriptor.h"
#include "runtime/objects/stored_members.h"

namespace sarvik {

// The metadata of one class, or of one page of properties.
struct KvComponent {
  struct Property {
    Name name;
    FeaturesOfMember features;
    const sarvik::Property* property = nullptr;  // neither this nor a style: a command, or a line of a page
    const StyleInfo* style = nullptr;
  };

  QString className;                // "package::Class", or the name of the page
  const ClassInfo* type = nullptr;  // none for a page
  MetadataContext context = MetadataContext::CommonContext1;
  std::vector<Property> properties;  // own ones first

  template <class Feature>
  const Feature* getFirst() const {
    return type ? type->ownFeatures().find<Feature>() : nullptr;
  }
};

// Answers questions about the classes that documents can hold. It only collects what their registrations say
// (dashboard/metadata). In names, "package::Class" and "package.Class" are the same.
class ComponentService {
 public:
  static ComponentService& instance();

  const KvComponent* getComponentDescriptor(const QString& name) const;  // none for an unknown name
  // Context by context, and by name within each.
  const std::vector<const KvComponent*>& entities() const { return ordered_; }

  // The lines that an inspector shows, in the language of the moment; none for an unknown name. They are
  // shared: clone one before changing it.
  const PropertyDescriptors* getComponentProperties(const QString& name);
  // The one that edits this variable, also inside groups; or none.
  Ref<PropertyDescriptor> findPropertyDescriptor(const QString& name, const QString& variable);
  // The first of these lines, or of the lines in their groups, that passes the test; without one, that edits
  // the variable.
  using LineTest = std::function<bool(const PropertyDescriptor& line, const QString& variable)>;
  Ref<PropertyDescriptor> getPropertyDescriptor(const PropertyDescriptors& lines, const QString& variable,
                                                const LineTest& test = {});
  // A group's own lines, else those of the page that its enumeration names; none for other lines.
  PropertyDescriptors linesInGroup(const PropertyDescriptor& group);

  // What the writer stores of the object; none when its class has no entity.
  static const std::vector<StoredMember>* getSerializableComponentProperties(const Object& object) {
    return serializableMembers(object);
  }
  static bool shouldSerializeChildren(const Object* object);

  static bool checkSarvikComponent(const Object* object) { return featureOf<DataBinder>(object); }
  static bool checkContainer(const Object* object) { return featureOf<MxContainer>(object); }
  static bool checkInspectable(const Object* object);
  static bool checkWatchOnDynamicProperties(const Object* object);

 private:
  ComponentService();
  void enter(KvComponent entity);

  std::map<QString, KvComponent> entities_;  // by key
  std::vector<const KvComponent*> ordered_;
  // Lists of earlier languages stay, for those who still look at them.
  std::map<std::pair<QString, const KvComponent*>, PropertyDescriptors> propertyCache_;
};

}  // namespace sarvik
