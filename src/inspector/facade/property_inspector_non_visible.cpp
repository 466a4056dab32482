/*
 * Serves property reads and writes where no inspector is on display, and installs that service for
 * the program. A call of commitProperty() or readProperty() goes to the manager, from there
 * through the hook to the headless inspector, and on to the property adapter as its processor.
 */
#include "inspector/facade/property_inspector_non_visible.h"

#include "core/error.h"
#include "inspector/facade/property_inspector_manager.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "runtime/objects/property_commit.h"
#include "toolkit/component.h"

namespace sarvik {

// Reached only when the target has no member of the wanted name. A style is then the last resort,
// and an object that is no component ends in an error.
static Component& styledComponent(Object& target) {
  if (auto* component = dynamic_cast<Component*>(&target)) return *component;
  throw Error(QStringLiteral("Style is valid for UIComponent only"));
}

Value PropertyInspectorNonVisible::processBeforeEdit(Object* target, Name property) {
  if (processor_) return processor_->processBeforeEdit(target, property);
  if (!target || !property) return nullptr;
  return target->hasMember(property) ? target->get(property) : styledComponent(*target).getStyle(property);
}

// A processor decides alone, refusals included. Without one, the null string at the end means
// success, and a missing target or property counts as success too.
QString PropertyInspectorNonVisible::validateAndCommitProperty(Object* target, Name property,
                                                               const Value& value, bool bindingExpression) {
  if (processor_) return processor_->validateAndCommitProperty(target, property, value, bindingExpression);
  if (!target || !property) return {};
  if (target->hasMember(property))
    target->set(property, value);
  else
    styledComponent(*target).setStyle(property, value);
  return {};
}

IPropertyInspector& headlessInspector() {
  // The lambda runs once, so nobody gets the inspector before its processor and describer are set.
  // It is never deleted and stays usable while other statics are destroyed.
  static auto& inspector = []() -> IPropertyInspector& {
    auto& made = *new PropertyInspectorNonVisible;
    made.setPropertyProcessor(&PropertyInspectorAdapter::instance());
    made.setPropertyDescriber(&PropertyInspectorAdapter::instance());
    return made;
  }();
  return inspector;
}

void installHeadlessInspector() {
  // Both functions below reach their inspector through this hook.
  currentPropertyInspector.install(headlessInspector);
  commitProperty.install([](Object& target, Name property, const Value& value) {
    const QString refusal =
        PropertyInspectorManager::instance().validateAndCommitProperty(&target, property, value);
    // Null alone means success, so an empty but non-null refusal is reported as well.
    if (!refusal.isNull()) reportError(&target, refusal);
  });
  readProperty.install([](Object& target, Name property) {
    return PropertyInspectorManager::instance().processBeforeEdit(&target, property);
  });
}

}  // namespace sarvik
