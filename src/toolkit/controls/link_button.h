#pragma once

#include "toolkit/controls/button.h"
#include "toolkit/controls/skin.h"

namespace sarvik {

// Text or an icon that can be pressed, without a frame.
class LinkButton : public Button {
  KV_OBJECT(LinkButton)

 public:
  LinkButton() { setUseHandCursor(true); }
};

// Lights up under the pointer.
class LinkButtonSkin : public Skin {
  KV_OBJECT(LinkButtonSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
