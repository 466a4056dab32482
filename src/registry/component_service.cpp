#include "registry/component_service.h"

#include "dashboard/metadata/property_features.h"
#include "kvml/creation_policy.h"
#include "platform/locale.h"
#include "registry/inspector_entries.h"
#include "registry/lower_classes.h"
#include "toolkit/container.h"

namespace sarvik {

namespace {

QString keyOf(QString name) {
  const qsizetype separator = name.indexOf(u"::");
  return separator < 0 ? name : name.replace(separator, 2, u'.');
}

MetadataContext contextOf(const ClassInfo& type) {
  using enum MetadataContext;
  if (const auto* named = type.ownFeatures().find<MetadataContext>()) return *named;
  static const QHash<QString, MetadataContext> byPrefix = {{"mx", MxControlsContext},
                                                           {"mxcontrols", MxControlsContext},
                                                           {"charthelpers", ChartsSeries},
                                                           {"dockable", DockableContext},
                                                           {"varnix", VarnixContext},
                                                           {"gx", PxContext},
                                                           {"px", PxContext},
                                                           {"pxPanes", PxContext},
                                                           {"pxWeather", PxContext},
                                                           {"pxShapes", ShapesContext},
                                                           {"componentsShapes", ShapesContext},
                                                           {"pelmetPaint", ShapesContext},
                                                           {"absoluteLayout", SarvikContainersContext},
                                                           {"filters", FilterContext},
                                                           {"datatypes2", SkysparkContext},
                                                           {"salesforce", SalesforceContext}};
  return type.elements().empty() ? CommonContext1
                                 : byPrefix.value(type.elements().back().prefix, CommonContext1);
}

KvComponent entityOf(const ClassInfo& type) {
  KvComponent entity{type.qualifiedName(), &type, contextOf(type), {}};
  QSet<Name> met;
  const auto add = [&](Name name, const Property* property, const StyleInfo* style) {
    if (met.contains(name)) return;
    met.insert(name);
    FeaturesOfMember features(type, name);
    if (!features.isExcluded()) entity.properties.push_back({name, std::move(features), property, style});
  };
  for (const MemberFeatures& line : linesByKind(type)) {
    met.insert(line.name);
    entity.properties.push_back({line.name, FeaturesOfMember(line), type.property(line.name)});
  }
  for (const Property* property : type.properties())
    if (property->write && property->storage != Storage::Nothing) add(property->name, property, nullptr);
  for (const StyleInfo* style : declaredStyles(type)) add(style->name, nullptr, style);
  for (const ClassInfo* level = &type; level; level = level->base())
    for (const MemberFeatures* described : level->ownFeatures().findAll<MemberFeatures>())
      add(described->name, type.property(described->name), nullptr);
  return entity;
}

KvComponent entityOf(const PropertyPage& page, MetadataContext context) {
  KvComponent entity{page.name, nullptr, context, {}};
  for (const MemberFeatures& line : page.properties)
    entity.properties.push_back({line.name, FeaturesOfMember(line)});
  return entity;
}

bool isGroup(const PropertyDescriptor& descriptor) {
  return descriptor.type() == u"ExpandableGroupEditor" || descriptor.type() == u"ConditionalGroupEditor";
}

}  // namespace

ComponentService& ComponentService::instance() {
  static auto& service = *new ComponentService;
  return service;
}

ComponentService::ComponentService() {
  std::vector<KvComponent> all;
  for (const ClassInfo* type : ClassInfo::all()) {
    if (isDescribed(*type)) all.push_back(entityOf(*type));
    for (const PropertyPage* page : type->ownFeatures().findAll<PropertyPage>())
      all.push_back(entityOf(*page, contextOf(*type)));
  }
  std::ranges::stable_sort(
      all, {}, [](const KvComponent& entity) { return std::tie(entity.context, entity.className); });
  for (KvComponent& entity : all) enter(std::move(entity));
}

// The first context that has a name keeps it.
void ComponentService::enter(KvComponent entity) {
  const QString key = keyOf(entity.className);
  if (const auto [place, isNew] = entities_.try_emplace(key, std::move(entity)); isNew)
    ordered_.push_back(&place->second);
}

const KvComponent* ComponentService::getComponentDescriptor(const QString& name) const {
  const auto found = entities_.find(keyOf(name));
  return found == entities_.end() ? nullptr : &found->second;
}

const PropertyDescriptors* ComponentService::getComponentProperties(const QString& name) {
  const KvComponent* entity = getComponentDescriptor(name);
  if (!entity) return nullptr;
  const auto [place, isNew] = propertyCache_.try_emplace({localeName(), entity});
  if (isNew) place->second = inspectorEntries(*entity);
  return &place->second;
}

Ref<PropertyDescriptor> ComponentService::findPropertyDescriptor(const QString& name,
                                                                 const QString& variable) {
  const PropertyDescriptors* descriptors = getComponentProperties(name);
  return descriptors ? getPropertyDescriptor(*descriptors, variable) : nullptr;
}

Ref<PropertyDescriptor> ComponentService::getPropertyDescriptor(const PropertyDescriptors& lines,
                                                                const QString& variable,
                                                                const LineTest& test) {
  for (const auto& line : lines) {
    if (test ? test(*line, variable) : line->variable() == variable) return line;
    if (auto found = getPropertyDescriptor(linesInGroup(*line), variable, test)) return found;
  }
  return nullptr;
}

PropertyDescriptors ComponentService::linesInGroup(const PropertyDescriptor& group) {
  if (!isGroup(group)) return {};
  if (!group.groupProperties()) {
    const PropertyDescriptors* page = getComponentProperties(group.enumeration());
    return page ? *page : PropertyDescriptors();
  }
  PropertyDescriptors lines;
  for (const Value& entry : *group.groupProperties())
    if (auto* line = entry.as<PropertyDescriptor>()) lines.emplace_back(line);
  return lines;
}

bool ComponentService::checkInspectable(const Object* object) {
  return featureOf<InspectableClass>(object) || (object && isInspectableByKind(object->classInfo()));
}

bool ComponentService::shouldSerializeChildren(const Object* object) {
  if (!dynamic_cast<const Container*>(object)) return false;
  if (const auto* decider = dynamic_cast<const IKVMLShouldSerializeChildren*>(object))
    return decider->shouldSerializeChildren();
  const auto* declared = featureOf<ShouldSerializeChildren>(object);
  return !declared || declared->value;
}

bool ComponentService::checkWatchOnDynamicProperties(const Object* object) {
  const auto* inspectable = featureOf<InspectableClass>(object);
  return inspectable && inspectable->watchDynamicProperties;
}

}  // namespace sarvik
