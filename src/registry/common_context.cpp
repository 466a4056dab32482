/*
 * Builds the metadata that the rest of the registry reads, straight from what each class
 * registered about itself. Every registered class is asked for an entity and for its property
 * pages; each result is filed under a context and a name, and the contexts are filled from that
 * sorted store. Features and events are copied at once, while properties are listed only when
 * somebody asks for them.
 */
#include "registry/common_context.h"

#include <QMap>
#include <map>

#include "registry/declared_properties.h"
#include "registry/icontext_menu_builder.h"
#include "registry/lower_classes.h"
#include "registry/model/class_features.h"
#include "runtime/objects/stored_members.h"

namespace sarvik {

namespace {

// A context that the class declares itself wins. Otherwise the prefix of its last element decides,
// so "pxShapes" leads to ShapesContext although "px" leads to PxContext. A class without elements,
// or with a prefix that the table lacks, falls to CommonContext1.
MetadataContext contextOf(const ClassInfo& type) {
  using enum MetadataContext;
  if (const auto* named = type.ownFeatures().find<MetadataContext>()) return *named;
  static const QHash<QString, MetadataContext> byPrefix = {{"lqd", liquidContext},
                                                           {"kv", liquidContext},
                                                           {"cf", liquidContext},
                                                           {"pf", liquidContext},
                                                           {"mx", MxControlsContext},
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

// When two classes declare the same kind, the one that stands later in ClassInfo::all() replaces
// the earlier, since a QMap holds one value for each key.
QMap<MxContextMenu, const ClassInfo*> findMenuBuilders() {
  QMap<MxContextMenu, const ClassInfo*> builders;
  for (const ClassInfo* type : ClassInfo::all())
    if (const auto* builds = type->ownFeatures().find<BuildsMenu>()) builders.insert(builds->kind, type);
  return builders;
}

Ref<metadata::MxContextMenu> menuOfKind(MxContextMenu kind) {
  // Searched once, at the first call; a builder class registered after that is not found. A kind
  // without a builder leaves the class null, which ContextMenuRegistry answers with no builder.
  static const auto builders = findMenuBuilders();
  const auto menu = make<metadata::MxContextMenu>();
  menu->setContextMenuBuilderClass(builders.value(kind));
  return menu;
}

// Looks at the class's own registration alone, so a feature that only a base class declares adds
// nothing here.
template <class Made, class Struct>
void addDeclared(List& features, const ClassInfo& type) {
  if (const auto* declared = type.ownFeatures().find<Struct>())
    features.add(metadata::featureFrom<Made>(*declared));
}

Ref<List> classFeaturesOf(const ClassInfo& type) {
  const auto features = make<List>();
  addDeclared<metadata::DataBinder, DataBinder>(*features, type);
  addDeclared<metadata::MxContainer, MxContainer>(*features, type);
  addDeclared<metadata::InspectableClass, InspectableClass>(*features, type);
  addDeclared<metadata::ShouldSerializeChildren, ShouldSerializeChildren>(*features, type);
  addDeclared<metadata::MxLabel, MxLabel>(*features, type);
  addDeclared<metadata::MxMainCategory, MxMainCategory>(*features, type);
  // Added after a declared one, so that a search for the first still meets the declared feature
  // with its settings.
  if (isInspectableByKind(type)) features->add(make<metadata::InspectableClass>());
  // Widgets that name no menu have the plain one.
  const auto* menu = type.ownFeatures().find<MxContextMenu>();
  // A class with neither a menu nor a DataBinder gets no menu feature at all.
  if (menu || type.ownFeatures().find<DataBinder>())
    features->add(menuOfKind(menu ? *menu : MxContextMenu::Widget));
  return features;
}

// Null, not an empty list, when no events are declared: entityOf tells by this whether the class
// says anything.
Ref<List> eventsOf(const ClassInfo& type) {
  const auto* declared = type.ownFeatures().find<KvComponentEvents>();
  if (!declared) return nullptr;
  const auto events = make<List>();
  for (const QString& name : declared->names) {
    const auto event = make<metadata::KvComponentEvent>();
    event->setName(name);
    events->add(event);
  }
  return events;
}

// None for a class that documents cannot hold and that says nothing about itself.
Ref<metadata::KvComponent> entityOf(const ClassInfo& type) {
  const Ref<List> features = classFeaturesOf(type), events = eventsOf(type);
  if (!isDescribed(type) && features->size() == 0 && !events) return nullptr;
  const auto entity = metadata::KvComponent::named(type.qualifiedName(), features->items());
  entity->setEvents(events);
  // The lambda keeps a reference, so the ClassInfo must outlive the entity.
  entity->listPropertiesLater([&type] { return declaredProperties(type); });
  return entity;
}

// A page has a name and properties but no class features or events. It too is captured by
// reference and must outlive the entity.
Ref<metadata::KvComponent> entityOf(const PropertyPage& page) {
  const auto entity = metadata::KvComponent::named(page.name);
  entity->listPropertiesLater([&page] { return declaredProperties(page); });
  return entity;
}

}  // namespace

std::vector<Ref<metadata::Context>> commonContext() {
  // Sorted by context, then by name. Entities of equal place and name all stay, in the order of
  // their insertion, and ComponentService later keeps the first.
  std::multimap<std::pair<MetadataContext, QString>, Ref<metadata::KvComponent>> entities;
  for (const ClassInfo* type : ClassInfo::all()) {
    if (const auto entity = entityOf(*type)) entities.insert({{contextOf(*type), entity->key()}, entity});
    // Pages go to the context of the class that declares them, even when that class has no entity
    // of its own.
    for (const PropertyPage* page : type->ownFeatures().findAll<PropertyPage>())
      entities.insert({{contextOf(*type), page->name}, entityOf(*page)});
  }
  std::vector<Ref<metadata::Context>> contexts;
  // The enum's value serves as the index below, so enumTexts must give the names in the order of
  // the values and without gaps; else entities would land in a wrong context.
  for (const char* name : enumTexts(MetadataContext()))
    contexts.emplace_back(make<metadata::Context>())->initialized(nullptr, name);
  for (const auto& [place, entity] : entities) contexts[size_t(place.first)]->types()->add(entity);
  return contexts;
}

}  // namespace sarvik
