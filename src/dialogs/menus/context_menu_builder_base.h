#pragma once

#include "dashboard/metadata/property_descriptor.h"
#include "dialogs/menus/menu_item_data.h"
#include "toolkit/menus/menu.h"

namespace sarvik {

// Builds the menu of a widget or a dashboard: its properties that are flagged "includeInMenu", the clipboard,
// the actions of its points, the commands of a document. Entries hold their targets weakly.
class ContextMenuBuilderBase {
 public:
  virtual ~ContextMenuBuilderBase() = default;

  // Not yet shown; none when it is not allowed or would be empty.
  Ref<Menu> buildMenu(Component& component) const;
  // The controller decides; without one, the dashboard around the object.
  static bool isContextMenuAllowed(Object& object);
  static PropertyDescriptors getMenuPropertyDescriptors(
      const PropertyDescriptors& descriptors);  // also of groups

 protected:
  virtual void createMenuDataProvider(MenuItems& items, Component& target) const;
};

}  // namespace sarvik
