/*
 * Turns the metadata of an entity's properties into the descriptors that an inspector lists.
 * inspectorEntries walks the properties in order, and getInitObjectForPropertyDescriptor fills one
 * Record for each through the describe helpers; the descriptor is then made from that record.
 * Labels, categories, tips and choices are translated through resourceText while the record is
 * filled, so entries must be built again after a change of language.
 */
#include "registry/inspector_entries.h"

#include "platform/texts.h"
#include "registry/model/property_features.h"

namespace sarvik {

namespace {

// The name is tested before the value, so "backgroundColor" gets the color editor even when it
// holds a number. Without a sample the name is not looked at, and the result is "default".
QString detectedEditor(const QString& variable, const Object* sample) {
  if (!sample) return "default";
  if (variable.contains(u"color", Qt::CaseInsensitive)) return "color";
  const Value value = sample->get(variable);
  if (value.isNumber()) return "number";
  if (value.isText()) return "string";
  return value.isBoolean() ? "boolean" : "default";
}

// Values a,b with the labels X,Y become "a,X;b,Y", when there are as many of both.
void enumerate(Record& fields, const QString& editor, const PropertyEnumeration& declared) {
  // The declared text is stored first, so that each early return below leaves it in force.
  fields.set("enumeration"_n, declared.enumeration);
  const bool isPlain = editor == u"enum";
  const QString translated = resourceText(declared.resourceKey);
  // Null means that the key led to no text, since resourceText is given nothing to fall back on
  // here.
  if (translated.isNull()) return;
  if (!isPlain && editor != u"StringEnumEditor" && editor != u"intEnumEditor") return;
  const QStringList labels = translated.split(u',');
  // A plain enum lists bare values, "a,b"; the two other editors already hold pairs,
  // "a,Old;b,Older", and so are split at the semicolons.
  QStringList choices = declared.enumeration.split(isPlain ? u',' : u';');
  if (labels.size() != choices.size()) return;
  for (qsizetype i = 0; i < choices.size(); ++i)
    choices[i] = choices[i].section(u',', 0, 0) + u',' + labels[i];
  fields.set("enumeration"_n, choices.join(u';'));
  // The list now holds pairs, which the plain enum form does not, so the type that describeEditor
  // has just set is replaced.
  if (isPlain) fields.set("type"_n, "StringEnumEditor");
}

void describeVariable(Record& fields, const PropertyVariable& declared) {
  fields.set("variable"_n, declared.variable);
  fields.set("srcVariable"_n, declared.variable);
  if (!declared.readVariable.isNull()) fields.set("readVariable"_n, declared.readVariable);
  if (declared.readOnly) fields.set("readOnly"_n, true);
  if (declared.watchOnProperty) fields.set("watchOnProperty"_n, true);
}

void describeTexts(Record& fields, const metadata::Property& line) {
  fields.set("name"_n, resourceText(line.resourceKey(), line.name()));
  const auto* category = line.find<metadata::PropertyCategory>();
  fields.set("category"_n, category ? resourceText(category->resourceKey, category->category)
                                    : text("CommonContext1", "PropertyInspectorAdapter.commonCategory"));
  if (const auto* tip = line.find<metadata::PropertyTip>()) {
    fields.set("toolTip"_n, resourceText(tip->resourceKey, tip->toolTip));
    fields.set("help"_n, resourceText(tip->helpResourceKey, tip->help));
  }
}

void describeEditor(Record& fields, const metadata::Property& line, const QString& editor) {
  fields.set("type"_n, editor);
  // This must follow the setting of the type, because enumerate may overwrite it.
  if (const auto* choices = line.find<metadata::PropertyEnumeration>()) enumerate(fields, editor, *choices);
  if (const auto* icon = line.find<metadata::PropertyIcon>()) fields.set("icon"_n, icon->iconClass);
  if (const auto* flags = line.find<metadata::PropertyFlags>()) fields.set("flags"_n, flags->flags());
}

}  // namespace

QString resourceText(const QString& resourceKey, const QString& declared) {
  // Only the first two parts count: "A.b.c" looks up "b" in the bundle "A". A text that is found
  // but empty is treated as missing.
  const QString found = text(resourceKey.section(u'.', 0, 0), resourceKey.section(u'.', 1, 1));
  return found.isEmpty() ? declared : found;
}

Ref<Record> getInitObjectForPropertyDescriptor(const metadata::Property& line, const Object* sample) {
  const auto* variable = line.find<metadata::PropertyVariable>();
  if (!variable) return nullptr;
  const auto fields = make<Record>();
  describeVariable(*fields, *variable);
  describeTexts(*fields, line);
  const auto* editor = line.find<metadata::PropertyType>();
  // A declared editor wins; the sample is consulted only when there is none.
  describeEditor(*fields, line, editor ? editor->type : detectedEditor(variable->variable, sample));
  if (const auto* order = line.find<metadata::PropertyOrder>()) fields->set("order"_n, order->order);
  return fields;
}

PropertyDescriptors inspectorEntries(const metadata::KvComponent& entity, const Object* sample) {
  PropertyDescriptors entries;
  int next = 0;
  for (const metadata::Property* line : metadata::allOf<metadata::Property>(entity.properties())) {
    const Ref<Record> fields = getInitObjectForPropertyDescriptor(*line, sample);
    if (!fields) continue;
    PropertyDescriptor& entry = *entries.emplace_back(make<PropertyDescriptor>(*fields));
    // The find cannot fail here, as fields exist only for a property with a PropertyVariable.
    entry.setWriteOnly(line->find<metadata::PropertyVariable>()->writeOnly);
    if (!fields->hasMember("order"_n)) entry.setOrder(next);
    // Properties without an order continue after the highest so far: none, 10, none, 5, none
    // become 0, 10, 11, 5, 12.
    next = std::max(next, entry.order() + 1);
  }
  return entries;
}

}  // namespace sarvik
