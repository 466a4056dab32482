/*
 * Fills the lists behind menus: add appends an entry and returns it, so that callers can set the
 * rest.
 */
#include "dialogs/menus/menu_item_data.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(MenuItemData, Object, "");

MenuItemData& MenuItems::add(const QString& label, const QString& id, Object* target) {
  const auto entry = make<MenuItemData>();
  entry->setLabel(label);
  entry->setId(id);
  entry->setTarget(target);
  list_->addItem(entry);
  return *entry;
}

// The submenu shares the list of children rather than copying its entries.
void MenuItems::createSubmenuItem(const QString& label, const MenuItems& children) {
  add(label).setChildren(children.list_);
}

void MenuItems::addSeparator() {
  if (!isEmpty()) add("").setType("separator");
}

}  // namespace sarvik
