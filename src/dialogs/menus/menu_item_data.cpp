#include "dialogs/menus/menu_item_data.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(MenuItemData, Object, "");

MenuItemData& MenuItems::add(const QString& label, const QString& id, std::function<void()> command) {
  const auto entry = make<MenuItemData>();
  entry->setLabel(label);
  entry->setId(id);
  entry->command = std::move(command);
  list_->addItem(entry);
  return *entry;
}

void MenuItems::addSubmenu(const QString& label, const MenuItems& children) {
  add(label).setChildren(children.list_);
}

void MenuItems::addSeparator() {
  if (!isEmpty()) add("").setType("separator");
}

}  // namespace sarvik
