#include "inspector/facade/property_inspector_manager.h"

#include "core/error.h"

namespace sarvik {

PropertyInspectorManager& PropertyInspectorManager::instance() {
  static PropertyInspectorManager manager;
  return manager;
}

IPropertyInspector& PropertyInspectorManager::installed() const {
  if (!inspector_) throw Error(QStringLiteral("No property inspector is installed"));
  return *inspector_;
}

Ref<Object> PropertyInspectorManager::findParentOfType(Object* object, const ClassInfo& type) {
  if (!object || !object->hasMember("parent"_n)) return nullptr;
  Ref<Object> place = object;
  while (place && !place->isA(type)) place = place->get("parent"_n).object();
  return place;
}

void PropertyInspectorManager::refreshShownInspector() {
  IPropertyInspector* inspector = propertyInspector();
  if (!inspector || !inspector->stage()) return;
  const Value selection = inspector->initialData();
  if (selection.isNone()) return;
  inspector->setData(nullptr);
  inspector->setData(selection);
}

Value PropertyInspectorManager::processBeforeEdit(Object* target, Name property) {
  return installed().processBeforeEdit(target, property);
}

QString PropertyInspectorManager::validateAndCommitProperty(Object* target, Name property, const Value& value,
                                                            bool bindingExpression) {
  return installed().validateAndCommitProperty(target, property, value, bindingExpression);
}

}  // namespace sarvik
