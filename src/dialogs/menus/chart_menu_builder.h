#pragma once

#include "dialogs/menus/context_menu_builder_base.h"

namespace sarvik {

// A chart's menu also orders its series, and changes the range of all or one of them or deletes it.
class ChartMenuBuilder : public ContextMenuBuilderBase {
  KV_OBJECT(ChartMenuBuilder)

 public:
  bool executeMenuCommand(const MenuItemData& entry) const override;

 protected:
  void createMenuDataProvider(MenuItems& items, Component& target) const override;
};

}  // namespace sarvik
