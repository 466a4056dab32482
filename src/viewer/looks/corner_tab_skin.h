#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// At rest a handle that is narrower than the margins of dashboards, under the pointer a whole tab. All of its
// button takes the finger.
class CornerTabSkin : public Skin {
  KV_OBJECT(CornerTabSkin)

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void drawHandle();
  void drawTab();
};

}  // namespace sarvik
