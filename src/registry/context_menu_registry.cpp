/*
 * Finds the builder of a class's menu: an entry made at run time goes first, and otherwise the
 * class's metadata names a builder class whose default instance serves.
 */
#include "registry/context_menu_registry.h"

#include "registry/component_service.h"
#include "registry/icontext_menu_builder.h"
#include "registry/model/class_features.h"

namespace sarvik {

ContextMenuRegistry& ContextMenuRegistry::instance() {
  static ContextMenuRegistry registry;
  return registry;
}

const IContextMenuBuilder* ContextMenuRegistry::getContextMenuBuilder(const QString& className) const {
  // A null entry counts as found, so an unregistered class does not fall back to its metadata.
  if (const auto own = changed_.find(className); own != changed_.end()) return *own;
  const metadata::KvComponent* entity = ComponentService::instance().getComponentDescriptor(className);
  const auto* menu = entity ? entity->first<metadata::MxContextMenu>() : nullptr;
  const ClassInfo* type = menu ? menu->contextMenuBuilderClass() : nullptr;
  return type ? dynamic_cast<const IContextMenuBuilder*>(type->defaultInstance()) : nullptr;
}

}  // namespace sarvik
