#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// A flat tab: the selected one is underlined in the theme's colour.
class DockTabSkin : public Skin {
  KV_OBJECT(DockTabSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
