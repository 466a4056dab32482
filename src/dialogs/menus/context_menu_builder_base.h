#pragma once

#include "dashboard/metadata/property_descriptor.h"
#include "dialogs/menus/menu_item_data.h"
#include "registry/icontext_menu_builder.h"

namespace sarvik {

// Builds the menu of a widget or a dashboard: its properties that are flagged "includeInMenu", the clipboard,
// the actions of its points, the commands of a document.
class ContextMenuBuilderBase : public Object, public IContextMenuBuilder {
  KV_OBJECT(ContextMenuBuilderBase)

 public:
  Ref<Menu> buildMenu(Component& component) const override;
  // The controller decides; without one, the dashboard around the object.
  static bool isContextMenuAllowed(Object& object);
  // Those that are flagged, also within groups.
  static PropertyDescriptors getMenuPropertyDescriptors(const PropertyDescriptors& descriptors);

  virtual bool executeMenuCommand(const MenuItemData& entry) const;  // returns whether that was all of it

 protected:
  void menuItemClickHandler(Event& event) const;
  virtual void createMenuDataProvider(MenuItems& items, Component& target) const;
};

}  // namespace sarvik
