/*
 * Keeps an index from class names to metadata entities and answers the inspector, the writer and
 * the menus from it. Contexts enter in two passes, first all their entities and then what these
 * inherit, so that entities of one context can extend each other. Questions by name also have the
 * entity list its properties; questions about an object look only at class features and remember
 * the answer for each class. Inspector lines are made on demand and kept for each language and
 * entity.
 */
#include "registry/component_service.h"

#include <QUuid>

#include "core/list_of.h"
#include "kvml/creation_policy.h"
#include "platform/locale.h"
#include "registry/common_context.h"
#include "registry/context_menu_registry.h"
#include "registry/declared_properties.h"
#include "registry/inspector_entries.h"
#include "registry/model/property_features.h"
#include "runtime/texts/string_util.h"
#include "toolkit/container.h"

namespace sarvik {

namespace {

using metadata::allOf;
using metadata::KvComponent;

// Replaces only the first "::", so "a.b::C" becomes "a.b.C" and a dotted name stays as it is.
// Names must pass through here on their way into byKey_ and when looked up from outside.
QString keyOf(const QString& name) {
  return StringUtil::replaceFirst(name, u"::", ".");
}

// The members of the group become an entity, which the group then names.
Ref<KvComponent> entityOfMembers(metadata::PropertyGroup& group) {
  // A fresh UUID keeps the names of groups from clashing with each other or with classes in the
  // index.
  const QString name = "__Generated_" + QUuid::createUuid().toString(QUuid::Id128);
  const auto entity = KvComponent::named(name);
  entity->setProperties(group.properties());
  // This link is how getSerializableComponentProperties later gets from the group to its members.
  group.declare(metadata::featureFrom<metadata::PropertyEnumeration>(PropertyEnumeration{name}));
  return entity;
}

}  // namespace

ComponentService& ComponentService::instance() {
  // Never deleted, so that the service stays usable for destructors of other static objects at
  // exit.
  static auto& service = *new ComponentService;
  return service;
}

ComponentService::ComponentService() {
  // Runs while the static in instance() is being initialized, so nothing called from here may call
  // instance().
  registerContexts(commonContext());
}

// --- registering ---

void ComponentService::registerContexts(const std::vector<Ref<metadata::Context>>& contexts) {
  for (const auto& context : contexts) registerContext(*context);
}

void ComponentService::registerContext(metadata::Context& context, bool replace) {
  const std::vector<KvComponent*> entities = allOf<KvComponent>(context.types());
  // All are entered before any inherits, so an entity may extend one that stands later in the same
  // context. It then gets that one's properties as they are at that moment, without what the later
  // one has yet to inherit.
  for (KvComponent* entity : entities) enter(*entity, replace);
  for (KvComponent* entity : entities) inherit(*entity);
  // The cache also remembers classes without an entity, and a new context may have brought one for
  // them.
  byClass_.clear();
}

void ComponentService::enter(KvComponent& entity, bool replace) {
  if (!entity.isInitialized()) entity.initialized(nullptr, {});  // as a document leaves it
  const QString key = keyOf(entity.key());
  if (key.isEmpty()) return;
  // The index holds plain pointers; entered_ is what keeps the entities alive, so both must be
  // filled together.
  if (replace || !byKey_.contains(key)) {
    byKey_.insert(key, &entity);
    entered_.emplace_back(&entity);
  }
  // The new entity goes through the same steps, so groups within groups get entities too.
  for (auto* group : allOf<metadata::PropertyGroup>(entity.properties()))
    enter(*entityOfMembers(*group), false);
}

// Own properties come first, then those of each base in the order named; unknown bases are passed
// over. Exclusion comes last and thus removes own and inherited ones alike. Equal names are not
// merged here.
void ComponentService::inherit(KvComponent& entity) const {
  const auto* extends = entity.first<metadata::MxExtends>();
  if (!extends) return;
  std::vector<metadata::Property*> properties = allOf<metadata::Property>(entity.properties());
  // Parts are not trimmed, so the names must stand without spaces around the commas.
  for (const QString& name : extends->classes().split(u','))
    if (const KvComponent* base = getComponentDescriptor(name))
      std::ranges::copy(allOf<metadata::Property>(base->properties()), std::back_inserter(properties));
  if (const auto* excluded = entity.first<metadata::MxExcludeProperty>()) {
    const QStringList names = excluded->properties().split(u',', Qt::SkipEmptyParts);
    std::erase_if(properties, [&](const auto* property) { return names.contains(property->name()); });
  }
  entity.setProperties(listOf(properties));
}

// --- entities ---

const KvComponent* ComponentService::getComponentDescriptor(const QString& name) const {
  KvComponent* entity = byKey_.value(keyOf(name));
  // Lists the properties before the entity is handed out; entities() and entityOf() leave this
  // step out.
  if (entity) entity->listProperties();
  return entity;
}

std::vector<const KvComponent*> ComponentService::entities() const {
  std::vector<const KvComponent*> current;
  // After a replacement entered_ holds both the old and the new entity under one key; only the one
  // that the index points at passes.
  for (const auto& entity : entered_)
    if (byKey_.value(keyOf(entity->key())) == entity.get()) current.push_back(entity.get());
  return current;
}

const KvComponent* ComponentService::entityOf(const Object* object) const {
  if (!object) return nullptr;
  const ClassInfo* type = &object->classInfo();
  const auto known = byClass_.constFind(type);
  // Base classes are not searched. A miss is stored as null too, so that it is looked up once. The
  // full name is not passed through keyOf and must already have the dotted form of the keys.
  return known != byClass_.cend() ? *known : *byClass_.insert(type, byKey_.value(type->fullName()));
}

// --- lines of the inspector ---

const PropertyDescriptors* ComponentService::getComponentProperties(const QString& name,
                                                                    const Object* object) {
  const KvComponent* entity = getComponentDescriptor(name);
  if (!entity) return nullptr;
  // The key holds the entity rather than the name, so a replacing entity gets lines of its own.
  // Nodes of a std::map do not move, so the returned pointer stays valid as the cache grows.
  const auto [place, isNew] = propertyCache_.try_emplace({localeName(), entity});
  if (isNew) place->second = inspectorEntries(*entity, object);
  return &place->second;
}

Ref<PropertyDescriptor> ComponentService::findPropertyDescriptor(const QString& name,
                                                                 const QString& variable) {
  // Asks without an object; if this is the first request for the entity in this language, its
  // lines are made without one.
  const PropertyDescriptors* descriptors = getComponentProperties(name);
  return descriptors ? getPropertyDescriptor(*descriptors, variable) : nullptr;
}

Ref<PropertyDescriptor> ComponentService::getPropertyDescriptor(const PropertyDescriptors& lines,
                                                                const QString& variable,
                                                                const LineTest& test) {
  // Goes depth first: a line, then the lines of its group, then the next line. Pages must not name
  // each other in a circle, or a search without a match would not end.
  for (const auto& line : lines) {
    if (test ? test(*line, variable) : line->variable() == variable) return line;
    if (auto found = getPropertyDescriptor(linesInGroup(*line), variable, test)) return found;
  }
  return nullptr;
}

PropertyDescriptors ComponentService::linesInGroup(const PropertyDescriptor& group) {
  if (!isGroupEditor(group.type())) return {};
  // An empty list of own lines still counts as own and yields none; only a null one leads to the
  // page.
  if (!group.groupProperties()) {
    const PropertyDescriptors* page = getComponentProperties(group.enumeration());
    return page ? *page : PropertyDescriptors();
  }
  PropertyDescriptors lines;
  for (const Value& entry : *group.groupProperties())
    if (auto* line = entry.as<PropertyDescriptor>()) lines.emplace_back(line);
  return lines;
}

// --- saving ---

std::optional<QStringList> ComponentService::getSerializableComponentProperties(const QString& name) const {
  const KvComponent* entity = getComponentDescriptor(name);
  if (!entity) return {};
  const QString prefix = NONE_SERIALIZABLE_PREFIX.toString();
  QStringList entries;
  // The first mention of a member decides whether it bears the prefix: once "width" is in the
  // list, "@@nserializable@width" is dropped, and the other way round.
  const auto add = [&](const QString& entry) {
    const QString member = QString(entry).remove(prefix);
    if (!member.isEmpty() && !entries.contains(member) && !entries.contains(prefix + member))
      entries << entry;
  };
  for (const metadata::Property* property : allOf<metadata::Property>(entity->properties())) {
    const auto* variable = property->find<metadata::PropertyVariable>();
    const auto* serializable = property->find<metadata::Serializable>();
    const auto* page = property->find<metadata::PropertyEnumeration>();
    // A group is no member itself and adds only the entries of its page, which may already bear
    // the prefix.
    if (dynamic_cast<const metadata::PropertyGroup*>(property)) {
      // Read-only variables are left out altogether. A property without a variable goes by its own
      // name.
      if (page)
        std::ranges::for_each(getSerializableComponentProperties(page->enumeration).value_or(QStringList()),
                              add);
    } else if (!variable || !variable->readOnly) {
      add((serializable && !serializable->value ? prefix : QString()) +
          (variable ? variable->variable : property->name()));
    }
  }
  return entries;
}

bool ComponentService::shouldSerializeChildren(const Object* object) {
  if (!dynamic_cast<const Container*>(object)) return false;
  // The object's own answer goes before the declaration of its class; a container with neither
  // saves its children.
  if (const auto* decider = dynamic_cast<const IKVMLShouldSerializeChildren*>(object))
    return decider->shouldSerializeChildren();
  const auto* declared = getInstanceFeatureByType<metadata::ShouldSerializeChildren>(object);
  return !declared || declared->value;
}

// --- class features ---

bool ComponentService::checkSarvikComponent(const Object* object) {
  return getInstanceFeatureByType<metadata::DataBinder>(object);
}

bool ComponentService::checkContainer(const Object* object) {
  return getInstanceFeatureByType<metadata::MxContainer>(object);
}

bool ComponentService::checkInspectable(const Object* object) {
  return getInstanceFeatureByType<metadata::InspectableClass>(object);
}

bool ComponentService::checkWatchOnDynamicProperties(const Object* object) {
  const auto* inspectable = getInstanceFeatureByType<metadata::InspectableClass>(object);
  return inspectable && inspectable->watchDynamicProperties;
}

const IContextMenuBuilder* ComponentService::getContextMenuBuilder(const Object* object) {
  return object ? ContextMenuRegistry::instance().getContextMenuBuilder(object->classInfo().qualifiedName())
                : nullptr;
}

}  // namespace sarvik
