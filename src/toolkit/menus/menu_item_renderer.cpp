/*
 * Draws one menu entry over what the list renderer shows: a separator is a line and nothing else,
 * other entries get a tick, an arrow or neither, in the label's colour.
 */
#include "toolkit/menus/menu_item_renderer.h"

#include "core/class_info.h"
#include "toolkit/menus/menu_entry.h"

namespace sarvik {

KV_REGISTER(MenuItemRenderer, ListItemRenderer, "").style("separatorColor", StyleType::Color, 0xDFE5EA);

uint32_t MenuItemRenderer::labelColor() const {
  return MenuEntry(data()).isEnabled() ? ListItemRenderer::labelColor() : color("disabledColor"_n);
}

void MenuItemRenderer::updateDisplay(QSizeF size) {
  ListItemRenderer::updateDisplay(size);
  const MenuEntry entry(data());
  // A size of 200 by 25 gives middle 12 and right 189, so the arrow's tip stays 11 pixels from the
  // edge.
  const double middle = std::floor(size.height() / 2), right = size.width() - 11;
  drawing().clear();
  if (entry.isSeparator()) return drawing().fillRect({0, middle, size.width(), 1}, color("separatorColor"_n));
  drawing().lineStyle(1.75, labelColor());
  if (entry.isToggled()) drawing().polyline({{9, middle}, {12.5, middle + 3.5}, {19, middle - 4}});
  if (entry.children()->length() > 0)
    drawing().polyline({{right - 4, middle - 4}, {right, middle}, {right - 4, middle + 4}});
  drawing().noLine();
}

}  // namespace sarvik
