/*
 * Gives the inspector its description of a selection and remembers which groups are open. The
 * states are kept under a text made from a group's fields, so a new descriptor with the same
 * fields finds the state of an earlier one.
 */
#include <QDebug>

#include "core/record.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "platform/texts.h"
#include "registry/component_service.h"
#include "registry/inspector_entries.h"

// The adapter as describer.
namespace sarvik {

// Joins the four fields, with a null one as the word null: "Axis", null, null and "Main" give
// "AxisnullnullMain". A null field and an empty one therefore make different keys.
static QString stateKeyOf(const PropertyDescriptor& group) {
  QString key;
  for (const QString& field : {group.name(), group.type(), group.variable(), group.category()})
    key += field.isNull() ? QStringLiteral("null") : field;
  return key;
}

Ref<Object> PropertyInspectorAdapter::createDescription(const Value& selection) {
  try {
    // A selection that is no object and one that throws both end at the empty label below.
    if (selection.isObject()) return describeSelection(selection);
  } catch (const std::exception& error) {
    qDebug() << "The selection cannot be described:" << error.what();
  }
  return Record::of({{"label", QStringLiteral("")}});
}

int PropertyInspectorAdapter::getExpandableGroupState(const PropertyDescriptor& group) const {
  const auto found = expandedGroups_.find(stateKeyOf(group));
  return found == expandedGroups_.end() ? -1 : int(*found);
}

void PropertyInspectorAdapter::setExpandableGroupState(const PropertyDescriptor& group, bool expanded) {
  expandedGroups_[stateKeyOf(group)] = expanded;
}

QString PropertyInspectorAdapter::getMainCategoryName(const Object* object) {
  if (!object || !isDescribed(object->classInfo())) return QStringLiteral("");
  // A class with metadata but no category of its own gets the default text.
  const auto* declared = ComponentService::getInstanceFeatureByType<metadata::MxMainCategory>(object);
  return declared ? resourceText(declared->resourceKey, declared->label)
                  : text("CommonContext1", "PropertyInspectorAdapter.defaultComponentCategory");
}

bool PropertyInspectorAdapter::isEditableString(const QString& editorType) {
  static const QStringList kinds = {"ReadOnlyStringEditor", "OutputStringEditor", "string", "TextAreaEditor",
                                    "default"};
  // The match is exact, case included: "string" is editable, "String" is not.
  return kinds.contains(editorType);
}

}  // namespace sarvik
