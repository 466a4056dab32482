#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// Lights up under the pointer.
class LinkButtonSkin : public Skin {
  KV_OBJECT(LinkButtonSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
