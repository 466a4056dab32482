#pragma once

#include "toolkit/controls/link_button.h"

namespace sarvik {

// A cross.
class CloseButton : public LinkButton {
  KV_OBJECT(CloseButton)

 public:
  CloseButton() { setTabEnabled(false); }
};

class CloseIcon : public Skin {
  KV_OBJECT(CloseIcon)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
