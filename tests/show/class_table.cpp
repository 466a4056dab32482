/*
 * Describes the registered classes and the namespaces of documents as one JSON text. For each
 * class, describeClass gathers the members that the class itself declares, with the words known
 * for their values, and names the base, so a reader finds inherited members by following it.
 * Defaults are the exception: they are read from an instance of the class.
 */
#include "show/class_table.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

#include "core/known_words.h"
#include "dashboard/metadata/property_features.h"
#include "kvml/markup/marshalling_metadata_registry.h"

namespace sarvik {
namespace {

// Null for all that an attribute cannot say.
QJsonValue plainValue(const Value& value) {
  if (value.isBoolean()) return value.toBoolean();
  if (value.isNumber() && std::isfinite(value.toNumber())) return value.toNumber();
  // Empty text counts as no value, and so do infinity and NaN, which JSON cannot write.
  return value.isText() && !value.toText().isEmpty() ? value.toText() : QJsonValue();
}

// Reads the values from the default instance; a class without one gives an empty object.
// Properties that cannot be both read and written, or are not stored as values, are left out.
QJsonObject defaultsOf(const ClassInfo& type) {
  QJsonObject defaults;
  const Object* instance = type.defaultInstance();
  if (!instance) return defaults;
  for (const Property* property : type.properties())
    if (property->read && property->write && property->storage == Storage::Value)
      defaults[property->name.text()] = plainValue(property->read(*instance));
  return defaults;
}

QStringList knownWordsOf(const ClassInfo& type, Name member) {
  for (const KnownWords* words : type.ownFeatures().findAll<KnownWords>())
    if (words->member == member) return words->list();
  return {};
}

// The first source that has words wins: the property's own choices, then its enumeration, then the
// words known to the class. An enumeration "a,b" gives a and b; spaces around a comma would stay
// in the words.
QStringList wordsOf(const ClassInfo& type, const Property& property) {
  if (!property.choices.isEmpty()) return property.choices;
  if (const auto* listed = property.features.find<PropertyEnumeration>())
    return listed->enumeration.split(u',');
  return knownWordsOf(type, property.name);
}

QJsonArray propertiesOf(const ClassInfo& type) {
  QJsonArray properties;
  for (const Property& property : type.ownProperties())
    properties += QJsonObject{{"name", property.name.text()},
                              {"type", property.type()},
                              {"choices", QJsonArray::fromStringList(wordsOf(type, property))},
                              {"readable", bool(property.read)},
                              {"writable", bool(property.write)},
                              {"saved", property.storage == Storage::Value}};
  return properties;
}

QJsonArray stylesOf(const ClassInfo& type) {
  // The type of a style is the index here, so the names must keep the order of that enumeration. A
  // type past the seventh makes at() throw.
  constexpr std::array typeNames{"Number", "Color", "Boolean", "String", "Class", "Array", "Object"};
  QJsonArray styles;
  for (const StyleInfo& style : type.ownStyles())
    styles += QJsonObject{{"name", style.name.text()},
                          {"type", typeNames.at(size_t(style.type))},
                          {"choices", QJsonArray::fromStringList(knownWordsOf(type, style.name))},
                          {"inherits", style.inherits},
                          {"default", plainValue(style.initial)}};
  return styles;
}

QJsonArray textsOf(const std::vector<Name>& names) {
  QJsonArray texts;
  for (const Name name : names) texts += name.text();
  return texts;
}

// The base is null for a class that has none, which ends the chain for a reader.
QJsonObject describeClass(const ClassInfo& type) {
  std::vector<Name> methods;
  for (const Method& method : type.ownMethods()) methods.push_back(method.name);
  return {{"id", type.qualifiedName()},
          {"name", type.shortName()},
          {"base", type.base() ? type.base()->qualifiedName() : QJsonValue()},
          {"properties", propertiesOf(type)},
          {"defaults", defaultsOf(type)},
          {"styles", stylesOf(type)},
          {"events", textsOf(type.ownEvents())},
          {"effects", textsOf(type.ownEffects())},
          {"methods", textsOf(methods)}};
}

}  // namespace

// QJsonObject sorts its keys, so elements come out by name, whereas the classes keep the order of
// ClassInfo::all().
QByteArray classTableAsJson() {
  QJsonArray namespaces, classes;
  for (const auto& table : MarshallingMetadataRegistry::instance().tables()) {
    QJsonObject elements;
    for (const auto& [name, type] : table->entries()) elements[name] = type->qualifiedName();
    namespaces += QJsonObject{{"prefix", table->prefix()}, {"uri", table->uri()}, {"elements", elements}};
  }
  for (const ClassInfo* type : ClassInfo::all()) classes += describeClass(*type);
  return QJsonDocument({{"namespaces", namespaces}, {"classes", classes}}).toJson();
}

}  // namespace sarvik
