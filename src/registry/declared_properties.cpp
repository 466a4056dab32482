/*
 * Turns what registrations say about members into the property objects that entities hold. For a
 * class, members are gathered from several sources, each name once, and joined with their
 * features; each then becomes a property whose missing details are derived from its name and
 * declared type. Pages skip the gathering and turn their lines directly into properties.
 */
#include "registry/declared_properties.h"

#include <QSet>

#include "dashboard/metadata/property_flag.h"
#include "registry/lower_classes.h"
#include "registry/model/kv_component.h"
#include "registry/model/property_features.h"
#include "runtime/objects/stored_members.h"

namespace sarvik {

namespace {

struct DeclaredMember {
  Name name;
  FeaturesOfMember features;
  const Property* property = nullptr;  // neither this nor a style: a command, or a line of a page
  const StyleInfo* style = nullptr;
};

// "fontSize" reads "Font Size".
QString labelAfter(const QString& name) {
  QString label;
  for (qsizetype i = 0; i < name.size(); ++i) {
    // Only a capital after a small letter gets a space: "showURL" reads "Show URL", while "x2Axis"
    // reads "X2Axis" because a digit is not a small letter.
    if (i > 0 && name[i].isUpper() && name[i - 1].isLower()) label += u' ';
    label += i == 0 ? name[i].toUpper() : name[i];
  }
  return label;
}

QString editorOfStyle(StyleType type) {
  switch (type) {
    case StyleType::Number:
      return "number";
    case StyleType::Color:
      return "color";
    case StyleType::Boolean:
      return "boolean";
    case StyleType::Text:
      return "string";
    default:
      // Null makes propertyOf leave out the editor's type.
      return {};
  }
}

// Null when the declared type does not tell.
QString editorOf(const DeclaredMember& member) {
  // The order matters: a declared editor beats all else, and choices beat the type, so a String
  // with choices gets "enum".
  if (const auto* declared = member.features.find<PropertyType>()) return declared->type;
  if (member.style) return editorOfStyle(member.style->type);
  if (!member.property) return {};
  if (!member.property->choices.isEmpty()) return "enum";
  const QString type = member.property->type();
  const bool isNumber = type == u"Number" || type == u"int" || type == u"uint";
  if (type == u"Boolean") return "boolean";
  // Must come before the plain number test, or a uint named "fillColor" would get "number" instead
  // of "color".
  if ((isNumber || type == u"*") && member.name.text().contains(u"color", Qt::CaseInsensitive))
    return "color";
  if (isNumber) return "number";
  return type == u"String" ? "string" : QString();
}

Ref<metadata::PropertyVariable> variableOf(const DeclaredMember& member) {
  const auto* declared = member.features.find<PropertyVariable>();
  const auto variable =
      metadata::featureFrom<metadata::PropertyVariable>(declared ? *declared : PropertyVariable());
  // A registration may point the line at another variable; without one the member's own name
  // serves.
  if (variable->variable.isEmpty()) variable->variable = member.name.text();
  // A property that cannot be written is read-only whatever was declared, and one that can keeps
  // the declared value. Write-only, in contrast, follows from the property alone.
  if (member.property && !member.property->write) variable->readOnly = true;
  variable->writeOnly = member.property && !member.property->read;
  return variable;
}

Ref<metadata::PropertyFlags> flagsFrom(const PropertyFlags& declared) {
  const auto feature = make<metadata::PropertyFlags>();
  feature->setFlags(make<List>());
  for (const auto& [name, value] : declared.flags) feature->flags()->add(make<PropertyFlag>(name, value));
  return feature;
}

template <class Made, class Struct>
void declareIfSaid(metadata::Property& property, const DeclaredMember& member) {
  if (const auto* declared = member.features.find<Struct>())
    property.declare(metadata::featureFrom<Made>(*declared));
}

Ref<metadata::Property> propertyOf(const DeclaredMember& member, bool isSaved) {
  using metadata::featureFrom;
  // The editor is settled first because it decides the kind of object: group editors need a
  // PropertyGroup, which ComponentService treats apart from other properties.
  const QString editor = editorOf(member);
  const Ref<metadata::Property> property = isGroupEditor(editor)
                                               ? Ref<metadata::Property>(make<metadata::PropertyGroup>())
                                               : make<metadata::Property>();
  const auto* label = member.features.find<PropertyLabel>();
  property->setName(label ? label->label : labelAfter(member.name.text()));
  if (label) property->setResourceKey(label->resourceKey);

  property->declare(variableOf(member));
  if (!editor.isNull()) property->declare(featureFrom<metadata::PropertyType>(PropertyType{editor}));
  declareIfSaid<metadata::PropertyEnumeration, PropertyEnumeration>(*property, member);
  // The choices travel as one text, so "left" and "right" become "left,right".
  if (member.property && !member.property->choices.isEmpty())
    property->declare(
        featureFrom<metadata::PropertyEnumeration>(PropertyEnumeration{member.property->choices.join(u',')}));
  declareIfSaid<metadata::PropertyCategory, PropertyCategory>(*property, member);
  declareIfSaid<metadata::PropertyOrder, PropertyOrder>(*property, member);
  declareIfSaid<metadata::PropertyTip, PropertyTip>(*property, member);
  declareIfSaid<metadata::PropertyIcon, PropertyIcon>(*property, member);
  if (const auto* flags = member.features.find<PropertyFlags>()) property->declare(flagsFrom(*flags));
  // Only unsaved members get this feature; ComponentService takes a property without it as saved.
  if (!isSaved) property->declare(make<metadata::Serializable>());
  property->initialized(nullptr, {});
  return property;
}

// Lines that come with the kind of class go first, then settable properties, styles, and last what
// registrations describe. The first source to bring a name keeps it.
std::vector<DeclaredMember> membersOf(const ClassInfo& type) {
  std::vector<DeclaredMember> members;
  QSet<Name> met;
  const auto add = [&](Name name, const Property* property, const StyleInfo* style) {
    if (met.contains(name)) return;
    // Noted before the test for exclusion, so that a name once excluded is not examined again for
    // a later source.
    met.insert(name);
    FeaturesOfMember features(type, name);
    if (!features.isExcluded()) members.push_back({name, std::move(features), property, style});
  };
  // These go in without the test for exclusion. The property is null when the class has none of
  // that name.
  for (const MemberFeatures& line : linesByKind(type)) {
    met.insert(line.name);
    members.push_back({line.name, FeaturesOfMember(line), type.property(line.name)});
  }
  // Properties that cannot be written or store nothing are passed over here, but a description can
  // still bring them in below.
  for (const Property* property : type.properties())
    if (property->write && property->storage != Storage::Nothing) add(property->name, property, nullptr);
  for (const StyleInfo* style : declaredStyles(type)) add(style->name, nullptr, style);
  // Walks from the class up to its bases, so a description nearer to the class comes earlier.
  for (const ClassInfo* level = &type; level; level = level->base())
    for (const MemberFeatures* described : level->ownFeatures().findAll<MemberFeatures>())
      add(described->name, type.property(described->name), nullptr);
  return members;
}

}  // namespace

bool isGroupEditor(const QString& editorType) {
  return editorType == u"ExpandableGroupEditor" || editorType == u"ConditionalGroupEditor";
}

Ref<List> declaredProperties(const ClassInfo& type) {
  // Members that are stored only for their bindings do not count as saved. When documents cannot
  // hold the class, the set stays empty and every property is marked unsaved.
  QSet<Name> saved;
  if (const auto* stored = serializableMembers(type))
    for (const StoredMember& member : *stored)
      if (!member.bindingOnly) saved.insert(member.name);
  const auto properties = make<List>();
  for (const DeclaredMember& member : membersOf(type))
    properties->add(propertyOf(member, saved.contains(member.name)));
  return properties;
}

// A page only edits members of others, which save them or not.
Ref<List> declaredProperties(const PropertyPage& page) {
  const auto properties = make<List>();
  // Neither property nor style is given, so the editor is known only if the line declares a
  // PropertyType, and read-only stays as declared.
  for (const MemberFeatures& line : page.properties)
    properties->add(propertyOf({line.name, FeaturesOfMember(line)}, false));
  return properties;
}

}  // namespace sarvik
