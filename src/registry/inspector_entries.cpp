#include "registry/inspector_entries.h"

#include "platform/texts.h"
#include "registry/model/property_features.h"

namespace sarvik {

namespace {

QString detectedEditor(const QString& variable, const Object* sample) {
  if (!sample) return "default";
  if (variable.contains(u"color", Qt::CaseInsensitive)) return "color";
  const Value value = sample->get(variable);
  if (value.isNumber()) return "number";
  if (value.isText()) return "string";
  return value.isBoolean() ? "boolean" : "default";
}

// Values a,b with the labels X,Y become "a,X;b,Y", when there are as many of both.
void enumerate(PropertyDescriptor& entry, const PropertyEnumeration& declared) {
  entry.setEnumeration(declared.enumeration);
  const bool isPlain = entry.type() == u"enum";
  const QString translated = resourceText(declared.resourceKey);
  if (translated.isNull()) return;
  if (!isPlain && entry.type() != u"StringEnumEditor" && entry.type() != u"intEnumEditor") return;
  const QStringList labels = translated.split(u',');
  QStringList choices = declared.enumeration.split(isPlain ? u',' : u';');
  if (labels.size() != choices.size()) return;
  for (qsizetype i = 0; i < choices.size(); ++i)
    choices[i] = choices[i].section(u',', 0, 0) + u',' + labels[i];
  entry.setEnumeration(choices.join(u';'));
  if (isPlain) entry.setType("StringEnumEditor");
}

void describeVariable(PropertyDescriptor& entry, const metadata::PropertyVariable& declared) {
  entry.setVariable(declared.variable);
  entry.setSrcVariable(declared.variable);
  entry.setReadVariable(declared.readVariable);
  entry.setReadOnly(declared.readOnly);
  entry.setWriteOnly(declared.writeOnly);
  entry.setWatchOnProperty(declared.watchOnProperty);
}

void describeTexts(PropertyDescriptor& entry, const metadata::Property& line) {
  entry.setName(resourceText(line.resourceKey(), line.name()));
  const auto* category = line.find<metadata::PropertyCategory>();
  entry.setCategory(category ? resourceText(category->resourceKey, category->category)
                             : text("CommonContext1", "PropertyInspectorAdapter.commonCategory"));
  if (const auto* tip = line.find<metadata::PropertyTip>()) {
    entry.setToolTip(resourceText(tip->resourceKey, tip->toolTip));
    entry.setHelp(resourceText(tip->helpResourceKey, tip->help));
  }
}

void describeEditor(PropertyDescriptor& entry, const metadata::Property& line, const Object* sample) {
  const auto* editor = line.find<metadata::PropertyType>();
  entry.setType(editor ? editor->type : detectedEditor(entry.variable(), sample));
  if (const auto* enumeration = line.find<metadata::PropertyEnumeration>()) enumerate(entry, *enumeration);
  if (const auto* icon = line.find<metadata::PropertyIcon>()) entry.setIcon(icon->iconClass);
  if (const auto* flags = line.find<metadata::PropertyFlags>()) entry.setFlags(flags->flags());
}

}  // namespace

QString resourceText(const QString& resourceKey, const QString& declared) {
  const QString found = text(resourceKey.section(u'.', 0, 0), resourceKey.section(u'.', 1, 1));
  return found.isEmpty() ? declared : found;
}

PropertyDescriptors inspectorEntries(const metadata::KvComponent& entity, const Object* sample) {
  PropertyDescriptors entries;
  int next = 0;
  for (const metadata::Property* line : metadata::allOf<metadata::Property>(entity.properties())) {
    const auto* variable = line->find<metadata::PropertyVariable>();
    if (!variable) continue;
    PropertyDescriptor& entry = *entries.emplace_back(make<PropertyDescriptor>());
    describeVariable(entry, *variable);
    describeTexts(entry, *line);
    describeEditor(entry, *line, sample);
    const auto* declared = line->find<metadata::PropertyOrder>();
    entry.setOrder(declared ? declared->order : next);
    next = std::max(next, entry.order() + 1);
  }
  return entries;
}

}  // namespace sarvik
