#pragma once

#include "toolkit/controls/buttons/button.h"

namespace sarvik {

// Text or an icon that can be pressed, without a frame.
class LinkButton : public Button {
  KV_OBJECT(LinkButton)

 public:
  LinkButton() { setUseHandCursor(true); }
};

}  // namespace sarvik
