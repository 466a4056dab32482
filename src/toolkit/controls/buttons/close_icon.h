#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

class CloseIcon : public Skin {
  KV_OBJECT(CloseIcon)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
