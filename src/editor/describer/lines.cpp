/*
 * Makes, copies, changes and removes the property lines that the page builders work with, and
 * fetches their texts. Lines are shared by reference and changed in place, so indented and
 * expandedIf hand back the same line for use inside a larger call. Groups hold their lines as a
 * list of values, and removeDescriptorTraverse follows these lists down through removeFrom.
 */
#include "editor/describer/lines.h"

#include "core/list_of.h"
#include "platform/texts.h"
#include "registry/component_service.h"
#include "runtime/texts/string_util.h"

namespace sarvik::Describer {

Ref<PropertyDescriptor> makeLine(const Line& line) {
  const auto made = make<PropertyDescriptor>();
  made->setName(line.name);
  made->setVariable(line.variable);
  made->setType(line.type);
  made->setCategory(line.page);
  made->setOrder(line.order);
  return made;
}

// The list is set even when there are no lines, because addTo adds to it without a check.
Ref<PropertyDescriptor> makeGroup(Line group, const PropertyDescriptors& lines) {
  if (group.type.isEmpty()) group.type = "ExpandableGroupEditor";
  const Ref<PropertyDescriptor> made = makeLine(group);
  made->setGroupProperties(listOf(lines));
  return made;
}

Ref<PropertyDescriptor> indented(const Ref<PropertyDescriptor>& line) {
  line->safeUpdateFlag("editorLinePaddingLeft", 10);
  return line;
}

// False leaves the flag as it is.
Ref<PropertyDescriptor> expandedIf(bool expanded, const Ref<PropertyDescriptor>& group) {
  if (expanded) group->safeUpdateFlag("defaultExpandableGroupState", true);
  return group;
}

void addTo(PropertyDescriptor& group, const Ref<PropertyDescriptor>& line) {
  group.groupProperties()->add(line);
}

// Cloned, because builders go on to change variables and orders, which must not reach the
// registry.
PropertyDescriptors registeredLines(const QString& classOrPage) {
  PropertyDescriptors copies;
  if (const PropertyDescriptors* lines = ComponentService::instance().getComponentProperties(classOrPage))
    for (const auto& line : *lines) copies.push_back(line->clone());
  return copies;
}

void prefix(PropertyDescriptor& line, const QString& key) {
  line.setVariable(key + u'.' + line.variable());
}

void replaceInVariable(PropertyDescriptor& line, const QString& first, const QString& by) {
  line.setVariable(StringUtil::replaceFirst(line.variable(), first, by));
}

// Goes down into a group before testing the group itself; entries that are not lines stay.
static void removeFrom(std::vector<Value>& lines,
                       const std::function<bool(const PropertyDescriptor&)>& goes) {
  std::erase_if(lines, [&](const Value& entry) {
    const auto* line = entry.as<PropertyDescriptor>();
    if (line && line->groupProperties()) removeFrom(line->groupProperties()->items(), goes);
    return line && goes(*line);
  });
}

void removeDescriptorTraverse(PropertyDescriptors& lines, const QString& type, const QString& name,
                              const QString& srcVariable) {
  const auto goes = [&](const PropertyDescriptor& line) {
    return line.type() == type && (name.isEmpty() || line.name() == name) &&
           (srcVariable.isEmpty() || line.srcVariable() == srcVariable);
  };
  // Top level first, so that only the groups that stay are searched.
  std::erase_if(lines, [&](const auto& line) { return goes(*line); });
  for (const auto& line : lines)
    if (line->groupProperties()) removeFrom(line->groupProperties()->items(), goes);
}

// numbered("dp", 3) gives "dp3".
QString numbered(const char* key, int number) {
  return key + QString::number(number);
}

// The key "label" is looked up as "PropertyInspectorAdapter.label".
QString ownText(const char* key, const QStringList& arguments) {
  return text("CommonContext1", QStringLiteral("PropertyInspectorAdapter.") + key, arguments);
}

QString chartText(const char* key, const QStringList& arguments) {
  return text("ChartsContext", key, arguments);
}

QString gridText(const char* key, const QStringList& arguments) {
  return text("DataGridsContext", key, arguments);
}

}  // namespace sarvik::Describer
