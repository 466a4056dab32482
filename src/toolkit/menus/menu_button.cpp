/*
 * Owns one menu for its whole life, toggles it on a click and passes its choices on as events of
 * its own. The entries are stored in the menu alone.
 */
#include "toolkit/menus/menu_button.h"

#include "core/class_info.h"
#include "toolkit/choices/combo_box_skin.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

KV_REGISTER(MenuButton, Button, "")
    .property("dataProvider", &MenuButton::dataProvider, &MenuButton::setDataProvider)
    .silent()
    .method("open", &MenuButton::open)
    .style("skin", StyleType::Class, ComboBoxSkin::staticClass())
    .style("arrowButtonWidth", StyleType::Number, 24)
    .event("itemClick");

MenuButton::MenuButton() : menu_(make<Menu>()) {
  menu_->setOwner(this);
  // Sends a copy, because the original is still being dispatched by the menu.
  menu_->addEventListener("itemClick"_n,
                          Listener(this, [this](Event& event) { dispatchEvent(*event.clone()); }));
  // The menu stands in the pop-up layer, so it would not leave with the button.
  addEventListener("removedFromStage"_n, Listener(menu_.get(), &Menu::hide));
}

void MenuButton::clicked(Event& event) {
  Button::clicked(event);
  if (menu_->isShown())
    menu_->hide();
  else
    open();
}

void MenuButton::open() {
  if (!stage() || menu_->itemCount() == 0) return;
  // The order matters: placing needs the size that prepare() finds.
  menu_->prepare(this);
  PopUps::placeBeside(menu_, *this);
  menu_->show(menu_->x(), menu_->y());
}

Edges MenuButton::paddings() const {
  Edges edges = Button::paddings();
  edges.right = arrowWidthOf(*this);
  return edges;
}

}  // namespace sarvik
