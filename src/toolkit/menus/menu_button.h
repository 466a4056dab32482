#pragma once

#include "toolkit/controls/buttons/button.h"
#include "toolkit/menus/menu.h"

namespace sarvik {

// A button that opens a menu below itself, and sends that menu's "itemClick".
class MenuButton : public Button {
  KV_OBJECT(MenuButton)

 public:
  MenuButton();

  Menu& menu() const { return *menu_; }
  Value dataProvider() const { return menu_->dataProvider(); }
  void setDataProvider(const Value& entries) { menu_->setDataProvider(entries); }
  void open();

 protected:
  void clicked(Event& event) override;
  Edges paddings() const override;

 private:
  Ref<Menu> menu_;
};

}  // namespace sarvik
