/*
 * Passes reads and writes of properties on to the inspector that the hook yields at that moment,
 * and lets components ask a shown inspector to build itself again from its selection. No inspector
 * is kept here between calls.
 */
#include "inspector/facade/property_inspector_manager.h"

namespace sarvik {

PropertyInspectorManager& PropertyInspectorManager::instance() {
  static PropertyInspectorManager manager;
  return manager;
}

Ref<Object> PropertyInspectorManager::findParentOfType(Object* object, const ClassInfo& type) {
  if (!object || !object->hasMember("parent"_n)) return nullptr;
  Ref<Object> place = object;
  while (place && !place->isA(type)) place = place->get("parent"_n).object();
  return place;
}

// An inspector without a stage or without a selection is left alone. The selection is copied out
// before `data` is cleared, so the second setData() gets it whatever the first one does to the
// inspector.
void PropertyInspectorManager::refreshShownInspector() {
  IPropertyInspector& inspector = propertyInspector();
  if (!inspector.stage()) return;
  const Value selection = inspector.initialData();
  if (selection.isNone()) return;
  inspector.setData(nullptr);
  inspector.setData(selection);
}

Value PropertyInspectorManager::processBeforeEdit(Object* target, Name property) {
  return propertyInspector().processBeforeEdit(target, property);
}

QString PropertyInspectorManager::validateAndCommitProperty(Object* target, Name property, const Value& value,
                                                            bool bindingExpression) {
  return propertyInspector().validateAndCommitProperty(target, property, value, bindingExpression);
}

}  // namespace sarvik
