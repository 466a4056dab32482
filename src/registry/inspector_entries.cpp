#include "registry/inspector_entries.h"

#include "dashboard/metadata/property_features.h"
#include "platform/texts.h"

namespace sarvik {

namespace {

using Line = KvComponent::Property;

// "fontSize" reads "Font Size".
QString labelAfter(const QString& name) {
  QString label;
  for (qsizetype i = 0; i < name.size(); ++i) {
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
      return "default";
  }
}

QString editorOf(const Line& line) {
  if (const auto* declared = line.features.find<PropertyType>()) return declared->type;
  if (line.style) return editorOfStyle(line.style->type);
  if (!line.property) return "default";
  if (!line.property->choices.isEmpty()) return "enum";
  const QString type = line.property->type();
  const bool isNumber = type == u"Number" || type == u"int" || type == u"uint";
  if (type == u"Boolean") return "boolean";
  if ((isNumber || type == u"*") && line.name.text().contains(u"color", Qt::CaseInsensitive)) return "color";
  if (isNumber) return "number";
  return type == u"String" ? "string" : "default";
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

void describeVariable(PropertyDescriptor& entry, const Line& line) {
  const auto* declared = line.features.find<PropertyVariable>();
  entry.setVariable(declared && !declared->variable.isEmpty() ? declared->variable : line.name.text());
  entry.setSrcVariable(entry.variable());
  entry.setReadOnly((declared && declared->readOnly) || (line.property && !line.property->write));
  entry.setWriteOnly(line.property && !line.property->read);
  if (!declared) return;
  entry.setReadVariable(declared->readVariable);
  entry.setWatchOnProperty(declared->watchOnProperty);
}

void describeTexts(PropertyDescriptor& entry, const Line& line) {
  const auto* label = line.features.find<PropertyLabel>();
  entry.setName(label ? resourceText(label->resourceKey, label->label) : labelAfter(line.name.text()));
  const auto* category = line.features.find<PropertyCategory>();
  entry.setCategory(category ? resourceText(category->resourceKey, category->category)
                             : text("CommonContext1", "PropertyInspectorAdapter.commonCategory"));
  if (const auto* tip = line.features.find<PropertyTip>()) {
    entry.setToolTip(resourceText(tip->resourceKey, tip->toolTip));
    entry.setHelp(resourceText(tip->helpResourceKey, tip->help));
  }
}

void describeEditor(PropertyDescriptor& entry, const Line& line) {
  entry.setType(editorOf(line));
  if (const auto* enumeration = line.features.find<PropertyEnumeration>())
    enumerate(entry, *enumeration);
  else if (line.property && !line.property->choices.isEmpty())
    entry.setEnumeration(line.property->choices.join(u','));
  if (const auto* icon = line.features.find<PropertyIcon>()) entry.setIcon(icon->icon());
  if (const auto* flags = line.features.find<PropertyFlags>())
    for (const auto& [name, value] : flags->flags) entry.safeAppendFlag(make<PropertyFlag>(name, value));
}

}  // namespace

QString resourceText(const QString& resourceKey, const QString& declared) {
  const QString found = text(resourceKey.section(u'.', 0, 0), resourceKey.section(u'.', 1, 1));
  return found.isEmpty() ? declared : found;
}

PropertyDescriptors inspectorEntries(const KvComponent& entity) {
  PropertyDescriptors entries;
  int next = 0;
  for (const Line& line : entity.properties) {
    PropertyDescriptor& entry = *entries.emplace_back(make<PropertyDescriptor>());
    describeVariable(entry, line);
    describeTexts(entry, line);
    describeEditor(entry, line);
    const auto* declared = line.features.find<PropertyOrder>();
    entry.setOrder(declared ? declared->order : next);
    next = std::max(next, entry.order() + 1);
  }
  return entries;
}

}  // namespace sarvik
