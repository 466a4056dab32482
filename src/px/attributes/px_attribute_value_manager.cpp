#include "px/attributes/px_attribute_value_manager.h"

#include <QDebug>

#include "core/class_info.h"
#include "core/error.h"
#include "kvml/kvml_events.h"
#include "px/px_events.h"

namespace sarvik {

PxAttributeValueManager& PxAttributeValueManager::instance() {
  static auto& manager = *new PxAttributeValueManager;
  return manager;
}

void PxAttributeValueManager::registerPxAttributeValueSetter(const ClassInfo& type, Name attribute,
                                                             const IPxComponentAttributeSetter& setter) {
  if (setters_[&type].insert_or_assign(attribute, &setter).second) return;
  qDebug().noquote() << QStringLiteral(
                            "Warning!!! PxAttributevalue setter already exists for class '%1' attribute '%2' "
                            "overriding with '%3'")
                            .arg(type.qualifiedName(), attribute.text(),
                                 QLatin1String(typeid(setter).name()));
}

const IPxComponentAttributeSetter& PxAttributeValueManager::setterOf(const ClassInfo& type,
                                                                     Name attribute) const {
  for (const ClassInfo* owner = &type; owner; owner = owner->base()) {
    const auto ofClass = setters_.find(owner);
    if (ofClass == setters_.end()) continue;
    if (const auto found = ofClass->second.find(attribute); found != ofClass->second.end())
      return *found->second;
  }
  throw Error(
      QStringLiteral("Unknown PX attribute '%1' for class '%2'").arg(attribute.text(), type.qualifiedName()),
      unknownAttributeError);
}

void PxAttributeValueManager::withSetter(const ClassInfo& type, Name attribute, const Use& use) const {
  try {
    use(setterOf(type, attribute));
  } catch (const Error& error) {
    if (error.number() != unknownAttributeError || !ignoreUnknownPxAttributes) throw;
    KvEventDispatcher::instance().dispatchEvent(
        *make<UnknownPxAttributeEvent>(type.qualifiedName(), attribute.text()));
  }
}

void PxAttributeValueManager::setPxAttributeValueForDescriptor(KVMLComponentDescriptor& descriptor,
                                                               Name attribute, const QString& text) const {
  if (!descriptor.type)
    throw Error(QStringLiteral("Unknown descriptor type '%1'").arg(descriptor.classInfo().qualifiedName()));
  withSetter(*descriptor.type, attribute,
             [&](const auto& setter) { setter.setPxAttributeForDescriptor(descriptor, attribute, text); });
}

void PxAttributeValueManager::setPxAttributeValueForComponent(Object& component, Name attribute,
                                                              const Value& value) const {
  withSetter(component.classInfo(), attribute,
             [&](const auto& setter) { setter.setPxAttributeForComponent(component, attribute, value); });
}

}  // namespace sarvik
