#pragma once

#include "toolkit/lists/list_item_renderer.h"

namespace sarvik {

// An entry of a menu: its tick, icon and label, and an arrow when it opens another menu; or a line.
class MenuItemRenderer : public ListItemRenderer {
  KV_OBJECT(MenuItemRenderer)

 protected:
  void updateDisplay(QSizeF size) override;
  uint32_t labelColor() const override;
  Edges insets() const override { return {26, 0, 26, 0}; }
};

}  // namespace sarvik
