#pragma once

#include "toolkit/controls/buttons/link_button.h"

namespace sarvik {

// A cross.
class CloseButton : public LinkButton {
  KV_OBJECT(CloseButton)

 public:
  CloseButton() { setTabEnabled(false); }
};

}  // namespace sarvik
